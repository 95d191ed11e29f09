#pragma once

#include <string>

namespace TableManager {
class QuestSetting;
}

/// What a quest asks for, in the player's language.
std::string QuestTitle(const TableManager::QuestSetting& quest);
