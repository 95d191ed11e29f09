/*
 * Plays one number tween at a time and passes its values and its end on to the events.
 */
#include "engine/motion/TweenAnimation.h"

namespace Engine {

ENGINE_COMPONENT(TweenAnimation);
ENGINE_OPERATION(TweenAnimation, Play);
ENGINE_OPERATION(TweenAnimation, Stop);

void TweenAnimation::Play() {
    Stop();
    _tween = TweenNumber(from, to, duration, {this, [this](float value) { onStep.Raise(value); }})
                 .After(delay)
                 .OnEnd(this, [this] { onEnd.Raise(); });
    // Starting writes no value yet, so the curve applies from the first step.
    if (!curve->keys.empty()) _tween.With(curve.Get());
}

void TweenAnimation::OnEnabled() {
    if (playsAtOnce) Play();
}

}  // namespace Engine
