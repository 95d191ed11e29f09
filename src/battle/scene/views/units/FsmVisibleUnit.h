#pragma once

#include "battle/scene/views/units/BaseVisibleUnit.h"

/// The view of a unit that thinks. It knows the name of the state in which the unit's mind is.
class FsmVisibleUnit : public BaseVisibleUnit {
public:
    void OnUnitCreate() override;
    void OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) override;

private:
    std::string _aiState;
};
