// Writes the description and the sea of every stage from content/Battlefields/Stages.txt, and the islands of all
// battlefields from their seas.

#include <cstdio>
#include <filesystem>
#include <ranges>
#include <stdexcept>

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/navigation/SeaChart.h"
#include "battle/navigation/StageDescription.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "core/program/CommandLine.h"
#include "core/types/Format.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "tables/ReadFile.h"
#include "tables/TableLoader.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tools/stages/IslandDrawing.h"
#include "tools/stages/StageDrawing.h"

namespace {

/// Those that a drawing names.
void LoadTables(const std::string& folder) {
    using namespace TableManager;
    using Tavrin::Modules::CustomLoadSetting;
    const CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(folder),
                                   CustomLoadSetting::Place::InsteadOfOthers);
    ShipGroupSettings::GetInstance().ReloadAll(nullptr);
    TowerSettings::GetInstance().ReloadAll(nullptr);
    SkillSettings::GetInstance().ReloadAll(nullptr);
}

/// Takes the files of a stage that was exported from the stage editor in place of the drawn ones. Answers whether it
/// was.
bool KeepExported(StageFiles& stage, const std::filesystem::path& description, const std::filesystem::path& sea) try {
    if (!std::filesystem::exists(description) || !std::filesystem::exists(sea)) return false;
    std::string text = Tavrin::ReadFile(description);
    const auto exported = GenerateStageDataInfo(text);
    if (exported.unitMapping.empty() || exported.unitMapping[0].sequence < GameLogic::FirstLaidOutUnit) return false;
    stage.description = std::move(text);
    stage.sea = Tavrin::ReadFile(sea);
    stage.spawnRegions = exported.spawnRegions;
    return true;
} catch (const std::invalid_argument&) {
    return false;  // it is broken
}

/// Answers whether the file has this content now.
bool Update(const std::filesystem::path& path, const std::string& content, bool mayWrite) {
    if (std::filesystem::exists(path) && Tavrin::ReadFile(path) == content) return true;
    if (mayWrite) Engine::ReplaceFile(path, content);
    std::printf("%s %s\n", path.filename().c_str(), mayWrite ? "is written" : "is out of date");
    return mayWrite;
}

/// Answers whether all files are up to date now.
bool UpdateAll(bool mayWrite) {
    const std::filesystem::path content = Engine::Folders().content;
    const std::filesystem::path folder = content / BattleModuleFactory::VersionFilePlaceFolder;
    std::vector<Engine::Vector2> towers;
    const StaticBattleInfo playerBattles(Tavrin::ReadFile(content / StaticBattleInfo::AssetFileFullPath));
    for (const auto& place : playerBattles.buildSettings | std::views::drop(1))  // the first is no tower's
        towers.emplace_back(float(place.position.x()), float(place.position.z()));
    std::string islands =
        "// Made by the program `stages`: do not edit.\n"
        "import Models/Battle/Horizon Models/Battle/Marks Models/Plants\n" +
        DrawIslands("Ocean", SeaChart::FromPicture(Tavrin::ReadFile(content / "Battlefields/PVP_NavData.txt")), towers);
    bool isUpToDate = true;
    LoadTables(content / "TableSetting/");
    for (StageFiles& stage : DrawStages(Tavrin::ReadFile(content / "Battlefields/Stages.txt"))) {
        const std::string key = GameLogic::StageFileKey(stage.chapter, stage.unit);
        const std::filesystem::path description = folder / (key + ".txt"), sea = folder / ("Pve" + key + ".bytes");
        if (KeepExported(stage, description, sea))
            std::printf("%s is from the stage editor and stays: delete it to have the stage drawn\n",
                        description.filename().c_str());
        isUpToDate &= Update(description, stage.description, mayWrite);
        isUpToDate &= Update(sea, stage.sea, mayWrite);
        isUpToDate &=
            Update(content / "Assets/PublicAssets/StageSceneTemplates" / (key + ".template"),
                   Core::Format("{{\"from\": \"Models/Battle/Battlefields.model#Stage{0}\"}}\n", key), mayWrite);
        islands += DrawBuoys("Buoys" + key, stage.spawnRegions);
        islands += DrawIslands("Stage" + key, SeaChart::FromBytes(stage.sea));
        islands += Core::Format("use Buoys{0} name Buoys +SpawnBuoys\n", key);
    }
    isUpToDate &= Update(content / "Models/Battle/Battlefields.model", islands, mayWrite);
    return isUpToDate;
}

}  // namespace

int main(int count, char** words) {
    std::string check;
    Core::CommandLine line("Makes the files of the stages that are drawn in content/Battlefields/Stages.txt.",
                           "That file explains how a stage is drawn.");
    line.Add("[check]", &check, "writes nothing, and fails when a file is out of date");
    return line.Run(count, words, [&] {
        if (!check.empty() && check != "check") throw std::invalid_argument("It can only check, not " + check);
        return UpdateAll(check.empty()) ? 0 : 1;
    });
}
