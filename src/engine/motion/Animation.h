#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/motion/Playback.h"

namespace Engine {

/// Plays one clip, without states. Where data names no clip the stand-in is played.
class Animation final : public Playback {
public:
    Field<std::shared_ptr<AnimationClip>> clip{this, "clip"};
    Field<bool> playsAtOnce{this, "playsAtOnce"};  ///< as soon as it is enabled

    const AnimationClip& Clip() const { return clip.Get() ? *clip.Get() : *AnimationClip::StandIn(); }

    /// From the start; while it plays already, nothing changes.
    void Play();
    void Stop() { StopClock(); }
    /// Puts the object into the pose of this moment.
    void Sample(float seconds);
    bool IsPlaying() const { return IsClockRunning(); }
    float Seconds() const { return _cursor.Seconds(); }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    void Advance(float seconds) override;

    ClipCursor _cursor;
};

}  // namespace Engine
