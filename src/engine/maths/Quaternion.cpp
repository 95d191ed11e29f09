/*
 * Makes rotations from angles, axes and directions, and combines, applies and blends them.
 * Rotating a vector and measuring an angle rely on unit length, so the sums in FromTo and Slerp
 * are normalized before they are returned. A quaternion and its negative are the same rotation,
 * which Slerp and Angle take into account. Euler and EulerAngles share one order of turns and have
 * to change together.
 */
#include "engine/maths/Quaternion.h"

#include <algorithm>

namespace Engine {

namespace {

float Dot(const Quaternion& a, const Quaternion& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

float FullCircle(float radians) {
    // fmod keeps the sign, so -10 degrees comes out as -10 and is lifted to 350.
    const float degrees = std::fmod(radians / RadiansPerDegree, 360.0f);
    return degrees < 0 ? degrees + 360 : degrees;
}

/// The rotation whose axes are the columns of an orthonormal matrix.
Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward) {
    // The trace equals 4w² - 1. When it is positive, w is large enough to divide by; otherwise the
    // largest diagonal element picks x, y or z. In each branch `s` is four times the chosen part:
    // the identity has trace 3, so s = 4 and w = 1. A half turn about y has trace -1 and goes to
    // the `up.y` branch, which gives y = 1.
    const float trace = right.x + up.y + forward.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    }
    if (right.x > up.y && right.x > forward.z) {
        const float s = std::sqrt(1 + right.x - up.y - forward.z) * 2;
        return {s / 4, (right.y + up.x) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y > forward.z) {
        const float s = std::sqrt(1 + up.y - right.x - forward.z) * 2;
        return {(right.y + up.x) / s, s / 4, (up.z + forward.y) / s, (forward.x - right.z) / s};
    }
    const float s = std::sqrt(1 + forward.z - right.x - up.y) * 2;
    return {(forward.x + right.z) / s, (up.z + forward.y) / s, s / 4, (right.y - up.x) / s};
}

}  // namespace

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
    // A quaternion holds half the angle: 90 degrees about y gives y and w of 0.707 each.
    const float half = degrees * RadiansPerDegree / 2;
    const Vector3 v = Normalized(axis) * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Quaternion Quaternion::Euler(const Vector3& degrees) {
    return AngleAxis(degrees.y, Vector3::Up()) * AngleAxis(degrees.x, Vector3::Right()) *
           AngleAxis(degrees.z, Vector3::Forward());
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
    const Vector3 ahead = Normalized(forward);
    // Without a direction to look in, the result is no rotation.
    if (ahead == Vector3()) return {};
    Vector3 right = Normalized(Cross(up, ahead));
    // Looking straight along `up` leaves the turn about it open: any right-hand side will do.
    if (right == Vector3())
        right = Normalized(Cross(std::abs(ahead.y) < 0.9f ? Vector3::Up() : -Vector3::Forward(), ahead));
    // The up axis is worked out anew, since the given `up` need not be at right angles to `ahead`.
    return FromAxes(right, Cross(ahead, right), ahead);
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to) {
    const Vector3 a = Normalized(from), b = Normalized(to);
    const float cosine = Engine::Dot(a, b);
    // For opposite directions the cross product and 1 + cosine both vanish, leaving nothing to
    // normalize below. A half turn about an axis across `a` is used instead; for a level `a` that
    // axis is vertical.
    if (cosine < -0.99999f) {
        // As level as it can be: a ship turns on the water.
        const Vector3 side = std::abs(a.y) < 0.9999f ? Cross(a, Vector3::Up()) : Vector3::Right();
        return AngleAxis(180, Cross(a, side));
    }
    const Vector3 axis = Cross(a, b);
    // The axis has length sin and w is 1 + cos, which is in proportion to the sine and cosine of
    // half the angle. At 90 degrees both are 1, and normalizing makes them 0.707.
    return Normalized(Quaternion{axis.x, axis.y, axis.z, 1 + cosine});
}

Vector3 Quaternion::EulerAngles() const {
    // Rounding can push the sine slightly past 1, where asin would give NaN.
    const float sineX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    // Looking straight up or down, turns about y and z are the same: all goes to y.
    if (std::abs(sineX) > 0.99999f)
        return {FullCircle(std::copysign(Pi / 2, sineX)), FullCircle(2 * std::atan2(y, w)), 0};
    return {FullCircle(std::asin(sineX)), FullCircle(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            FullCircle(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

// Gives the same as rotation * v * inverse with two cross products, for a unit quaternion only. A
// quarter turn about y takes forward (0, 0, 1) to right (1, 0, 0).
Vector3 operator*(const Quaternion& rotation, const Vector3& v) {
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 twice = 2 * Cross(axis, v);
    return v + rotation.w * twice + Cross(axis, twice);
}

Quaternion Normalized(const Quaternion& q) {
    const float length = std::sqrt(Dot(q, q));
    // A quaternion of length zero becomes the identity.
    return length > 0 ? Quaternion{q.x / length, q.y / length, q.z / length, q.w / length} : Quaternion{};
}

Quaternion Slerp(const Quaternion& from, Quaternion to, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    float cosine = Dot(from, to);
    // A negative cosine means the long way round; negating `to` keeps its rotation and takes the
    // short way.
    if (cosine < 0) {
        to = {-to.x, -to.y, -to.z, -to.w};
        cosine = -cosine;
    }
    float a = 1 - t, b = t;
    // For nearly equal rotations sin(angle) comes close to zero, so the plain weights 1 - t and t
    // stay in use.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine);
        a = std::sin(a * angle) / std::sin(angle);
        b = std::sin(b * angle) / std::sin(angle);
    }
    return Normalized(
        Quaternion{a * from.x + b * to.x, a * from.y + b * to.y, a * from.z + b * to.z, a * from.w + b * to.w});
}

Vector3 Slerp(const Vector3& from, const Vector3& to, float t) {
    const float length = Length(from);
    if (length == 0) return to * t;
    // `from` brings its own length, hence the division: from length 2 to length 4 at t = 0.5 the
    // factor is 3 / 2, and the result has length 3.
    return Slerp(Quaternion(), Quaternion::FromTo(from, to), t) * from * (Mix(length, Length(to), t) / length);
}

float Angle(const Quaternion& a, const Quaternion& b) {
    // The dot product is the cosine of half the angle. The absolute value treats a quaternion and
    // its negative alike, and the minimum keeps acos in its range.
    return 2 * std::acos(std::min(1.0f, std::abs(Dot(a, b)))) / RadiansPerDegree;
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float mostDegrees) {
    const float angle = Angle(from, to);
    // Equal rotations return here before the division by a zero angle. With 100 degrees to go and
    // 25 allowed, t is 0.25.
    return angle <= mostDegrees ? to : Slerp(from, to, mostDegrees / angle);
}

}  // namespace Engine
