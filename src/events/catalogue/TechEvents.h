#pragma once

#include "events/bus/DeclareEvent.h"

namespace TableManager {
class TechSetting;
}

/// The state of the research changed.
EVENT(NotifyTechRefresh);

/// Asks the research tree to show one research.
EVENT(ShowTechTreeEvent, (const TableManager::TechSetting*)TechSetting);
