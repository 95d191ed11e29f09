/*
 * Builds, combines, blends and takes apart rotations held as four floats. Results given as four
 * numbers are rounded by their constructor, and so are values stored by the setters.
 * RotateTowards, and FromToRotation through it, leave the blending to SlerpUnclamped, which deals
 * with all-zero rotations and opposite signs. Turning a point relies on unit length, which the
 * Normalize methods restore.
 */
#include "battle/maths/Quaternion.h"

#include "battle/maths/Mathf.h"
#include "battle/maths/VectorSteps.h"

namespace BattleField::Utility {

Quaternion::Quaternion(double x, double y, double z, double w)
    : _x(Mathf::Approximate(float(x))),
      _y(Mathf::Approximate(float(y))),
      _z(Mathf::Approximate(float(z))),
      _w(Mathf::Approximate(float(w))) {}

float Quaternion::*Quaternion::Component(int index) {
    static constexpr float Quaternion::*components[] = {&Quaternion::_x, &Quaternion::_y, &Quaternion::_z,
                                                        &Quaternion::_w};
    if (index < 0 || index > 3) throw std::out_of_range("Invalid Quaternion index!");
    return components[index];
}

float Quaternion::operator[](int index) const {
    return this->*Component(index);
}

void Quaternion::SetAt(int index, float value) {
    this->*Component(index) = Mathf::Approximate(value);
}

void Quaternion::SetXyz(const Vector3& v) {
    SetX(v.x());
    SetY(v.y());
    SetZ(v.z());
}

float Quaternion::Length() const {
    return float(std::sqrt(WideDot(*this, *this)));
}

// The absolute value is taken because q and -q are the same turn. Rounding can lift the dot
// product above 1, where Acos gives NaN, hence the cap. A dot product of 0.7071 is an arc of 45
// degrees and so an angle of 90.
float Quaternion::Angle(const Quaternion& a, const Quaternion& b) {
    return float(PortableMath::Acos(Mathf::Min(Mathf::Abs(Dot(a, b)), 1.0f)) * 2 * radToDeg);
}

Quaternion Quaternion::operator*(const Quaternion& rhs) const {
    const double x = _x, y = _y, z = _z, w = _w;
    return {w * rhs._x + x * rhs._w + y * rhs._z - z * rhs._y, w * rhs._y + y * rhs._w + z * rhs._x - x * rhs._z,
            w * rhs._z + z * rhs._w + x * rhs._y - y * rhs._x, w * rhs._w - x * rhs._x - y * rhs._y - z * rhs._z};
}

// Applies the rotation matrix written out, without dividing by the length, so this must have unit
// length. The all-zero quaternion leaves the point where it is.
Vector3 Quaternion::operator*(const Vector3& point) const {
    const double x2 = 2.0 * _x, y2 = 2.0 * _y, z2 = 2.0 * _z;
    const double xx = _x * x2, yy = _y * y2, zz = _z * z2;
    const double xy = _x * y2, xz = _x * z2, yz = _y * z2;
    const double wx = _w * x2, wy = _w * y2, wz = _w * z2;
    const double px = point.x(), py = point.y(), pz = point.z();
    return {float((1 - (yy + zz)) * px + (xy - wz) * py + (xz + wy) * pz),
            float((xy + wz) * px + (1 - (xx + zz)) * py + (yz - wx) * pz),
            float((xz - wy) * px + (yz + wx) * py + (1 - (xx + yy)) * pz)};
}

Quaternion Quaternion::Inverse(const Quaternion& rotation) {
    const float lengthSquared = rotation.LengthSquared();
    if (lengthSquared == 0) return rotation;
    const float inverse = 1 / lengthSquared;
    return {rotation.xyz() * -inverse, rotation._w * inverse};
}

Quaternion Quaternion::Normalize(const Quaternion& q) {
    const double inverse = 1.0 / q.Length();
    return {q.xyz() * float(inverse), float(inverse * q._w)};
}

// The factor is worked out before SetXyz changes the components that Length reads. The setters
// round, so the length may end slightly off 1.
void Quaternion::Normalize() {
    const float inverse = 1 / Length();
    SetXyz(xyz() * inverse);
    SetW(inverse * _w);
}

Quaternion Quaternion::AngleAxis(float angle, Vector3 axis) {
    if (axis.sqrMagnitude() == 0) return identity();
    const double half = double(angle) * degToRad * 0.5;
    axis = axis.normalized() * float(PortableMath::Sin(half));
    // Rounding in the four-number constructor takes the length off 1, and Normalize brings it
    // back. For 90 degrees about up this gives about (0, 0.7071, 0, 0.7071).
    return Normalize({axis.x(), axis.y(), axis.z(), PortableMath::Cos(half)});
}

void Quaternion::ToAngleAxis(float& angle, Vector3& axis) const {
    Quaternion q = *this;
    if (Mathf::Abs(_w) > 1) q.Normalize();
    const double w = q._w;
    const float sine = float(std::sqrt(1 - w * w));
    // At unit length the sine of the half angle is also the length of the vector part. Close to 0
    // the division would magnify rounding errors, so right() stands in as the axis.
    axis = sine > 0.0001f ? q.xyz() / sine : Vector3::right();
    angle = float(PortableMath::Acos(w)) * 2 * radToDeg;
}

// Turns about z first, then x, then y, with the product of the three multiplied out. For a yaw of
// 90, sy and cy are 0.7071, which gives (0, 0.7071, 0, 0.7071).
Quaternion Quaternion::Euler(const Vector3& angles) {
    struct HalfTurn {
        // Ships only ever yaw: two of the three angles are nearly always 0.
        explicit HalfTurn(float radians)
            : sine(radians == 0 ? 0 : PortableMath::Sin(radians * 0.5)),
              cosine(radians == 0 ? 1 : PortableMath::Cos(radians * 0.5)) {}
        double sine, cosine;
    };
    const Vector3 radians = angles * degToRad;
    const auto [sx, cx] = HalfTurn(radians.x());
    const auto [sy, cy] = HalfTurn(radians.y());
    const auto [sz, cz] = HalfTurn(radians.z());
    return {cz * (cy * sx) + sz * (sy * cx), cz * (sy * cx) - sz * (cy * sx), sz * (cy * cx) - cz * (sy * sx),
            sz * (sy * sx) + cz * (cy * cx)};
}

Vector3 Quaternion::EulerRadians() const {
    // pitchTest is half the sine of the pitch, scaled by the squared length just as nearPole is.
    // Beyond a sine of 0.999, about 87.4 degrees, yaw and roll turn about nearly the same axis, so
    // pitch becomes a right angle, roll 0, and yaw takes up the rest.
    const double nearPole = 0.4995f * WideDot(*this, *this);
    const double pitchTest = double(_x) * _w - double(_y) * _z;
    if (pitchTest > nearPole) return {Mathf::PI / 2, Mathf::Atan2(_y, _x) * 2, 0};
    if (pitchTest < -nearPole) return {-Mathf::PI / 2, Mathf::Atan2(_y, _x) * -2, 0};

    // The sign of a zero is lost in fixed point, so the zero angles of a level ship need no arc function.
    const auto arcTangent = [](double y, double x) { return y == 0 && x > 0 ? 0 : float(PortableMath::Atan2(y, x)); };
    const auto arcSine = [](double sine) { return sine == 0 ? 0 : float(PortableMath::Asin(sine)); };
    // The components move round: in the formulas below x is _w, y is _z, z is _x and w is _y.
    const Quaternion q(_w, _z, _x, _y);
    const double x = q._x, y = q._y, z = q._z, w = q._w;
    return {arcSine(2 * (x * z - w * y)), arcTangent(2 * x * w + 2 * y * z, 1 - 2 * (w * w + z * z)),
            arcTangent(2 * x * y + 2 * z * w, 1 - 2 * (y * y + z * z))};
}

Vector3 Quaternion::eulerAngles() const {
    const auto nearZero = [](float angle) {
        return angle < -0.005729578f ? angle + 360 : angle > 359.99426f ? angle - 360 : angle;
    };
    const Vector3 angles = NormalizeAngles(EulerRadians() * Mathf::Rad2Deg);
    return {nearZero(angles.x()), nearZero(angles.y()), nearZero(angles.z())};
}

// Both ends stay as they are, 0 and 360, while 725 becomes 5 and -90 becomes 270. fmod keeps the
// sign, so a negative remainder still needs the second loop.
float Quaternion::NormalizeAngle(float angle) {
    if (Mathf::Abs(angle) > 0x1p24f) angle = std::fmod(angle, 360.0f);  // steps of 360 would take long, or get nowhere
    while (angle > 360) angle -= 360;
    while (angle < 0) angle += 360;
    return angle;
}

Vector3 Quaternion::NormalizeAngles(const Vector3& angles) {
    return {NormalizeAngle(angles.x()), NormalizeAngle(angles.y()), NormalizeAngle(angles.z())};
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& upwards) {
    const Vector3 ahead = forward.normalized();
    // The cross products give three axes at right angles, with up adjusted to fit the forward
    // direction. Looking along x with the default up, right is (0, 0, -1) and the trace 1, so the
    // result is (0, 0.7071, 0, 0.7071).
    const Vector3 right = Vector3::Cross(upwards, ahead).normalized();
    const Vector3 up = Vector3::Cross(ahead, right);
    const double m00 = right.x(), m01 = right.y(), m02 = right.z();
    const double m10 = up.x(), m11 = up.y(), m12 = up.z();
    const double m20 = ahead.x(), m21 = ahead.y(), m22 = ahead.z();

    if (const double trace = m00 + m11 + m22; trace > 0) {
        const double root = std::sqrt(trace + 1), k = 0.5 / root;
        return {(m12 - m21) * k, (m20 - m02) * k, (m01 - m10) * k, root * 0.5};
    }
    // Without a positive trace, w may be too near 0 to divide by, so the largest diagonal entry
    // decides which of x, y and z to start from. Looking along -z the diagonal is -1, 1, -1, so
    // m11 wins, root is 2 and the result is (0, 1, 0, 0).
    if (m00 >= m11 && m00 >= m22) {
        const double root = std::sqrt(m00 + 1 - m11 - m22), k = 0.5 / root;
        return {root * 0.5, (m01 + m10) * k, (m02 + m20) * k, (m12 - m21) * k};
    }
    if (m11 > m22) {
        const double root = std::sqrt(m11 + 1 - m00 - m22), k = 0.5 / root;
        return {(m01 + m10) * k, root * 0.5, (m12 + m21) * k, (m20 - m02) * k};
    }
    const double root = std::sqrt(m22 + 1 - m00 - m11), k = 0.5 / root;
    return {(m02 + m20) * k, (m12 + m21) * k, root * 0.5, (m01 - m10) * k};
}

Quaternion Quaternion::FromToRotation(const Vector3& fromDirection, const Vector3& toDirection) {
    return RotateTowards(LookRotation(fromDirection), LookRotation(toDirection), std::numeric_limits<float>::max());
}

Quaternion Quaternion::RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegreesDelta) {
    const float angle = Angle(from, to);
    if (angle == 0) return to;
    // With 90 degrees to go and a limit of 30, t is a third. A negative limit gives a negative t,
    // which turns away from the target.
    const float t = maxDegreesDelta / angle;
    return SlerpUnclamped(from, to, t <= 1 ? t : 1);
}

