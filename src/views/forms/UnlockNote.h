#pragma once

#include <string>

namespace TableManager {
class BuildingLevelUpSetting;
}

/// The text key for the first area or shipyard that a building's level unlocks; empty without either.
std::string UnlockNoteOf(const TableManager::BuildingLevelUpSetting& level);
