#pragma once

#include "engine/motion/Playback.h"
#include "engine/template/Event.h"

namespace Engine {

/// Something that happens at a moment of a sequence: a change of camera, a sound, an effect.
struct SequenceCue : Record {
    Field<float> time{this, "time"};  ///< in seconds after the start
    Event<> onReached{this, "onReached"};
};

/// Plays a prepared sequence, such as a cutscene: it has a length and calls what its cues name.
class SequencePlayer final : public Playback {
public:
    Field<float> duration{this, "duration", 1};  ///< in seconds
    Field<bool> loops{this, "loops"};
    Field<bool> playsAtOnce{this, "playsAtOnce"};  ///< as soon as it is enabled
    FieldList<SequenceCue> cues{this, "cues"};     ///< in the order of their times
    /// The sequence has come to its end; one that loops has begun again and may be stopped here. Stopping it does not
    /// raise this.
    Event<> onEnd{this, "onEnd"};

    /// Goes on after a pause, else begins at the start.
    void Play();
    void Pause() { StopClock(); }
    /// Back to the start.
    void Stop();
    bool IsPlaying() const { return IsClockRunning(); }
    float Seconds() const { return _seconds; }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    void Advance(float seconds) override;

    float _seconds = 0;
    std::size_t _nextCue = 0;
};

}  // namespace Engine
