/*
 * Shares the arithmetic that is the same for each vector type, as templates over the type's own
 * operators, Dot and lengths, beside scalar helpers that compare, hash and print components.
 * Nothing here keeps state: SmoothDamp changes the velocity through a reference, and the caller
 * passes it in again at the next step.
 */
#pragma once

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "battle/maths/PortableMath.h"
#include "core/types/Format.h"

/// What the vectors and the rotation do alike, each with its own operators. Only for their sources.
namespace BattleField::Utility::VectorSteps {

// With a NaN on either side the comparison fails and a comes back, so the order matters: (NaN, 1)
// gives NaN, (1, NaN) gives 1.
inline float Larger(float a, float b) {
    return a <= b ? b : a;
}
inline bool SameFloat(float a, float b) {
    return a == b || (std::isnan(a) && std::isnan(b));
}

/// Equal for what SameFloat calls the same.
inline int FloatHash(float value) {
    // 0 and -0 are equal but differ in their bits, and NaN has many bit patterns, so these all
    // share the hash 0.
    return value == 0 || std::isnan(value) ? 0 : std::bit_cast<std::int32_t>(value);
}

inline std::string Text(std::initializer_list<float> components, std::string_view format) {
    std::string text;
    for (const float component : components) text += (text.empty() ? "(" : ", ") + Core::FormatValue(component, format);
    return text + ")";
}

template <class Vector>
double Radians(const Vector& from, const Vector& to) {
    // Rounding can push the dot product of two unit vectors just past 1, where the arc cosine is
    // undefined.
    return PortableMath::Acos(std::clamp(Vector::Dot(from.normalized(), to.normalized()), -1.0f, 1.0f));
}

template <class Vector>
Vector Reflect(const Vector& direction, const Vector& normal) {
    // The normal must have length 1. For direction (1, -1) and normal (0, 1) the dot product -1
    // becomes the factor 2, and (0, 2) + (1, -1) gives (1, 1).
    return Vector::Dot(normal, direction) * -2.0f * normal + direction;
}

template <class Vector>
Vector ClampMagnitude(const Vector& vector, float maxLength) {
    return vector.sqrMagnitude() > maxLength * maxLength ? vector.normalized() * maxLength : vector;
}

template <class Vector>
Vector MoveTowards(const Vector& current, const Vector& target, float maxDistanceDelta) {
    const Vector way = target - current;
    const float length = way.magnitude();
    // The test for length 0 matters for a negative step, which fails the first test and would
    // divide 0 by 0.
    return maxDistanceDelta >= length || length == 0 ? target : current + way / length * maxDistanceDelta;
}

/// The spring decays by 1 / (1 + x + square·x² + cube·x³), which stands in for exp(-x).
struct Decay {
    double square, cube;
};

template <class Vector>
Vector SmoothDamp(const Vector& current, const Vector& target, Vector& velocity, float smoothTime, float maxSpeed,
                  float deltaTime, Decay decay, double (*roundOmega)(double)) {
    // Keeps 2 / smoothTime finite for a time of 0 or less.
    smoothTime = std::max(smoothTime, 0.0001f);
    const Vector change = ClampMagnitude(current - target, smoothTime * maxSpeed);
    const double omega = roundOmega(2.0 / smoothTime);
    const Vector push = (velocity + float(omega) * change) * deltaTime;
    const double x = deltaTime * omega;
    const float left = float(1.0 / (x + 1.0 + x * (x * decay.square) + x * (x * (x * decay.cube))));
    velocity = (velocity - float(omega) * push) * left;
    const Vector output = current - change + (change + push) * left;
    // Once the output has passed the target, both differences point the same way and their product
    // is positive; the step then ends on the target instead of swinging over.
    if (!(Vector::Dot(target - current, output - target) > 0)) return output;
    // Zero, except that a target which is no number makes the velocity none either.
    velocity = (target - target) / deltaTime;
    return target;
}

}  // namespace BattleField::Utility::VectorSteps
