/*
 * Checks that a driver has loaded its battle, and loads a stage so that the player's fleets can be
 * replayed on it.
 */
#include "battle/driver/hosting/LoadStage.h"

#include <stdexcept>

#include "core/types/Format.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"

namespace GameLogic {

void RequireLoaded(int step) {
    if (step != IBattleModuleApi::Loaded)
        throw std::runtime_error(Core::Format("The battle was loaded only up to step {0}", step));
}

void LoadStage(IBattleModuleInternalApi& driver, const StageRecord& record) {
    // The stage begins with its own units alone; the player's come with the input.
    const auto allArmy = Protocol::Decode<Wire::AllArmy>(record.allArmy);
    // Takes over just the id and the seed; the full record follows below, once the load has
    // succeeded.
    Wire::AllArmy withoutArmies;
    withoutArmies.n64BattleId = allArmy->n64BattleId;
    withoutArmies.nRandomSeed = allArmy->nRandomSeed;
    RequireLoaded(driver.InitBattleInfo(withoutArmies));

    // Skipped when no count is given; 0 is a count and is set.
    if (record.maxFleetCount) driver.SetSpawnUnitCount(*record.maxFleetCount);
    driver.SetSpawnUnits(*allArmy);
    driver.SetTacticsPoint(record.tacticsPoint);
    driver.InitUserInput(record.userInput);
}

}  // namespace GameLogic
