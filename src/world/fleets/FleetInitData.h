#pragma once

#include <memory>

#include "engine/object/Callback.h"
#include "engine/object/Data.h"
#include "protocol/messages/WorldMap.h"

class Fleet;

namespace Utility::UI {

/// Says what the fleet window is opened for.
struct FleetInitData : Engine::Data {
    enum class UIType { PreEdit = 0, Battle, Reinforcements, CreateRally, JoinRally, Gathering, PVE, Alien };

    explicit FleetInitData(UIType type) : Type(type) {}

    UIType Type;
};

/// To edit the stored fleets.
struct FleetPreEditInitData : FleetInitData {
    FleetPreEditInitData() : FleetInitData(UIType::PreEdit) {}
};

/// To edit a fleet of the caller's, in place. He is told when the player confirms it.
struct FleetPVEInitData : FleetInitData {
    using Receiver = Engine::Callback<void(const std::shared_ptr<Fleet>&)>;

    FleetPVEInitData(std::shared_ptr<Fleet> fleet, Receiver onConfirm)
        : FleetInitData(UIType::PVE), FleetInst(std::move(fleet)), OnConfirm(std::move(onConfirm)) {}

    std::shared_ptr<Fleet> FleetInst;
    Receiver OnConfirm;
};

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

/// To guard an ally's port or a building of the alliance.
struct FleetReinforcementsInitData : FleetBattleInitData {
    FleetReinforcementsInitData(std::uint64_t destination, int x, int y, int size)
        : FleetBattleInitData(UIType::Reinforcements, ETroopType::eREINFORCE, destination, x, y, size, true) {}
};

/// To lead a rally against something.
struct FleetCreateRallyInitData : FleetBattleInitData {
    FleetCreateRallyInitData(std::uint64_t destination, int x, int y, int size, int seconds, int maxRallySize)
        : FleetBattleInitData(UIType::CreateRally, ETroopType::eRALLY_ATTACK_PLAYER, destination, x, y, size, true),
          RallySeconds(seconds),
          MaxRallySize(maxRallySize) {}

    int RallySeconds;  ///< for which it gathers
    int MaxRallySize;  ///< ships of the other members
};

/// To join a rally in its leader's port.
struct FleetJoinRallyInitData : FleetBattleInitData {
    FleetJoinRallyInitData(int rallyID, int x, int y, int maxRallySize, int joinRallySize);

    int RallyID;
    int MaxRallySize;
    int MaxJoinRallySize;  ///< ships for which it still has room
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
