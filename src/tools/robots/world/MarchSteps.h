#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "protocol/messages/WorldMap.h"
#include "world/WorldTypes.h"
#include "world/fleets/Fleet.h"

class GuildSystem;
class TileInfo;
class Troop;

namespace Subsystems {
class ISystemManager;
}

/// What all robots do on their way to a march.
namespace MarchSteps {

using Manager = Subsystems::ISystemManager;

/// Of the capital; its kingdom is 0 while there is none.
WorldMapPosition HomeOf(const Manager& robot);

/// Those that are out on the map.
std::vector<std::shared_ptr<Troop>> HandleTroops(const Manager& robot);
/// Whether it has a capital, and fewer troops out than it may have.
bool HasFreeMarch(const Manager& robot);
/// False when there are none; it asks the game master for some then.
bool HasShipsOrAsks(const Manager& robot);
/// False when the view of the map was elsewhere; it asks for the one around the capital then.
bool IsViewAtHomeOrAsks(const Manager& robot);

/// Visits what stands within 100 tiles of the capital, as far as the robot knows of it.
void ForEachTileNearHome(const Manager& robot, const std::function<void(const TileInfo&)>& visit);
/// Whether what belongs to this alliance may be attacked: all but the robot's own and the friendly ones.
bool CheckTargetFriendlyAndAlert(const GuildSystem& guild, int guildId);

/// Of the strongest ships, or of those that suit a cargo. Without one it asks the game master for ships.
std::optional<Fleet> CreateFleet(const Manager& robot, std::optional<int> cargo = {});
void SendFleet(const Manager& robot, const TileInfo& target, ETroopType type, const Fleet& fleet, int parameter = 0);
/// For an attack on what stands there.
ETroopType AttackTypeFor(const TileInfo& target);

}  // namespace MarchSteps
