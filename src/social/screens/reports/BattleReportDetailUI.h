#pragma once

#include "engine/object/Component.h"

/// All players of a battle. There is no view of them yet.
class BattleReportDetailUI : public Engine::Component {};
