#pragma once

#include "battle/ai/BaseShipAI.h"

namespace GameLogic {
class Destroyer;
}

namespace GameLogic::AI {

/// Against players a destroyer circles its target and fires only within its arcs. In every battle each shot also hits
/// enemies around the target.
class DestroyerAI final : public BaseShipAI {
public:
    // The destroyer copies both from its setting.
    float multiAttackRate = 0;
    int multiAttackCount = 0;  ///< the most further targets of one shot

    void Clear() override;
    bool InitModule() override;

    /// Out of range a point beside the way, in range the next point of a circle around the target.
    Vector3 CalculateRoundaboutPathDestination(ITargetableUnit& target);

private:
    enum class EDestroyerWarnState { eNone, eActive, eActiveAndNext };

    void LockStateHandle() override;
    void AttackStateHandle() override;
    void CircleTarget();
    void ApproachTarget();
    void EndFirstDetour();
    void GetRangeAttackTarget();
    bool IsSubTarget(ITargetableUnit& unit) const;
    static bool CompareTargetIndex(const Handle<ITargetableUnit>& x, const Handle<ITargetableUnit>& y);

    EDestroyerWarnState _warnState = EDestroyerWarnState::eNone;
    Destroyer* _destroyerUnit = nullptr;
};

}  // namespace GameLogic::AI
