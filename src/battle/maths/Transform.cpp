#include "battle/maths/Transform.h"

#include "battle/units/base/Guarded.h"
#include "battle/units/base/IVisibleUnit.h"

namespace BattleField::Utility {

void Transform::RotateAround(const Vector3& point, const Vector3& axis, float angle) {
    SetPosition(point + Quaternion::AngleAxis(angle, axis) * (_position - point));
    RotateAroundInternal(axis, angle);
}

void Transform::RotateAroundInternal(const Vector3& axis, float angle) {
    SetRotation(_rotation * Quaternion::AngleAxis(angle, axis));
}

// A view must not change the course of a battle, not even by failing.

void Transform::ShowPosition() const {
    GameLogic::Guarded([this] { VisibleUnit->OnPositionChanged(_position); });
}

void Transform::ShowRotation() const {
    GameLogic::Guarded([this] { VisibleUnit->OnRotationChanged(_rotation); });
}

}  // namespace BattleField::Utility
