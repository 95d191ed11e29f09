#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/driver/hosting/BattleServerMessage.h"

namespace BattleRunnerModule {

/// A recorded battle: `Test01_AllArmy.bytes`, an encoded AllArmy, and for a stage `Test01_AllUserInputData.bytes`.
struct BattleDataSource {
    std::string allArmyPath;
    std::optional<std::string> allInputPath;

    /// Those that lie directly in the folder, by name; none when there is no such folder.
    static std::vector<BattleDataSource> In(const std::string& folder);

    /// "Test01_AllArmy"
    std::string FileName() const;
    /// Fills in armies, input and name. Throws std::system_error, and changes nothing, when a file cannot be read.
    void LoadInto(ExecuteBundleInput& bundle) const;
};

}  // namespace BattleRunnerModule
