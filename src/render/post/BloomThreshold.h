#pragma once

#include "engine/maths/Vector.h"

/// The brightness from which on things glow. Designers give it in sRGB, shaders take it in linear light.
namespace BloomThreshold {

inline float ToLinear(float srgb) {
    return srgb <= 0.04045f ? srgb / 12.92f : std::pow((srgb + 0.055f) / 1.055f, 2.4f);
}

inline float ToSrgb(float linear) {
    return linear <= 0.0031308f ? linear * 12.92f : 1.055f * std::pow(linear, 1 / 2.4f) - 0.055f;
}

/// What lets light through softly around the threshold.
constexpr Engine::Vector4 Curve(float linear, float softKnee) {
    const float knee = linear * softKnee + 0.00001f;
    return {linear - knee, 2 * knee, 0.25f / knee, 0};
}

}  // namespace BloomThreshold
