#pragma once

// The players' troops on the map. A troop sails one leg at a time, from its start point to its destination, and each
// leg is a job of its owner's. Whatever changes one here saves its owner and tells all whom it concerns.

#include <functional>
#include <optional>

#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tools/standin/rules/world/Target.h"

namespace Standin {

/// A troop with its owner. `rallyId` names the campaign that it belongs to, if any; `cargos` are what it brings home,
/// or what it means to gather; `cost` is the energy that it has not spent yet.
struct PlayerTroop {
    Player* owner = nullptr;
    std::shared_ptr<Wire::TroopInfo> info;

    Wire::TroopInfo* operator->() const { return info.get(); }
    friend bool operator==(const PlayerTroop&, const PlayerTroop&) = default;

    Server& GetServer() const;
    Ships ShipsAboard() const { return SumUp(info->member->fleet); }
    /// Null while it waits for nothing.
    std::shared_ptr<Job> Leg() const;
    /// None when that has left the map.
    std::optional<Target> Destination() const;
    /// It gathers or reinforces there, in peace or in battle.
    bool IsStationed() const;
};

std::vector<PlayerTroop> TroopsOf(Player& player);
std::optional<PlayerTroop> FindTroop(Player& player, int troopId);
/// By their owners' ids.
std::vector<PlayerTroop> TroopsWhere(Server& server, const std::function<bool(const PlayerTroop&)>& isWanted);
std::vector<PlayerTroop> StationedAt(Server& server, std::uint64_t objectId);
std::int64_t CountShips(const std::vector<PlayerTroop>& troops);
/// All that sail as one with it, the leader first.
std::vector<PlayerTroop> PartyOf(const PlayerTroop& troop);

/// How much the troop carries.
std::int64_t CapacityOf(const PlayerTroop& troop);
/// For battles and reports. The ships stand in one stack of each kind.
std::shared_ptr<Wire::Army> ArmyOf(Player& player, const Ships& ships, const std::vector<std::int32_t>& captainIds);
std::shared_ptr<Wire::Army> ArmyOf(const PlayerTroop& troop);
std::shared_ptr<Wire::ReinforcementPacket> ReinforcementOf(const PlayerTroop& troop);

// Setting out.
/// Success, or why the player can send no further troop.
EErrorCode CheckMarchQueue(Player& player);
/// Whether he has these ships and captains at home, and may put them together.
EErrorCode CheckMembers(Player& player, const std::shared_ptr<Wire::TroopMemberInfo>& member);
/// Takes ships and captains from his port, where the troop then stands. The client hears of it after the answer.
PlayerTroop RaiseTroop(Player& player, ETroopType type, const Wire::TroopMemberInfo& member, int campaignId);
/// The party leaves for the target at the speed of its slowest. Nobody is told: that is for ShowTroop.
void SetCourse(const std::vector<PlayerTroop>& party, const Target& target);
/// Tells its owner, and whoever sees or awaits it, how it stands.
void ShowTroop(const PlayerTroop& troop);

// Legs.
/// Ends the one before. The owner is not told of the new one.
std::shared_ptr<Job> StartLeg(const PlayerTroop& troop, std::int64_t seconds);
void NotifyLeg(const PlayerTroop& troop);
void EndLeg(const PlayerTroop& troop);

void SetStatus(const PlayerTroop& troop, ETroopStatus status);
/// It stays at its destination as a reinforcement or, on a field, to gather. One for which there is no room turns home.
void Station(const PlayerTroop& troop);
/// From wherever it is, with what it has gathered. One that waits in its own port is home at once.
void TurnHome(const PlayerTroop& troop);
/// All that are stationed at the object. Those in a battle follow when it is over, unless they still belong there.
void SendAllHome(Server& server, std::uint64_t objectId);
/// The troop ends, and all that it has goes back to the port.
void ComeHome(const PlayerTroop& troop);

}  // namespace Standin
