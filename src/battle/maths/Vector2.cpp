/*
 * Holds the parts of the plane vector that need more than a line. Reflection, clamping, stepping
 * and damping go to the templates in VectorSteps that Vector3 uses too, while indexing,
 * normalizing and interpolation are worked out here on plain floats.
 */
#include "battle/maths/Vector2.h"

#include "battle/maths/Mathf.h"
#include "battle/maths/VectorSteps.h"

namespace BattleField::Utility {
namespace {

float Vector2::*PlaneComponent(int index) {
    if (index < 0 || index > 1) throw std::out_of_range("Invalid Vector2 index!");
    return index == 0 ? &Vector2::x : &Vector2::y;
}

}  // namespace

float Vector2::operator[](int index) const {
    return this->*PlaneComponent(index);
}

void Vector2::SetAt(int index, float value) {
    this->*PlaneComponent(index) = value;
}

Vector2 Vector2::normalized() const {
    // A length up to kEpsilon gives the zero vector, which also keeps the division from ever
    // seeing 0. (3, 4) has length 5 and becomes (0.6, 0.8).
    const float length = magnitude();
    return length > kEpsilon ? *this / length : zero();
}

float Vector2::Angle(Vector2 from, Vector2 to) {
    return float(VectorSteps::Radians(from, to) * Mathf::Rad2Deg);
}

Vector2 Vector2::Min(Vector2 lhs, Vector2 rhs) {
    return {Mathf::Min(lhs.x, rhs.x), Mathf::Min(lhs.y, rhs.y)};
}

Vector2 Vector2::Max(Vector2 lhs, Vector2 rhs) {
    return {VectorSteps::Larger(lhs.x, rhs.x), VectorSteps::Larger(lhs.y, rhs.y)};
}

Vector2 Vector2::Reflect(Vector2 inDirection, Vector2 inNormal) {
    return VectorSteps::Reflect(inDirection, inNormal);
}

Vector2 Vector2::ClampMagnitude(Vector2 vector, float maxLength) {
    return VectorSteps::ClampMagnitude(vector, maxLength);
}

Vector2 Vector2::Lerp(Vector2 a, Vector2 b, float t) {
    return LerpUnclamped(a, b, std::clamp(t, 0.0f, 1.0f));
}

Vector2 Vector2::LerpUnclamped(Vector2 a, Vector2 b, float t) {
    return {a.x + (double(b.x) - a.x) * t, a.y + (double(b.y) - a.y) * t};
}

Vector2 Vector2::MoveTowards(Vector2 current, Vector2 target, float maxDistanceDelta) {
    return VectorSteps::MoveTowards(current, target, maxDistanceDelta);
}

Vector2 Vector2::SmoothDamp(Vector2 current, Vector2 target, Vector2& currentVelocity, float smoothTime, float maxSpeed,
                            float deltaTime) {
    // Vector3 passes these constants as doubles and leaves omega alone, whereas here they are
    // floats and omega is narrowed. Making the two alike would change the last bits of the result.
    return VectorSteps::SmoothDamp(current, target, currentVelocity, smoothTime, maxSpeed, deltaTime, {0.48f, 0.235f},
                                   [](double omega) { return double(float(omega)); });
}

bool Vector2::Equals(Vector2 other) const {
    return VectorSteps::SameFloat(x, other.x) && VectorSteps::SameFloat(y, other.y);
}

int Vector2::GetHashCode() const {
    return VectorSteps::FloatHash(x) ^ (VectorSteps::FloatHash(y) << 2);
}

std::string Vector2::ToString(std::string_view format) const {
    return VectorSteps::Text({x, y}, format);
}

}  // namespace BattleField::Utility
