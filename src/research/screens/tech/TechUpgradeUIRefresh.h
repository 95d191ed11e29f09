#pragma once

#include "events/bus/DeclareEvent.h"

namespace TableManager {
class TechSetting;
}

/// Asks for the research screen of this technology.
EVENT(TechUpgradeUIRefresh, (const TableManager::TechSetting*)Setting);
