/*
 * Reads the description and the navigation data of a battlefield into memory, for hosts that hand
 * them to a driver themselves. Both kinds of battlefield go through ReadBattleFiles and differ
 * only in the file names.
 */
#include "battle/driver/hosting/BattleFiles.h"

#include <stdexcept>

#include "battle/driver/core/BattleModuleFactory.h"
#include "core/types/Format.h"
#include "tables/world/StageSettings.h"

namespace GameLogic {

namespace {

BattleFiles ReadBattleFiles(const std::string& rootPath, const std::string& description, const std::string& sea) {
    // The separator is added here, so the root needs none at its end. Only the first line of the
    // description is kept, while the navigation data stays whole, line end bytes included.
    const std::string folder = rootPath + "/BattleUseData/";
    return {BattleModuleFactory::GetStaticContentFromFile(folder + description),
            BattleModuleFactory::GetNavMeshContentFromFile(folder + sea)};
}

}  // namespace

BattleFiles BattleFiles::OfPlayerBattles(const std::string& rootPath) {
    return ReadBattleFiles(rootPath, "PVP_FormulaData.txt", "PVP_NavData.bytes");
}

BattleFiles BattleFiles::OfStage(const std::string& rootPath, const TableManager::PVEStageSetting& stage) {
    const std::string key = StageFileKey(stage.Chapter, stage.Unit);
    return ReadBattleFiles(rootPath, key + ".txt", "Pve" + key + ".bytes");
}

const TableManager::PVEStageSetting& RequireStage(int stageID) {
    const TableManager::PVEStageSetting* const stage = TableManager::PVEStageSettings::Get(stageID);
    if (!stage) throw std::invalid_argument(Core::Format("There is no stage {0}", stageID));
    return *stage;
}

std::string StageFileKey(int chapter, int unit) {
    return Core::Format("{0:000}_{1:000}", chapter, unit);
}

}  // namespace GameLogic
