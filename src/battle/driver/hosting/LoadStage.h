#pragma once

#include <optional>
#include <string_view>

#include "battle/driver/core/IBattleModuleApi.h"

namespace GameLogic {

/// Takes the answer of InitBattleInfo and throws std::runtime_error unless the battle can be fought.
void RequireLoaded(int step);

/// What a player has sent for a stage, as encoded messages.
struct StageRecord {
    std::string_view allArmy;
    std::string_view userInput;
    int tacticsPoint = 0;
    std::optional<int> maxFleetCount;
};

/// Makes a driver that is on its battlefield ready to replay the record. Throws when that cannot be done.
void LoadStage(IBattleModuleInternalApi& driver, const StageRecord& record);

}  // namespace GameLogic
