#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tables/RowGroups.h"

namespace Subsystems {
class ISystemManager;
}

namespace TableManager {

class ManufactureMaterialSetting;

/// What the tables ask of the running game; a service of the runtime. Each area fills in its own part when it starts,
/// and so do tests. An empty entry means that the area is not running.
struct GameSources {
    // The condition checks. A condition is a type and two values, as in the rows of several tables.
    /// Whether the condition holds for the player of this subsystem manager; null stands for the application's own. A
    /// condition that counts writes the player's amount into the progress.
    std::function<bool(int type, int value1, int value2, int& progress, Subsystems::ISystemManager* usedSystem)>
        checkCondition;
    /// What the player lacks, in short; empty for most types.
    std::function<std::string(int type, int value1, int value2)> requirementText;
    /// The text as a format, filled with what the condition names: a building and its level, a count.
    std::function<std::string(std::string_view text, int type, int value1, int value2)> fillRequirementText;
    /// "3/5"
    std::function<std::string(int type, int progress, int require)> progressText;

    /// The player's attribute of this id, if there is one.
    std::function<std::optional<int>(int attributeId)> attributeValue;
    /// What the player's abilities of a type add up to for a target; 0 without any.
    std::function<float(int abilityType, int targetType)> abilityValue;
    /// Whether the player has all these materials.
    std::function<bool(const std::vector<const ManufactureMaterialSetting*>& materials)> hasMaterials;
    /// The story role that the player chose.
    std::function<int()> playerRoleId;
    /// The power of all ships of the player.
    std::function<int()> shipPower;
};

/// Asks the condition checks. While they are not running no condition holds, and the log says so.
bool CheckCondition(int type, int value1, int value2, int& progress, Subsystems::ISystemManager* usedSystem = nullptr);
inline bool CheckCondition(int type, int value1, int value2, Subsystems::ISystemManager* usedSystem = nullptr) {
    int progress = 0;
    return CheckCondition(type, value1, value2, progress, usedSystem);
}

/// The first condition of a list that does not hold; the rest is not checked. Null when all hold or there is no list.
template <class Condition>
const Condition* FirstUnmet(RowList<Condition> conditions, Subsystems::ISystemManager* usedSystem = nullptr) {
    if (!conditions) return nullptr;
    for (const Condition* condition : *conditions)
        if (!CheckCondition(condition->Type, condition->Value1, condition->Value2, usedSystem)) return condition;
    return nullptr;
}

/// The localised text of a level.
std::string LevelString(int level);

}  // namespace TableManager
