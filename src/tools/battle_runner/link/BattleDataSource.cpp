/*
 * Finds recorded battles in a folder and reads one of them into the input of a battle run. In
 * pairs an army file with the input file beside it, if there is one, and LoadInto later reads that
 * pair; whether there is an input file decides between PVE and PVP.
 */
#include "tools/battle_runner/link/BattleDataSource.h"

#include <algorithm>
#include <filesystem>

#include "core/log/Debug.h"
#include "tables/ReadFile.h"

namespace BattleRunnerModule {

using CommonUtility::Debug;

namespace {

constexpr std::string_view ArmyEnding = "_AllArmy";

}  // namespace

std::vector<BattleDataSource> BattleDataSource::In(const std::string& folder) {
    std::vector<BattleDataSource> sources;
    if (std::filesystem::is_directory(folder))
        for (const auto& file : std::filesystem::directory_iterator(folder)) {
            const std::filesystem::path& army = file.path();
            std::string name = army.stem();
            if (army.extension() != ".bytes" || !name.ends_with(ArmyEnding)) continue;
            // Test01_AllArmy turns into Test01_AllUserInputData.
            name.replace(name.size() - ArmyEnding.size(), ArmyEnding.size(), "_AllUserInputData");
            const std::filesystem::path input = army.parent_path() / (name + ".bytes");
            BattleDataSource& source = sources.emplace_back(army);
            if (std::filesystem::is_regular_file(input)) source.allInputPath = input;
        }
    // A directory is walked in no specified order.
    std::ranges::sort(sources, {}, &BattleDataSource::allArmyPath);
    Debug::LogFormat("Check Data in Path {0} : {1} files", folder, sources.size());
    return sources;
}

std::string BattleDataSource::FileName() const {
    return std::filesystem::path(allArmyPath).stem();
}

void BattleDataSource::LoadInto(ExecuteBundleInput& bundle) const {
    // Read into a local first, so that the bundle is still untouched if reading the input file
    // throws.
    std::string army = Tavrin::ReadFile(allArmyPath);
    if (allInputPath) {
        bundle.allUserInput = Tavrin::ReadFile(*allInputPath);
        Debug::LogFormat("Assign Input File {0}", *allInputPath);
    }
    bundle.isPVE = allInputPath.has_value();
    bundle.allArmy = std::move(army);
    Debug::LogFormat("Assign Army File {0}", allArmyPath);
    bundle.battleName = FileName();
    // Cuts the 8 characters of the ending, which the stem must have.
    bundle.battleName.resize(bundle.battleName.size() - ArmyEnding.size());
}

}  // namespace BattleRunnerModule
