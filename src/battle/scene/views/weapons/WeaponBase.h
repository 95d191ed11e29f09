#pragma once

#include <optional>

#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/scene/views/weapons/WeaponDisplayConfig.h"
#include "battle/units/base/Weapon.h"
#include "services/time/ITimeGroup.h"

namespace BattleField {

/// The view of a shot: from the gun's next fire point to a hit point of the target, in the time that the battle gives
/// it.
///
/// The battle fires a volley as one shot. Its view launches the other bullets, which are views of their own and end by
/// themselves. A view whose shot is over waits out of sight for a second, so that its smoke can clear, and is lent
/// again.
class WeaponBase : public BaseVisibleUnit {
public:
    static constexpr Engine::Vector3 FarVector3{0, -10000, 0};  ///< out of sight

    Engine::Field<WeaponDisplayConfig> fire{this, "fire"};  ///< at the gun
    Engine::Field<WeaponDisplayConfig> body{this, "body"};
    /// The effect "Submarine" is for ships that are hit under water.
    Engine::Field<WeaponDisplayConfig> explosion{this, "explosion"};
    Engine::Field<bool> lockYPosition{this, "lockYPosition"};  ///< it stays at the height of the gun

    /// Appends the effects that it may play, for preloading.
    virtual void CollectEffectPath(std::vector<std::string>& paths) const;

    void OnUnitCreate() override;
    void OnUnitDestroy(bool isDispose) override;
    void OnUpdate(float dt) override;
    void RecycleSceneObject(int interval, float dt) override;

protected:
    enum class eExplosionType { Default, UnderSea, Shield };

    /// The shot has left: the launcher, the target and the times below are known, and the view looks at the target.
    virtual void OnLaunched() = 0;
    /// So many seconds of the battle later.
    virtual void Advance(float step) = 0;
    /// Shows the end once.
    void Explosion();
    void OnDestroyFromBase() override;

    float TimeScale() const { return _timeGroup->TimeScale(); }
    float LunchedTime() const { return expectedLifeTime - weaponRemainingTime; }
    void LookAt(const Engine::Vector3& point);

    GameLogic::Handle<GameLogic::Weapon> weaponUnit;  ///< while it is shown
    Engine::Ref<Engine::Transform> launcher;          ///< the fire point
    Engine::Vector3 launchPosition;
    Engine::Vector3 attackTargetPosition;  ///< where it will hit; stays when the target is gone
    // In seconds of the battle.
    float expectedLifeTime = 0, weaponRemainingTime = 0;
    float delayTime = 0;  ///< by which it left after the first bullet of its volley
    bool emitSound = true;
    bool isExplosed = false;

private:
    /// The shot that the battle fired, or a further bullet of it.
    void Launch(WeaponBase* reference, bool sameLaunch);
    void MultiWeaponLaunch(bool sameLaunch);
    /// False when there is nobody to shoot or to be shot at.
    bool TakeAim(const WeaponBase* reference, bool sameLaunch);
    void FollowTarget();
    void DoRealUnitDestroy(bool isDispose);
    void UnitDestroy();
    void ReleaseWeapon();

    bool isRootWeapon = true;  ///< false for the further bullets
    eExplosionType explosionType = eExplosionType::Default;
    Engine::Ref<Engine::Transform> attackTarget;
    Engine::Vector3 relatedPoint;  ///< the hit point, from the target
    ::Utility::Time::ITimeGroup::Ptr _timeGroup;
    std::optional<bool> _destroyDispose;  ///< the battle has ended it
};

}  // namespace BattleField
