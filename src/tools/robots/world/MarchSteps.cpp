/*
 * Answers what a robot must know before a march, and sends the march off. Nothing is kept here:
 * each call reads the state anew from the systems of the robot it is given. Where ships or map
 * data are lacking, the request goes out and the call still reports failure, so the caller has to
 * try again later.
 */
#include "tools/robots/world/MarchSteps.h"

#include "alliance/system/GuildSystem.h"
#include "app/commands/PmSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "ships/ShipSystem.h"
#include "tools/robots/core/RobotModule.h"
#include "world/fleets/FleetSystem.h"
#include "world/sync/WorldMapSystem.h"

namespace MarchSteps {

namespace {

constexpr int Reach = 100;

void AskForShips(const Manager& robot) {
    SubsystemOf<PmSystem>(robot).ProcessCommand("pm addship 201 100");
}

}  // namespace

WorldMapPosition HomeOf(const Manager& robot) {
    return SubsystemOf<PlayerSystem>(robot).PlayerPosition().Value();
}

std::vector<std::shared_ptr<Troop>> HandleTroops(const Manager& robot) {
    std::vector<ScheduleSystem::Schedule> marches;
    SubsystemOf<ScheduleSystem>(robot).GetTroopScheduleList(marches);
    const auto& known = SubsystemOf<FleetSystem>(robot).TroopGroupInst().TroopDict;
    std::vector<std::shared_ptr<Troop>> troops;
    for (const ScheduleSystem::Schedule& march : marches) {
        // The first entry of the state is the key of the troop. An empty state is looked up as 0,
        // since front() must not be called on an empty list.
        const auto troop = known.find(march->State.empty() ? 0 : march->State.front());
        if (march->IsWorldTroop() && troop != known.end()) troops.push_back(troop->second);
    }
    return troops;
}

bool HasFreeMarch(const Manager& robot) {
    // The capital is checked first. With a queue of 3, two troops out leave a march free, three do
    // not.
    return HomeOf(robot).k != 0 &&
           std::ssize(HandleTroops(robot)) < SubsystemOf<PlayerSystem>(robot).TravelQueueCount().Value();
}

bool HasShipsOrAsks(const Manager& robot) {
    if (SubsystemOf<ShipSystem>(robot).ShipSet().GetAllTypeShipCount() > 0) return true;
    AskForShips(robot);
    return false;
}

bool IsViewAtHomeOrAsks(const Manager& robot) {
    auto& map = SubsystemOf<WorldMapSystem>(robot);
    const WorldMapPosition home = HomeOf(robot);
    // The kingdom and the position must both match, because the searches read only the map that is
    // loaded.
    if (map.CurrentKingdom() == home.k && map.LastPosition() == home) return true;
    map.RequestWorldMapData(home);
    return false;
}

void ForEachTileNearHome(const Manager& robot, const std::function<void(const TileInfo&)>& visit) {
    const WorldMapPosition home = HomeOf(robot);
    const MapInfo& map = SubsystemOf<WorldMapSystem>(robot).WorldMapInfo();
    // The range starts at the near corner: a home at x 500 gives 400 as the start and 200 as the
    // extent.
    for (const auto& [x, y, tile] : map.GetRangeAccessor(home.x - Reach, home.y - Reach, 2 * Reach, 2 * Reach))
        if (tile && !tile->IsEmpty() && tile->IndexInTotalSizeArray() >= 0) visit(*tile);
}

bool CheckTargetFriendlyAndAlert(const GuildSystem& guild, int guildId) {
    // True means that an attack is allowed, in spite of the name. A robot without an alliance is
    // settled here, before GuildInfo is read below.
    if (guildId == 0 || !guild.IsJoinGuild()) return true;
    if (guildId == guild.GuildInfo()->GuildId) return false;
    const auto relation = guild.GuildInfo()->GetRelation(guildId);
    return !relation || relation->relationType != EGuildRelation::eFriendly;
}

std::optional<Fleet> CreateFleet(const Manager& robot, std::optional<int> cargo) {
    using enum FleetSystem::SortSetting;
    Fleet fleet;
    // A cargo of 0 still counts as one and sorts by CapacityLow; only a missing cargo sorts by
    // PowerHigh.
    if (SubsystemOf<FleetSystem>(robot).GenerateFleet(fleet, cargo.value_or(0), cargo ? CapacityLow : PowerHigh,
                                                      FleetSystem::NoShipLimit))
        return fleet;
    AskForShips(robot);
    return std::nullopt;
}

void SendFleet(const Manager& robot, const TileInfo& target, ETroopType type, const Fleet& fleet, int parameter) {
    // The meaning of the parameter depends on the type; for an attack on aliens it is the energy.
    SubsystemOf<FleetSystem>(robot).CreateTroop(target.AreaObjId, target.X(), target.Y(), type, &fleet, parameter);
}

ETroopType AttackTypeFor(const TileInfo& target) {
    return target.HasGuildBuilding() ? ETroopType::eATTACK_GUILD_BUILDING : ETroopType::eATTACK_PLAYER;
}

}  // namespace MarchSteps