Quaternion Quaternion::Slerp(const Quaternion& a, const Quaternion& b, float t) {
    return SlerpUnclamped(a, b, std::clamp(t, 0.0f, 1.0f));
}

Quaternion Quaternion::SlerpUnclamped(const Quaternion& a, Quaternion b, float t) {
    if (a.LengthSquared() == 0) return b.LengthSquared() == 0 ? identity() : b;
    if (b.LengthSquared() == 0) return a;

    double cosine = double(a._w) * b._w + Vector3::Dot(a.xyz(), b.xyz());
    // The two are the same orientation here, and Acos would be out of range or the sine below 0.
    if (cosine >= 1 || cosine <= -1) return a;
    // Negating b keeps its orientation but makes the blend take the shorter way round.
    if (cosine < 0) {
        b.SetXyz(-b.xyz());
        b.SetW(-b._w);
        cosine = -cosine;
    }
    float shareOfA = 1 - t, shareOfB = t;
    // Nearer than about 16 degrees the weights stay linear, as the sine gets small, and Normalize
    // corrects the length. Halfway from identity to a yaw of 90 both shares are 0.5412, which
    // gives (0, 0.3827, 0, 0.9239), a yaw of 45.
    if (cosine < 0.99f) {
        const double half = PortableMath::Acos(cosine), overSine = 1 / PortableMath::Sin(half);
        shareOfA = float(PortableMath::Sin(shareOfA * half) * overSine);
        shareOfB = float(overSine * PortableMath::Sin(shareOfB * half));
    }
    const Quaternion blend(a.xyz() * shareOfA + b.xyz() * shareOfB, shareOfA * a._w + shareOfB * b._w);
    return blend.LengthSquared() > 0 ? Normalize(blend) : identity();
}

bool Quaternion::Equals(const Quaternion& other) const {
    using VectorSteps::SameFloat;
    return SameFloat(_x, other._x) && SameFloat(_y, other._y) && SameFloat(_z, other._z) && SameFloat(_w, other._w);
}

int Quaternion::GetHashCode() const {
    using VectorSteps::FloatHash;
    return FloatHash(_x) ^ (FloatHash(_y) << 2) ^ (FloatHash(_z) >> 2) ^ (FloatHash(_w) >> 1);
}

std::string Quaternion::ToString(std::string_view format) const {
    return VectorSteps::Text({_x, _y, _z, _w}, format);
}

}  // namespace BattleField::Utility
