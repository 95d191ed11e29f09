#pragma once

#include "battle/units/stage/BuildingTarget.h"

namespace GameLogic {

class OnUnitDeadEvent;

/// What the attacker of a stage has to destroy; always an obstacle, always seen, always a target.
///
/// Other buildings give it shields. They take damage before the hit points, in the order in which they were given, and
/// each falls with its provider. The info's NowShield is their sum.
class MainTargetBuilding : public BuildingTarget, public IMainTargetUnit {
public:
    void AddShield(ITargetableUnit& shieldProvider, int value) final;
    void ApplyDamage(int damage, IAttackableUnit* attacker, bool ignoreShield, bool isLowBound) final;

protected:
    void OnCreate() override;
    float SkillDamageRate() const override;

private:
    struct MainTargetShield {
        Handle<ITargetableUnit> provider;
        int value;
    };

    /// Answers what the shields let through.
    int Absorb(int damage);
    void OnUnitDead(const OnUnitDeadEvent& event);

    BattleList<MainTargetShield> _listShield{Memory()};
};

}  // namespace GameLogic
