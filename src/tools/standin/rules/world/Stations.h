#pragma once

// What it means for a capital, a building or a field that troops stay there. For Station and TurnHome.

#include "tools/standin/rules/world/Troops.h"

namespace Standin {

/// It is the troop's side's, or free, and takes another one.
bool HasRoomFor(const Target& target, const PlayerTroop& troop);
/// The troop has become one of those that are stationed there.
void TakeStation(const Target& target, const PlayerTroop& troop);
/// It is one of them no longer, but still has the leg that it had there.
void LeaveStation(std::uint64_t objectId, const PlayerTroop& troop);
/// After a battle, which it has come through.
void ShowStationed(const Target& target, const PlayerTroop& troop);

}  // namespace Standin
