/*
 * Drives one emitter for a sound at a place. A borrower sets the event id and the callback, places
 * the source or gives it a target, and then calls HandleEvent, which keeps the playing id. That id
 * decides which end reports reach the callback. Each frame the source goes after its target, until
 * Stop lets go of it.
 */
#include "services/audio/AudioSourceRecordSoundEngine.h"

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

namespace Utility::Audio {

ENGINE_COMPONENT(AudioSourceRecordSoundEngine);
ENGINE_OPERATION(AudioSourceRecordSoundEngine, OnEndOfEvent);

void AudioSourceRecordSoundEngine::OnCreated() {
    if (engineEmitter) engineEmitter->onEndOfEvent.Add(this, &AudioSourceRecordSoundEngine::OnEndOfEvent);
}

void AudioSourceRecordSoundEngine::SetEventID(std::uint32_t eventId) {
    // Kept even without an emitter, though EventID() then answers 0.
    _eventId = eventId;
    if (!engineEmitter) return;
    engineEmitter->eventId = eventId;
    engineEmitter->eventObject = {};  // it would go before the id
}

Engine::SceneObject* AudioSourceRecordSoundEngine::TrackingObject() const {
    return _trackingTarget ? &_trackingTarget->GetObject() : nullptr;
}

void AudioSourceRecordSoundEngine::SetTrackingObject(Engine::SceneObject* object) {
    _trackingTarget = object ? &object->GetTransform() : nullptr;
}

void AudioSourceRecordSoundEngine::HandleEvent() {
    if (engineEmitter) _playing = engineEmitter->Post();
}

void AudioSourceRecordSoundEngine::Stop() {
    // Done even without an emitter, so that a stopped source no longer follows anything.
    SetTrackingObject(nullptr);
    if (!engineEmitter) return;
    // The stop event is posted on the object of engineObject; without either of them the emitter
    // is stopped directly.
    if (StopID != 0 && engineObject)
        GetRuntime().Service<Engine::SoundEngine>().Post(StopID, engineObject->GetObject());
    else
        engineEmitter->Stop();
}

void AudioSourceRecordSoundEngine::OnEndOfEvent(const Engine::SoundEnd& end) {
    // An earlier sound may be reported when the source is already lent for the next one.
    if (end.playing == _playing) callbackEndOfEvent(*this, end);
}

void AudioSourceRecordSoundEngine::Sync3DTransform(bool forceUpdate) {
    if (!_trackingTarget) return;
    // The target's own flag is no help, since other sounds may follow the same target.
    const bool hasMoved =
        _trackingTarget->Position() != _trackedPosition || _trackingTarget->Rotation() != _trackedRotation;
    // Forcing matters after a change of target: the remembered place may stem from an earlier one,
    // and a new target at just that place would count as not moved.
    if (!forceUpdate && !hasMoved) return;
    _trackedPosition = _trackingTarget->Position();
    _trackedRotation = _trackingTarget->Rotation();
    Sync3DTransform(*_trackingTarget);
}

void AudioSourceRecordSoundEngine::Sync3DTransform(const Engine::Transform& target) {
    GetTransform().SetPosition(target.Position());
    GetTransform().SetRotation(target.Rotation());
}

void AudioSourceRecordSoundEngine::OnReuse() {
    SetEventID(0);
    if (engineObject) engineObject->SetEnabled(true);
}

void AudioSourceRecordSoundEngine::OnRecycle() {
    // Comes first, while the emitter still has its event id; the next line sets that to 0.
    Stop();
    SetEventID(0);
    if (engineObject) engineObject->SetEnabled(false);
    instanceId = 0;
    callbackEndOfEvent = {};
    TimeStampOfEnd = 0;
    StopOnEnd = RecycleOnEnd = false;
}

}  // namespace Utility::Audio
