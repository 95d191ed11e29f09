#pragma once

#include "engine/object/Data.h"

namespace TableManager {
class TechSetting;
}

/// Opens the tree of a group of researches.
struct TechTreeInitData : Engine::Data {
    TechTreeInitData(int techGroupID, const TableManager::TechSetting* tech) : TechGroupID(techGroupID), Tech(tech) {}

    int TechGroupID;
    /// One whose own window opens over the tree, or null. The tree clears it, so that this happens only once.
    const TableManager::TechSetting* Tech;
};

/// Opens the window of one research.
struct TechUpgradeInitData : Engine::Data {
    TechUpgradeInitData(const TableManager::TechSetting* tech, bool closeAllUI) : Tech(tech), CloseAllUI(closeAllUI) {}

    const TableManager::TechSetting* Tech;
    bool CloseAllUI;  ///< once the research has begun the player comes to the groups, not back to the tree
};
