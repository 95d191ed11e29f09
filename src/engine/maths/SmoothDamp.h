#pragma once

#include <algorithm>

namespace Engine {

/// One step from a value towards a target, like a critically damped spring: quick at first, without swinging beyond.
/// `speed` is kept from step to step; the target is reached after about `smoothTime` seconds.
inline float SmoothDamp(float value, float target, float& speed, float smoothTime, float delta) {
    if (delta <= 0) return value;
    const float omega = 2 / std::max(smoothTime, 0.0001f);
    const float x = omega * delta;
    // Close to exp(-x) and cheaper; the spring's look depends on it.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = value - target;
    const float pull = (speed + omega * change) * delta;
    speed = (speed - omega * pull) * decay;
    const float result = target + (change + pull) * decay;
    if ((target > value) != (result > target)) return result;
    speed = 0;
    return target;
}

}  // namespace Engine
