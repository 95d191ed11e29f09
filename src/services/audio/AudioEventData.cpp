/*
 * Resolves which event a reference stands for: a linked sound object wins over the plain ID.
 */
#include "services/audio/AudioEventData.h"

namespace Utility::Audio {

std::uint32_t AudioEventData::AudioId() const {
    return ObjectReference() ? ObjectReference()->id : ID.Get();
}

void AudioEventData::SetObjectReference(std::shared_ptr<Engine::SoundProjectObject> object) {
    // Read before the move below empties the pointer.
    const bool isEvent = object && object->type == Engine::SoundProjectObject::Type::Event;
    SoundEngineObjectReference = isEvent ? std::move(object) : nullptr;
}

}  // namespace Utility::Audio
