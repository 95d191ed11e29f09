#pragma once

#include <span>
#include <string>
#include <vector>

#include "battle/driver/hosting/BattleRunner.h"

namespace SimulateEditor {

class SimulateSaveData;

/// Fights set-ups of designers without a scene, on all cores. A new runner reads the tables and the battlefield of the
/// content anew, so that what designers have changed counts; it may not be made while a battle runs.
class BattleRunner {
public:
    /// Throws std::system_error when the battlefield cannot be read.
    BattleRunner();

    bool keepsLog = false;
    /// How many battles are fought at once; 0 for as many as there are cores.
    int threads = 0;

    /// The encoded waves of one battle.
    using Battle = std::vector<std::string>;
    /// Throws std::invalid_argument for a set-up that no battle can be.
    static Battle Compose(SimulateSaveData& saveData, int randomSeed, int defenderCount);

    /// Answers how they ended, in their order, after the last one.
    std::vector<BattleOutcome> Run(std::span<const Battle> battles) const;

private:
    std::string _formationData, _navMeshData;
};

}  // namespace SimulateEditor
