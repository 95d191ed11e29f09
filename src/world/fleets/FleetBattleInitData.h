#pragma once

#include "protocol/messages/WorldMap.h"
#include "world/fleets/FleetInitData.h"

namespace Utility::UI {

/// To send a troop to something on the map.
struct FleetBattleInitData : FleetInitData {
    /// To attack a player's port or field.
    FleetBattleInitData(std::uint64_t destination, int x, int y, int size, bool needGuild)
        : FleetBattleInitData(UIType::Battle, ETroopType::eATTACK_PLAYER, destination, x, y, size, needGuild) {}

    ETroopType TroopType;
    std::uint64_t DestinationID;
    int X, Y;
    int Size;        ///< of what stands there, in tiles
    bool NeedGuild;  ///< only members of an alliance may

protected:
    FleetBattleInitData(UIType type, ETroopType troopType, std::uint64_t destination, int x, int y, int size,
                        bool needGuild)
        : FleetInitData(type),
          TroopType(troopType),
          DestinationID(destination),
          X(x),
          Y(y),
          Size(size),
          NeedGuild(needGuild) {}
};

struct FleetAttackGuildBuildingInitData : FleetBattleInitData {
    FleetAttackGuildBuildingInitData(std::uint64_t destination, int x, int y, int size, bool needGuild)
        : FleetBattleInitData(UIType::Battle, ETroopType::eATTACK_GUILD_BUILDING, destination, x, y, size, needGuild) {}
};

struct FleetGatheringInitData : FleetBattleInitData {
    FleetGatheringInitData(std::uint64_t destination, int x, int y, int size, int resourceSize, bool needGuild)
        : FleetBattleInitData(UIType::Gathering, ETroopType::eGATHER_RESOURCE, destination, x, y, size, needGuild),
          MaxResourceSize(resourceSize) {}

    int MaxResourceSize;  ///< what is left there
};

struct FleetAlienInitData : FleetBattleInitData {
    FleetAlienInitData(int alienID, std::uint64_t destination, int x, int y, int size, int cost)
        : FleetBattleInitData(UIType::Alien, ETroopType::eATTACK_ALIEN, destination, x, y, size, false),
          AlienID(alienID),
          Cost(cost) {}

    int AlienID;
    int Cost;  ///< energy for all attacks together
};

}  // namespace Utility::UI
