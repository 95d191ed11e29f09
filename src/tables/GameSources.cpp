/*
 * Forwards questions from the tables to functions held by runtime services, and gives a plain
 * answer while such a function is not set.
 */
#include "tables/GameSources.h"

#include "core/log/Debug.h"
#include "core/text/TextSources.h"
#include "engine/loop/Runtime.h"

namespace TableManager {

bool CheckCondition(int type, int value1, int value2, int& progress, Subsystems::ISystemManager* usedSystem) {
    // An unset std::function tests false; calling it would throw. In that case the progress keeps
    // the caller's value.
    if (const auto& check = Engine::Service<GameSources>().checkCondition)
        return check(type, value1, value2, progress, usedSystem);
    CommonUtility::Debug::LogErrorFormat("Condition {0} ({1}, {2}) is asked before the condition checks run", type,
                                         value1, value2);
    return false;
}

std::string LevelString(int level) {
    const std::string number = std::to_string(level);
    const auto& getTextValue = Engine::Service<ORVUtility::TextSources>().getTextValue;
    // Without a text source the bare number is returned, so 7 gives "7".
    return getTextValue ? getTextValue("Attribute_LevelDisplay", {&number, 1}) : number;
}

}  // namespace TableManager
