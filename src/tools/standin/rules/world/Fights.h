#pragma once

// The battles between players' ships. They live in memory: one that a restart breaks off begins again.

#include "tools/standin/rules/world/Troops.h"

namespace Standin {

/// Begins the battles of the campaigns that wait, one at each target, and fights a round of every battle.
void StepFights(Server& server);
/// For a reinforcement in a battle.
void LeaveAfterFight(const PlayerTroop& troop);

}  // namespace Standin
