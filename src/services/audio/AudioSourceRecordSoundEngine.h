#pragma once

#include "engine/device/SoundComponents.h"
#include "resources/loading/ReuseableSceneObject.h"

namespace Utility::Audio {

/// Plays one sound at a place, or at that of an object that it follows; the sound engine layer lends it for each sound.
class AudioSourceRecordSoundEngine : public Resource::ReuseableSceneObject {
public:
    Engine::Field<Engine::SoundEmitter> engineEmitter{this, "engineEmitter"};
    Engine::Field<Engine::SoundSource> engineObject{this, "engineObject"};

    using EndOfEvent = Engine::Callback<void(AudioSourceRecordSoundEngine& source, const Engine::SoundEnd& end)>;
    EndOfEvent callbackEndOfEvent;
    std::int32_t instanceId = 0;  ///< of the sound; 0 while nothing is lent
    std::uint32_t StopID = 0;     ///< the event that stops the sound; 0 to end it without one
    float Duration = 0;           ///< as the caller wants it, in seconds; 0 for the event's own
    double TimeStampOfEnd = 0;    ///< in scaled seconds since the start; 0 for none
    bool StopOnEnd = false;
    bool RecycleOnEnd = false;

    /// 0 without an emitter.
    std::uint32_t EventID() const { return engineEmitter ? _eventId : 0; }
    void SetEventID(std::uint32_t eventId);
    Engine::PlayingId PlayingID() const { return engineEmitter ? engineEmitter->Playing() : 0; }

    Engine::SceneObject* TrackingObject() const;
    /// Follows the object from now on; null for none.
    void SetTrackingObject(Engine::SceneObject* object);

    /// Posts the event.
    void HandleEvent();
    void Stop();
    /// The emitter reports here.
    void OnEndOfEvent(const Engine::SoundEnd& end);

    /// Goes to where the tracked object is, if it has moved or when forced.
    void Sync3DTransform(bool forceUpdate);
    void Sync3DTransform(const Engine::Transform& target);

    void OnCreated() override;
    void OnReuse() override;
    void OnRecycle() override;
    void OnFrame() override { Sync3DTransform(false); }

protected:
    void OnDestroyReuseableSceneObject() override { Stop(); }

private:
    std::uint32_t _eventId = 0;
    Engine::PlayingId _playing = 0;
    Engine::Ref<Engine::Transform> _trackingTarget;
    // Where the target was when the source went there last.
    Engine::Vector3 _trackedPosition;
    Engine::Quaternion _trackedRotation;
};

}  // namespace Utility::Audio
