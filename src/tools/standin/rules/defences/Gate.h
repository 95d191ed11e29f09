#pragma once

// What other families need of the gate.

#include "protocol/messages/Forward.h"
#include "tools/standin/rules/jobs/Jobs.h"

enum class EGateState : std::int32_t;

namespace Standin {

class Player;

/// The hit points and the ammunition gain what their job was shortened by: tells the client, if it is such a job.
void NotifyReserveOf(Player& player, const Job& job);

/// After a lost defence: it burns for a while, and mends itself afterwards.
void SetGateOnFire(Player& player);
EGateState GateStateOf(Player& player);
/// Its hit points, its fire and its ammunition, of which battles on the map use none.
void DescribeGate(Player& player, Wire::BattleReport& report);

}  // namespace Standin
