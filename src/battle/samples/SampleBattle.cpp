/*
 * Loads battle data from a root folder and fights battles made up from a seed with it.
 * LoadBattleData leaves the root in a static of PVEBattleArmyCreater, from which Fight hands it to
 * the runner. Loading therefore has to come before fighting, and another load redirects the
 * battles after it.
 */
#include "battle/samples/SampleBattle.h"

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "engine/device/Folders.h"
#include "tables/TableLoader.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/world/StageSettings.h"

namespace GameLogic {

std::string ContentBattleData() {
    return Engine::Folders().content / "TableSetting/";
}

void LoadBattleData(const std::string& rootPath) {
    using Tavrin::Modules::CustomLoadSetting;
    BattleModuleFactory::InitResourcePath(rootPath);
    // Lives until the function returns and so spans the reload in the next line.
    const CustomLoadSetting loader(TableLoader::ReadsFrom(rootPath), CustomLoadSetting::Place::InsteadOfOthers);
    TableManager::PVEStageSettings::GetInstance().ReloadAll(nullptr);
    PVEBattleArmyCreater::rootPath = rootPath;
}

BattleOutcome SampleBattle::Fight(BattleRunner runner) const {
    // The runner is a copy, so the caller's own keeps its rootPath.
    runner.rootPath = PVEBattleArmyCreater::rootPath;
    if (!stageID) return runner.RunPVP(PVPBattleArmyCreater(seed, true).result);
    const PVEBattleArmyCreater creator(seed, *stageID);
    const int tacticsPoints = TableManager::BattleParameterSettings::SingleSetting().MaxActionPoint_1;
    return runner.RunPVE(creator.result, creator.inputResult, *stageID, tacticsPoints);
}

}  // namespace GameLogic
