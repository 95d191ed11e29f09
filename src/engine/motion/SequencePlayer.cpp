/*
 * Adds up playing time and raises the cues it passes, in list order. Pausing keeps the time and
 * the next cue, stopping resets both.
 */
#include "engine/motion/SequencePlayer.h"

namespace Engine {

ENGINE_COMPONENT(SequencePlayer);
ENGINE_OPERATION(SequencePlayer, Play);
ENGINE_OPERATION(SequencePlayer, Pause);
ENGINE_OPERATION(SequencePlayer, Stop);

void SequencePlayer::Play() {
    if (!IsPlaying() && IsActiveAndEnabled()) StartClock();
}

void SequencePlayer::Stop() {
    StopClock();
    _seconds = 0;
    _nextCue = 0;
}

void SequencePlayer::OnEnabled() {
    if (playsAtOnce) Play();
}

void SequencePlayer::Advance(float seconds) {
    _seconds += seconds;
    while (_nextCue < cues.Size() && cues[_nextCue]->time <= _seconds) {
        // The index moves on before the cue is raised, because a handler may call Stop, which sets
        // it to 0.
        cues[_nextCue++]->onReached.Raise();
        if (!IsPlaying()) return;
    }
    if (_seconds < duration) return;
    if (loops && duration > 0) {
        // Keeps the surplus: 2.3 seconds of a duration of 2 go on at 0.3, and cues up to there
        // follow in the next Advance.
        _seconds = std::fmod(_seconds, duration);
        _nextCue = 0;
    } else {
        Stop();
    }
    onEnd.Raise();
}

}  // namespace Engine
