#pragma once

#include <string>

namespace TableManager {
class PVEStageSetting;
}

namespace GameLogic {

/// The two files of a battlefield. Reading them throws std::system_error.
struct BattleFiles {
    std::string formationData;  ///< the description
    std::string navMeshData;

    /// The root is the folder that holds BattleUseData.
    static BattleFiles OfPlayerBattles(const std::string& rootPath);
    static BattleFiles OfStage(const std::string& rootPath, const TableManager::PVEStageSetting& stage);
};

/// Units that were laid out in the stage editor are numbered from here on, those of drawn stages from 1.
constexpr int FirstLaidOutUnit = 1001;

/// Throws std::invalid_argument when there is no such stage.
const TableManager::PVEStageSetting& RequireStage(int stageID);
/// "003_012": how the files of chapter 3, unit 12 are named.
std::string StageFileKey(int chapter, int unit);

}  // namespace GameLogic
