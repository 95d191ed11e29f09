// Writes the description and the sea of every stage from content/Battlefields/Stages.txt, and the islands of all
// battlefields from their seas.

#include <cstdio>
#include <filesystem>
#include <ranges>
#include <stdexcept>

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/navigation/SeaChart.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "core/program/CommandLine.h"
#include "core/types/Format.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "tables/ReadFile.h"
#include "tools/stages/IslandDrawing.h"
#include "tools/stages/StageDrawing.h"

namespace {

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
    for (const StageFiles& stage : DrawStages(Tavrin::ReadFile(content / "Battlefields/Stages.txt"))) {
        const std::string key = GameLogic::StageFileKey(stage.chapter, stage.unit);
        isUpToDate &= Update(folder / (key + ".txt"), stage.description, mayWrite);
        isUpToDate &= Update(folder / ("Pve" + key + ".bytes"), stage.sea, mayWrite);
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
