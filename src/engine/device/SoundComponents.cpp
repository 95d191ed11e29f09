/*
 * Posts sound events for components and remembers which are still sounding: Post adds an id, the
 * callback for a sound's end takes it out, and Stop works through those that are left.
 */
#include "engine/device/SoundComponents.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"

namespace Engine {

SoundListener* SoundListener::Current(Runtime& runtime) {
    for (SoundListener* listener : runtime.GetScenes().FindAll<SoundListener>())
        if (listener->IsActiveAndEnabled()) return listener;
    return nullptr;
}

PlayingId SoundEmitter::Post() {
    const std::uint32_t event = eventObject.Get() && eventObject->get()->id != 0 ? eventObject->get()->id : eventId;
    // Built on the first Post and passed again with later ones; it erases the id before raising
    // onEndOfEvent, so listeners already see the new Playing.
    if (!_onEnded)
        _onEnded = {this, [this](const SoundEnd& end) {
                        std::erase(_playing, end.playing);
                        onEndOfEvent.Raise(end);
                    }};
    const PlayingId playing = GetRuntime().Service<SoundEngine>().Post(event, GetObject(), _onEnded);
    if (playing != 0) _playing.push_back(playing);
    return playing;
}

void SoundEmitter::Stop() {
    for (const PlayingId playing : _playing) GetRuntime().Service<SoundEngine>().Stop(playing);
}

ENGINE_COMPONENT(SoundSource);
ENGINE_COMPONENT(SoundListener);
ENGINE_COMPONENT(SoundEmitter);
ENGINE_OPERATION(SoundEmitter, Post);
ENGINE_OPERATION(SoundEmitter, Stop);

}  // namespace Engine
