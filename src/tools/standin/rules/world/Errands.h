#pragma once

// What troops do that stay at their destination for no battle between ships. Each has just arrived there.

#include "tools/standin/rules/world/Troops.h"

namespace Standin {

/// The energy that one blow at it costs the player.
int EnergyFor(Player& player, const MapAlien& alien);
/// It gives all the blows that it has energy for, and stays for as long as the map shows them.
void AttackAlien(const PlayerTroop& troop, const Target& target);
/// Only now its owner hears how the battle went, and gets his spoils.
void LeaveAlien(const PlayerTroop& troop);

void Scout(const PlayerTroop& troop, const Target& target);
/// Of the goods that the player sends to another; the rest is lost as a tax.
double ArrivingShare(Player& sender);
void Deliver(const PlayerTroop& troop, const Target& target);

/// Tells its owner by mail that the target was gone or out of its reach.
void ReportFailure(const PlayerTroop& troop);

}  // namespace Standin
