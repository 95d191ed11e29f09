/*
 * Puts a ship together once, when the component is created, then keeps widening and narrowing its
 * two weapons frame by frame. Without a body template or an AvatarProcessor on it, no part is
 * built and the later calls find nothing to change.
 */
#include "tools/prototypes/scenes/ships/AvatarTester.h"

#include <cmath>
#include <numbers>

#include "engine/loop/Runtime.h"
#include "ships/scene/models/AvatarProcessor.h"

ENGINE_COMPONENT(AvatarTester);

void AvatarTester::OnCreated() {
    _slefTransform = &GetTransform();
    if (!_ShipBody.Get()) return;
    _avatarProcessor = _ShipBody.Get()->Instantiate(&GetObject()).Get<AvatarProcessor>();
    if (!_avatarProcessor) return;
    _avatarProcessor->ChangePart("Body_1", _ShipPart1_static, false);
    _avatarProcessor->ChangePart("Body_2", _ShipPart2_static, false);
    _avatarProcessor->ChangePart("Body_3", _ShipPart3_static, false);
    _avatarProcessor->ChangePart("Body_4", _ShipPart4_static, false);
    _LeftWeaponTransform = _avatarProcessor->ChangePart("Weapon_Left", _ShipLeftWeapon_Animated, false);
    _RightWeaponTransform = _avatarProcessor->ChangePart("Weapon_Right", _ShipRightWeapon_Animated, false);
    // Comes after the last ChangePart, so that the radius is taken from the finished ship.
    _avatarProcessor->UpdateBoundRadius();
}

void AvatarTester::OnFrame() {
    const float angle = _fDestAngle + _scaleSpeed * GetRuntime().Time().delta * _ScaleOffest;
    // With the default speed of 10 * 10 = 100 degrees a second, 85 and a frame of 0.1 s give 95,
    // which wraps to -85. The jump by 180 can't be seen at the seam, as the cosine is 0 at both 90
    // and -90.
    _fDestAngle = angle >= 90 ? angle - 180 : angle;
    // Runs from 1 at either end to 1.5 at angle 0.
    const float width = std::cos(_fDestAngle * std::numbers::pi_v<float> / 180) * 0.5f + 1;
    for (const auto& weapon : {_LeftWeaponTransform, _RightWeaponTransform})
        if (weapon) weapon->SetLocalScale({width, 1, 1});
}

void AvatarTester::ChangeAllMeshShowState(bool bShow) {
    if (_avatarProcessor) _avatarProcessor->SetMeshShowState(bShow);
}
