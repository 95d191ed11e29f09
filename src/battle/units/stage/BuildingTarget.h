#pragma once

#include <optional>

#include "battle/movement/AttackerSpreadSystem.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/stage/Building.h"

namespace TableManager {
class TowerSetting;
}

namespace GameLogic {

/// The part of a building that is shot at. It dies in its late update, when it was asked to check and has no hit
/// points.
class BuildingTarget : public virtual Building, public ITargetableUnit {
public:
    void OnLateUpdate(float deltaTime) override;

    bool IsSeen() const override { return true; }
    bool IsTargetable() const final { return _isTargetable; }
    /// Its hit points, less the shots that were fired at it.
    double PredictedHp() const { return _predictedHp; }
    bool PredictAttack(IAttackableUnit* attacker, int damage) final;
    void OnGiveUpAttack(const FireIdentifier& identifier) final;
    void ApplyDamage(int damage, IAttackableUnit* attacker, bool ignoreShield, bool isLowBound) override;
    void OnWeaponReached(IAttackableUnit* attacker, FireIdentifier* identifier) final;
    void CheckDead() final { _needCheckDead = true; }
    bool CheckDistance(IUnit& unit, float sqrAttackRange, Vector3& distance) final;
    Vector3 TargetPosition(IAttackableUnit& attacker) final { return _spreadSystem.Position(attacker); }
    void ReleaseTarget(IAttackableUnit& from) final { _spreadSystem.Release(from); }

    void AttatchBattleEffect(int battleEffectId, const TableManager::SkillSetting* s = nullptr) final;

    /// Whether it is an obstacle on the mesh now.
    bool HasObstacle() const { return _obstacleId.has_value(); }

protected:
    /// The start of OnCreate: its place, its hit points and the places of its attackers.
    void Erect();
    void OnDestroy() override;
    /// What the direct damage of skills is multiplied by.
    virtual float SkillDamageRate() const = 0;

    /// Null, with an error in the log, when it is missing.
    const TableManager::TowerSetting* FindTowerRow() const;
    // Both do nothing when it is so already.
    void AddMeshObstacle(float size);
    void RemoveMeshObstacle();

    double _predictedHp = 0;
    bool _isTargetable = true;

private:
    bool _needCheckDead = false;
    std::optional<int> _obstacleId;
    AttackerSpreadSystem _spreadSystem{Memory()};
};

}  // namespace GameLogic
