#pragma once

#include <functional>

#include "battle/Forward.h"
#include "battle/maths/Vector3.h"
#include "core/types/EnumNames.h"

namespace GameLogic {

NAMED_ENUM(UserInputType, CreateUnit = 0, UseSkill = 1);

/// What the player wants to happen in a battle.
struct UserInputData {
    UserInputType type = UserInputType::CreateUnit;
    int index = 0;  ///< the place of the fleet in the player's army, or the id of the skill
    BattleField::Utility::Vector3 triggerPoint;
    /// May be null. Units end only in the steps of the battle, and the next step takes the input first.
    IUnit* targetUnit = nullptr;
    std::function<void(IUnit*)> onSuccess;  ///< takes the unit that was spawned; null for a skill
};

}  // namespace GameLogic
