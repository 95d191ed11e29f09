#pragma once

#include "engine/object/Transform.h"
#include "ships/scene/models/EquipTemplateInfo.h"

class AvatarProcessor;

/// Builds a ship from a body and its parts, and lets its weapons grow and shrink.
class AvatarTester : public Engine::Component {
public:
    void ChangeAllMeshShowState(bool bShow);

    void OnCreated() override;
    void OnFrame() override;

private:
    using Part = Engine::Field<ModelTemplate>;

    Engine::Ref<Engine::Transform> _LeftWeaponTransform, _RightWeaponTransform;
    Part _ShipBody{this, "_ShipBody"};
    Part _ShipPart1_static{this, "_ShipPart1_static"}, _ShipPart2_static{this, "_ShipPart2_static"};
    Part _ShipPart3_static{this, "_ShipPart3_static"}, _ShipPart4_static{this, "_ShipPart4_static"};
    Part _ShipLeftWeapon_Animated{this, "_ShipLeftWeapon_Animated"};
    Part _ShipRightWeapon_Animated{this, "_ShipRightWeapon_Animated"};
    // Their product is the speed of the angle, in degrees a second.
    Engine::Field<float> _scaleSpeed{this, "_scaleSpeed", 10};
    Engine::Field<float> _ScaleOffest{this, "_ScaleOffest", 10};
    Engine::Field<float> _fDestAngle{this, "_fDestAngle", 90};  ///< from -90 to 90; the weapons are widest at 0
    Engine::Ref<AvatarProcessor> _avatarProcessor;
    Engine::Transform* _slefTransform = nullptr;
};
