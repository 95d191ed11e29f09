#pragma once

#include <functional>

#include "battle/Forward.h"
#include "battle/maths/Vector3.h"

namespace GameLogic {

enum class UserInputType { CreateUnit = 0, UseSkill = 1 };

/// What the player wants to happen in a battle.
struct UserInputData {
    UserInputType type = UserInputType::CreateUnit;
    int index = 0;  ///< of the ship or skill among those that the player has
    BattleField::Utility::Vector3 triggerPoint;
    /// May be null. Units end only in the steps of the battle, and the next step takes the input first.
    IUnit* targetUnit = nullptr;
    std::function<void(IUnit&)> onSuccess;  ///< takes the unit that was made or used
};

}  // namespace GameLogic
