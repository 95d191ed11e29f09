#pragma once

#include "battle/scene/views/display/IDisplay.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace WeaponSystem {
class BaseWeapon;
}

/// The scene of the show.
class IShipDisplay {
public:
    virtual void PlayBrokenEffect(const Engine::Vector3& position, const Engine::Quaternion& rotation,
                                  float fScaleSize) = 0;
    virtual bool IsEnableBurnEffectToggle() const = 0;

protected:
    ~IShipDisplay() = default;
};

/// A ship of the show: carries the numbers by which its mind steers it, and shows what that decides.
class ShipDisplay : public Engine::Component, public AISystem::IDisplay {
public:
    Engine::Field<float> RotateAddRatioSpeed{this, "_rotateAddRatioSpeed", 0.005f};
    Engine::Field<float> RotateSpeed{this, "_rotateSpeed", 5};
    Engine::Field<float> MoveAccelerationSpeed{this, "_moveAccelerationSpeed", 5};
    Engine::Field<float> MaxMoveSpeed{this, "_maxMoveSpeed", 50};
    Engine::Field<float> ShootDistance{this, "_shootDistance", 960};
    Engine::Field<bool> HasEncircleBehavior{this, "_hasEncircleBehavior"};
    Engine::Field<AISystem::Type> SelfType{this, "_selfType", AISystem::Type::ALL};
    Engine::Field<int> AttackPower{this, "_attackPower", 1125};
    Engine::Field<int> MaxHP{this, "_maxHP", 2000};
    Engine::Field<float> AttackInterval{this, "_attackInterval", 3};  ///< in seconds
    Engine::Field<bool> IsInvisible{this, "_isInvisible"};

    /// From where it fires; the scene sets it.
    Engine::Ref<Engine::Transform> ShootSlotTransform;
    /// The scene of all ships, which names itself here.
    static Engine::Ref<IShipDisplay>& ShipDisplayInterface();

    void ChangeSailEffectState(bool enable);

    void SetPosition(Engine::Vector2 position) override;
    void SetDirection(Engine::Vector2 direction) override;
    void Broken() override;
    void SetHeightRatio(float ratio) override;
    /// 0 without a weapon.
    float StartWeapon(AISystem::ShipAI& targetAI) override;
    void SetBurnEffectState(bool show) override;

    void OnStart() override;

protected:
    Engine::Ref<WeaponSystem::BaseWeapon> _targetWeapon;

private:
    Engine::Field<Engine::SceneObject> _sailEffect{this, "_sailEffect", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _burnEffect{this, "_burnEffect", Engine::Unset::StaysEmpty};
    Engine::Field<std::shared_ptr<Engine::Template>> _weaponTemplate{this, "_weaponTemplate"};
    float _startHeightValue = 0;
};
