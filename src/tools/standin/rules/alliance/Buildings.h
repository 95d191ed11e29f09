#pragma once

// The life of the alliances' buildings. The object on the map is all that is kept of one; whatever changes it here
// tells the members and all who see it.
//
// A building goes up, burns after each lost battle and mends itself afterwards. One that burns down is lost, but for
// the basic ones, which lie broken for a while. A strategic base goes to whoever beats it or, while it is bare, builds
// a facility in its place. All but the fort are active only while the fort stands.

#include "protocol/messages/Alliance.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin::Territory {

using BuildingRow = TableManager::WorldBuildingSetting;

/// A free base has that of its kind, and a building that the tables lack an empty one.
const BuildingRow& RowOf(const MapBuilding& building);
/// Where the tables lack it, it stays as it is until they have it again.
bool IsKnown(const MapBuilding& building);
bool Is(const BuildingRow& row, EWorldBuildingType type);
/// It is neither going up nor broken.
bool IsStanding(const MapBuilding& building);
int HitPointsOf(Server& server, const MapBuilding& building);

/// In the order of their coming onto the map.
std::vector<MapBuilding*> BuildingsOf(const Alliance& alliance);
/// The first of this kind, or null.
MapBuilding* FindBuilding(const Alliance& alliance, int buildingId);
std::shared_ptr<Wire::GuildBuildingPacket> PacketOf(const MapBuilding& building);
std::shared_ptr<Wire::StrategicBasePacket> SiteOf(const MapBuilding& base);

// These check nothing and cost nothing.
/// Begins to build it in a free place.
MapBuilding& Erect(Alliance& alliance, const BuildingRow& row, int x, int y);
/// The same on a bare base, which becomes the alliance's.
void ErectFacility(Alliance& alliance, const BuildingRow& row, MapBuilding& base);
/// From now on it mends itself from so many hit points; with all of them it is complete.
void Mend(Server& server, MapBuilding& building, int hitPoints);
/// A facility leaves its base; anything else leaves the map.
void Demolish(Server& server, MapBuilding& building);
/// It has lost a battle.
void Defeat(MapBuilding& building, Alliance& winner);

/// Ends the states whose time is up.
void AgeBuildings(Server& server);
/// After a change of its name.
void Relabel(Alliance& alliance);
/// For an alliance that ends.
void Abandon(Alliance& alliance);

// In WonderRules.cpp.
/// Tells everybody, and ends the others of its kind.
void CompleteWonder(Server& server, const MapBuilding& wonder);
/// Those that were complete by then make room for new ones.
void EndWondersBefore(Server& server, std::int32_t time);
/// After one has left the map. No notice takes it off the clients' lists, so they get new ones.
void TellOfWonders(Server& server);
/// Success, or why the player may not begin this wonder.
EErrorCode CheckWonder(Player& player, int buildingId);

}  // namespace Standin::Territory
