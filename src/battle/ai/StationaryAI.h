#pragma once

#include "battle/ai/FSMBaseModule.h"
#include "battle/field/BattleFieldManager.h"

namespace GameLogic::AI {

NAMED_ENUM(StationaryAIState, Init = 0, Idle = 1, Lock = 2, Attack = 3, End = 4);

/// What the minds of units share that attack without moving.
template <class T>
class StationaryAI : public FSMBaseModule<T, StationaryAIState> {
public:
    /// Whether the unit is cooled down and its target in range.
    bool OnCheckTargetAttackable() const {
        const IUnit& unit = *this->AttachedUnit();
        return this->_attackTarget && !unit.IsDead() && !(unit.AsAttacker()->AttackCoolDown() > 0) &&
               Vector3::HorizontalDistanceSqr(unit.unitPosition(), this->_attackTarget->unitPosition()) <
                   _sqrAttackRange;
    }

protected:
    /// Of equals the earlier. Unlike ships these units measure in floats.
    template <class Accept>
    ITargetableUnit* Nearest(TargetList list, Accept accept) const {
        ITargetableUnit* nearest = nullptr;
        float least = std::numeric_limits<float>::max();
        for (ITargetableUnit* const candidate : list) {
            if (!accept(*candidate)) continue;
            const Vector3 offset = candidate->unitPosition() - this->AttachedUnit()->unitPosition();
            const float distance = offset.x() * offset.x() + offset.z() * offset.z();
            if (distance < least) {
                nearest = candidate;
                least = distance;
            }
        }
        return nearest;
    }

    CampType _oppositeForce = CampType::Attacker;
    float _sqrAttackRange = 0;
};

}  // namespace GameLogic::AI
