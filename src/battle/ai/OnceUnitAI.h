#pragma once

#include "battle/ai/StationaryAI.h"

namespace GameLogic {
class OnceUnit;
}

namespace GameLogic::AI {

/// The mind of a trap: it strikes the nearest enemy within its radius, seen or not.
class OnceUnitAI final : public StationaryAI<OnceUnit> {
public:
    void SetAttachedUnit(IUnit* unit) override;
    /// It keeps its target.
    void Clear() override { _state.Clear(); }
    bool InitModule() override;

    /// Takes the target if it finds one.
    bool OnSearchTarget();

private:
    void Step(AIState state) override;
    bool OnInitAIModule();
};

}  // namespace GameLogic::AI
