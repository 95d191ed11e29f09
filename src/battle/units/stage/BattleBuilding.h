#pragma once

#include "battle/units/stage/AttackableBuilding.h"
#include "battle/units/stage/ObstacleBuilding.h"

namespace GameLogic {

/// A tower that shoots and is shot at. It holds its fire as soon as the shots on their way are enough to destroy it.
class BattleBuilding : public AttackableBuilding, public ObstacleBuilding {
public:
    using ObstacleBuilding::CheckDistance;

    bool IsAttackable() const final { return _isTargetable; }
    void Attack(ITargetableUnit& target) override;
    void OnSideEffectsUpdate(float dt) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    float SkillDamageRate() const override;
};

}  // namespace GameLogic
