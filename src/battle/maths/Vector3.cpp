/*
 * Carries out the steps of the fixed-point vector that are too long for its header. Some read the
 * components as floats and go through VectorSteps, others stay in fixed point from start to end,
 * and the two ways can differ in the last bits. Division is the one step that can fail, and
 * normalized() stays clear of that by testing the length first.
 */
#include "battle/maths/Vector3.h"

#include "battle/maths/Mathf.h"
#include "battle/maths/VectorSteps.h"
#include "core/log/Debug.h"

namespace BattleField::Utility {

// Gives a pointer to the member, so that reading and writing by index share one range check.
Fixed Vector3::*Vector3::Component(int index) {
    if (index < 0 || index > 2) throw std::out_of_range("Invalid Vector3 index!");
    return index == 0 ? &Vector3::_x : index == 1 ? &Vector3::_y : &Vector3::_z;
}

float Vector3::operator[](int index) const {
    return (this->*Component(index)).ToFloat();
}

void Vector3::SetAt(int index, float value) {
    this->*Component(index) = Fixed(value);
}

Vector3 Vector3::operator/(float d) const {
    const Fixed divisor(d);
    // The test is on the converted divisor, because a tiny float other than 0 can still become 0
    // in fixed point.
    if (divisor != Fixed()) return ThroughDouble(_x / divisor, _y / divisor, _z / divisor);
    CommonUtility::Debug::LogFormat("operator / fail {0}, {1}", divisor, d);
    return zero();
}

Vector3 Vector3::normalized() const {
    const float length = magnitude();
    // A vector of (0, 3, 4) has length 5 and becomes about (0, 0.6, 0.8); one too short to have a
    // direction never reaches the division.
    return length > kEpsilon ? *this / length : zero();
}

float Vector3::Angle(const Vector3& from, const Vector3& to) {
    return float(VectorSteps::Radians(from, to) * Mathf::Rad2Deg);
}

float Vector3::AngleBetween(const Vector3& from, const Vector3& to) {
    return float(VectorSteps::Radians(from, to));
}

Vector3 Vector3::Min(const Vector3& lhs, const Vector3& rhs) {
    return {Mathf::Min(lhs.x(), rhs.x()), Mathf::Min(lhs.y(), rhs.y()), Mathf::Min(lhs.z(), rhs.z())};
}

Vector3 Vector3::Max(const Vector3& lhs, const Vector3& rhs) {
    using VectorSteps::Larger;
    return {Larger(lhs.x(), rhs.x()), Larger(lhs.y(), rhs.y()), Larger(lhs.z(), rhs.z())};
}

Vector3 Vector3::Reflect(const Vector3& inDirection, const Vector3& inNormal) {
    return VectorSteps::Reflect(inDirection, inNormal);
}

Vector3 Vector3::ClampMagnitude(const Vector3& vector, float maxLength) {
    return VectorSteps::ClampMagnitude(vector, maxLength);
}

Vector3 Vector3::Lerp(const Vector3& a, const Vector3& b, float t) {
    return LerpUnclamped(a, b, std::clamp(t, 0.0f, 1.0f));
}

Vector3 Vector3::LerpUnclamped(const Vector3& a, const Vector3& b, float t) {
    // t is converted once and the rest stays in fixed point, without the detour through double
    // that the operators take. Writing this as a + (b - a) * t could therefore change the last
    // bits. From 10 to 20 a t of 0.25 gives 12.5.
    const Fixed share(t);
    return {a._x + (b._x - a._x) * share, a._y + (b._y - a._y) * share, a._z + (b._z - a._z) * share};
}

Vector3 Vector3::MoveTowards(const Vector3& current, const Vector3& target, float maxDistanceDelta) {
    return VectorSteps::MoveTowards(current, target, maxDistanceDelta);
}

Vector3 Vector3::SmoothDamp(const Vector3& current, const Vector3& target, Vector3& currentVelocity, float smoothTime,
                            float maxSpeed, float deltaTime) {
    // The constants are doubles and omega keeps its full precision, unlike in Vector2.
    return VectorSteps::SmoothDamp(current, target, currentVelocity, smoothTime, maxSpeed, deltaTime, {0.48, 0.235},
                                   [](double omega) { return omega; });
}

std::string Vector3::ToString(std::string_view format) const {
    return VectorSteps::Text({x(), y(), z()}, format);
}

}  // namespace BattleField::Utility
