#pragma once

#include <cstdint>

#include "engine/loop/Routine.h"

namespace Engine {
class SceneObject;
}

namespace Utility::Audio {

struct AudioEventData;

/// What the game wants of a sound engine. Sounds at a place go by an instance id, which is never used again.
class ISoundEngine {
public:
    virtual ~ISoundEngine() = default;

    virtual Engine::Routine Initialize() = 0;
    /// Answers the engine's id of this playing.
    virtual std::uint32_t PlayUISound(std::uint32_t audioId) = 0;
    /// Starts a sound at the target's place; a long one follows the target.
    ///
    /// @param duration in seconds; 0 for the event's own
    /// @param recycle whether the sound is given up some time after its end
    /// @param stopOnEnd whether it is stopped at its end, in case that it goes on
    /// @returns the instance id, or 0 when there is nothing to play it with
    virtual std::int32_t Play3DSound(std::uint32_t audioId, Engine::SceneObject* targetObject, float duration,
                                     bool recycle, bool stopOnEnd) = 0;
    /// Posts an event that need not sound, such as a switch. Answers 0 when it was not posted.
    virtual std::uint32_t SendEvent(std::uint32_t eventId) = 0;
    /// Without force a sound that is not over yet plays to its end. Answers the id, or -1 when there is no such sound.
    virtual std::int32_t Stop3DSound(std::int32_t instanceId, bool forceStop) = 0;
    virtual void StopAll3DSounds() = 0;
    /// Once a frame.
    virtual void UpdateEngine(float deltaTime) = 0;
    /// What is known about an event, or null.
    virtual const AudioEventData* GetEventData(std::uint32_t audioId) const = 0;
};

}  // namespace Utility::Audio
