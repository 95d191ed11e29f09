#pragma once

#include <span>

#include "battle/ai/StationaryAI.h"

namespace GameLogic {
class AttackableBuilding;
}

namespace GameLogic::AI {

/// The mind of a tower: once cooled down it fires at the nearest enemy that it sees, of the kind that it suppresses if
/// there is one, and all the while it looks out for submarines.
class BattleBuildingAI final : public StationaryAI<AttackableBuilding> {
public:
    void SetAttachedUnit(IUnit* unit) override;
    void Clear() override;
    bool InitModule() override;

    // For the display of ranges.
    float SearchRange() const;
    float Detect() const;

    ITargetableUnit* OnSearchTarget();
    ITargetableUnit* SearchNearestAttackTargetInList(TargetList list) const;
    void OnDetectHiddenSubmarins();

private:
    void Step(AIState state) override;
    bool OnInitAIModule();

    std::span<const UnitType> searchOrder;  ///< follows from the tower's suppression type
    float _searchRangeRate = 1;
};

}  // namespace GameLogic::AI
