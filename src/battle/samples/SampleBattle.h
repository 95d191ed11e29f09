#pragma once

#include <optional>
#include <string>

#include "battle/driver/hosting/BattleRunner.h"

namespace GameLogic {

/// The root of the content's battle data: its tables, among which a link leads to the battlefields. The path ends with
/// a separator.
std::string ContentBattleData();

/// Prepares the process for headless battles of every kind from this root: the tables, the stages' included, the
/// factory and the army creators. Only while no battle runs.
void LoadBattleData(const std::string& rootPath);

/// A battle that the army creators make up from a seed: a stage, or else one between players.
struct SampleBattle {
    int seed = 1;
    std::optional<int> stageID;

    /// With the data of the last LoadBattleData. Throws when the creator cannot make it.
    BattleOutcome Fight(BattleRunner runner = BattleRunner(true)) const;
};

}  // namespace GameLogic
