#pragma once

#include "battle/maths/Quaternion.h"
#include "battle/maths/Vector3.h"

namespace GameLogic {
class IVisibleUnit;
}

namespace BattleField::Utility {

/// Where a unit is and how it is turned. Every setter tells the view at once, even of an unchanged value; whatever the
/// view throws is ignored.
class Transform {
public:
    /// May be null.
    GameLogic::IVisibleUnit* VisibleUnit = nullptr;

    const Vector3& position() const { return _position; }
    void SetPosition(const Vector3& value) {
        _position = value;
        if (VisibleUnit) ShowPosition();
    }
    const Quaternion& rotation() const { return _rotation; }
    void SetRotation(const Quaternion& value) {
        _rotation = value;
        if (VisibleUnit) ShowRotation();
    }

    Vector3 eulerAngles() const { return _rotation.eulerAngles(); }
    void SetEulerAngles(const Vector3& value) { SetRotation(Quaternion::Euler(value)); }
    Vector3 right() const { return _rotation * Vector3::right(); }
    void SetRight(const Vector3& value) { SetRotation(Quaternion::FromToRotation(Vector3::right(), value)); }
    Vector3 up() const { return _rotation * Vector3::up(); }
    void SetUp(const Vector3& value) { SetRotation(Quaternion::FromToRotation(Vector3::up(), value)); }
    Vector3 forward() const { return _rotation * Vector3::forward(); }
    void SetForward(const Vector3& value) { SetRotation(Quaternion::LookRotation(value)); }

    void Rotate(const Vector3& axis, float angle) { RotateAroundInternal(axis, angle); }
    void RotateAround(const Vector3& point, const Vector3& axis, float angle);
    void RotateAroundInternal(const Vector3& axis, float angle);
    /// Marks the end of a move. Fixed point needs no rounding, so nothing changes.
    void ApplyApproximation() {}

private:
    void ShowPosition() const;
    void ShowRotation() const;

    Vector3 _position;
    Quaternion _rotation;
};

}  // namespace BattleField::Utility

namespace GameLogic {
using BattleField::Utility::Transform;
}
