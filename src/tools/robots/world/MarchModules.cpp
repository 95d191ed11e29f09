/*
 * Picks a target near the robot's capital and sends a fleet there: against players, against aliens
 * or to gather. An attempt passes a chain of checks, among them a free march, ships and a view of
 * the map on the capital, and gives up at the first that fails. Some of these ask the game for
 * what is lacking, so that a later attempt gets further. Then a search collects tiles, one is
 * picked, and the fleet leaves through MarchSteps or, for rallies, through the rally and fleet
 * systems. The time gate stands behind the checks, so a robot that they turn back does not reach
 * it.
 */
#include "tools/robots/world/MarchModules.h"

#include "alliance/system/GuildSystem.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/AliensSettings.h"
#include "tools/robots/world/MarchSteps.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/rallies/RallySystem.h"
#include "world/sync/WorldMapSystem.h"

using namespace MarchSteps;

namespace {

constexpr float MarchGateSeconds = 3;
constexpr int ShieldBreaker = 27413, RallySeconds = 300;

// Adds up the ships of those who joined so far. An entry without a troop or a member counts as
// nothing: fleets of 100 and 50 and one such entry give 150.
std::int64_t ShipsIn(const Wire::RallyInfo& rally) {
    std::int64_t count = 0;
    for (const auto& joined : rally.oursideTroop)
        if (joined->troop && joined->troop->member)
            for (const auto& ships : joined->troop->member->fleet) count += ships->nCount;
    return count;
}

}  // namespace

// Other players.

bool WorldMapAttackModule::Act(const RobotModuleConfig& config) {
    // Both wishes are taken and reset before the first check, so an attempt that fails uses them
    // up. Read further down, they would stay set after an early return and turn some later attack
    // into a rally.
    const bool asRally = std::exchange(CreateRally, false);
    const int rallyId = std::exchange(JoinRallyID, 0);
    if (!HasFreeMarch(*_manager) || !HasShipsOrAsks(*_manager)) return false;
    // No attack leaves under the shield buff. This attempt only asks for the item; a later one
    // goes on if the buff is gone by then.
    if (Get<CapitalBuffSystem>().HasCapitalBuffType(CapitalBuffType::Shield)) {
        Get<ItemSystem>().AskBuyAndUseItemByItemID(ShieldBreaker, 1, nullptr);
        return false;
    }
    if (!Find<WorldMapSystem>()) return false;
    if (!IsViewAtHomeOrAsks(*_manager)) return true;
    if (!_timer.Pass(config.passedTime, MarchGateSeconds)) return false;
    // Either kind of rally needs an alliance, a plain attack does not.
    if ((rallyId != 0 || asRally) && !Get<GuildSystem>().IsJoinGuild()) return false;
    // Joining needs no search, since the rally names its target. It wins when CreateRally was set
    // as well.
    if (rallyId != 0) return HandleJoinRally(rallyId);
    const std::vector<const TileInfo*> targets = FindAttackTarget();
    if (!targets.empty()) SendToTarget(*PickFrom(targets), asRally);
    return !targets.empty();
}

std::vector<const TileInfo*> WorldMapAttackModule::FindAttackTarget() const {
    const auto mayAttack = [&guild = Get<GuildSystem>()](int guildId) {
        return CheckTargetFriendlyAndAlert(guild, guildId);
    };
    const std::uint64_t self = Get<PlayerSystem>().PlayerId().Value();
    std::vector<const TileInfo*> targets;
    ForEachTileNearHome(*_manager, [&](const TileInfo& tile) {
        if (tile.HasCapital()) {
            const CapitalTileInfo capital = tile.CapitalTileInfo();
            // The return ends the visit to this tile alone, not the search.
            if (capital.PlayerId == self || capital.State == EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD) return;
            if (mayAttack(capital.GuildId)) targets.push_back(&tile);
        }
        if (tile.HasResourceTile()) {
            const ResourceTileInfo field = tile.ResourceTileInfo();
            // Only a field that somebody mines is a target here.
            if (field.Miner() && mayAttack(field.GuildId)) targets.push_back(&tile);
        }
        if (tile.HasGuildBuilding()) {
            const int owner = tile.GuildBuildingTileInfo().GuildId;
            // mayAttack lets alliance 0 pass, which suits a capital without an alliance. A
            // building without an owner would pass too, so it is ruled out first.
            if (owner != 0 && mayAttack(owner)) targets.push_back(&tile);
        }
    });
    return targets;
}

void WorldMapAttackModule::SendToTarget(const TileInfo& target, bool asRally) {
    const std::optional<Fleet> fleet = CreateFleet(*_manager);
    // CreateFleet has asked for ships by then, so there is nothing more to do.
    if (!fleet) return;
    _moduleName = asRally ? "Rally" : "Attack";
    // A building goes before a resource, as in AttackTypeFor, so that name and troop type agree. A
    // rally against a building is called "RallyBuilding", an attack on a capital "AttackOther".
    _moduleName += target.HasGuildBuilding() ? "Building" : target.HasResourceTile() ? "Res" : "Other";
    if (!asRally) return SendFleet(*_manager, target, AttackTypeFor(target), *fleet);
    const auto place = std::make_shared<Wire::AreaObjectInfo>();
    place->id = target.AreaObjId;
    place->x = target.X();
    place->y = target.Y();
    Get<RallySystem>().RequestCreateRally(RallySeconds, fleet->ToTroopMemberInfo(), place);
}

bool WorldMapAttackModule::HandleJoinRally(int rallyId) {
    const auto rally = Get<RallySystem>().RallySet().GetRallyData(rallyId);
    // Covers each pointer that is read below, and an id for which no rally is found.
    if (!rally || !rally->ourside || !rally->enemyside || !rally->enemyside->position) return false;
    // What is left for this robot's ships: with a maximum of 1000 and 940 joined, the fleet may
    // have 60. At 0 or below the robot stays at home.
    const std::int64_t room = rally->maxArmySize - ShipsIn(*rally);
    if (rally->ourside->id == Get<PlayerSystem>().PlayerId().Value() || room <= 0) return false;
    auto& fleets = Get<FleetSystem>();
    Fleet fleet;
    fleets.GenerateFleet(fleet, 0, FleetSystem::SortSetting::PowerHigh, int(room));
    const auto& enemy = *rally->enemyside;
    // The troop heads for the enemy's place. The rally's id takes the last argument, where
    // SendFleet puts its parameter.
    fleets.CreateTroop(enemy.areaObjectId, enemy.position->x, enemy.position->y, ETroopType::eRALLY, &fleet, rallyId);
    return Did("JoinRally");
}

// Aliens.

bool WorldMapAttackAliens::Act(const RobotModuleConfig& config) {
    if (!HasFreeMarch(*_manager)) return false;
    if (!HasShipsOrAsks(*_manager)) return Did("pm addship");
    if (!Find<WorldMapSystem>()) return false;
    if (!IsViewAtHomeOrAsks(*_manager)) return Did("RequestWorldMapData");
    const std::vector<const TileInfo*> aliens = FindAttackTarget();
    if (aliens.empty()) return false;
    const TileInfo& target = *PickFrom(aliens);

    const auto& player = Get<PlayerSystem>();
    // The bonus is a share on top of 1, and halves go to the even number: -0.5 on 5 energy gives
    // 2.5 and so 2, -0.25 on 10 gives 7.5 and so 8. Setting needs no check, because
    // FindAttackTarget lists only aliens that have one.
    const int needEnergy = Core::RoundHalfToEven((player.GetAbilityValue(CRUISECOSTBONUS, 0) + 1) *
                                                 float(target.AlienTileInfo().Setting->RequiredEnergy));
    if (player.Energy().Value() < needEnergy) {
        // The request names the player's maximum, however little is lacking.
        Command(Core::Format("pm addattr energy {0}", player.MaxEnergy().Value()));
        return Did("pm addattr energy");
    }
    if (!_timer.Pass(config.passedTime, MarchGateSeconds)) return false;
    if (const auto fleet = CreateFleet(*_manager))
        SendFleet(*_manager, target, ETroopType::eATTACK_ALIEN, *fleet, needEnergy);
    return Did("AttackAliens");
}

std::vector<const TileInfo*> WorldMapAttackAliens::FindAttackTarget() const {
    const int highestLevel = Get<PlayerSystem>().GetAbilityIntValue(TECH_LIMIT_TYPE, 0);
    std::vector<const TileInfo*> aliens;
    ForEachTileNearHome(*_manager, [&](const TileInfo& tile) {
        // An alien without a setting ends as null, just as a tile without an alien does, and both
        // are passed over. Act relies on that.
        const TableManager::AliensSetting* const alien = tile.HasAlien() ? tile.AlienTileInfo().Setting : nullptr;
        if (alien && alien->Level <= highestLevel) aliens.push_back(&tile);
    });
    return aliens;
}

// Resources.

bool WorldMapGatherResModule::Act(const RobotModuleConfig& config) {
    if (!HasFreeMarch(*_manager)) return false;
    if (!HasShipsOrAsks(*_manager)) return true;
    if (!Find<WorldMapSystem>()) return false;
    if (!IsViewAtHomeOrAsks(*_manager)) return true;
    if (!_timer.Pass(config.passedTime, MarchGateSeconds)) return false;
    const std::vector<const TileInfo*> fields = FindResourceTarget();
    if (fields.empty()) return false;
    const TileInfo& target = *PickFrom(fields);
    // The cargo is what the field still holds, so the ships are chosen to suit it and not by
    // strength.
    if (const auto fleet = CreateFleet(*_manager, target.ResourceTileInfo().CurrentRestAmount()))
        SendFleet(*_manager, target, ETroopType::eGATHER_RESOURCE, *fleet);
    return true;
}

std::vector<const TileInfo*> WorldMapGatherResModule::FindResourceTarget() const {
    std::vector<std::uint64_t> destinations;
    // Notes where the robot's troops are heading, so that no second fleet goes to the same field.
    // A troop without an end rules out no field and is only logged.
    for (const auto& troop : HandleTroops(*_manager)) {
        if (troop->EndPos)
            destinations.push_back(troop->EndPos->AreaObjID);
        else
            CommonUtility::Debug::LogWarningFormat("Troop no endPosition {0}", troop->TroopID);
    }
    const DetailGuildInfo* const guild = Get<GuildSystem>().GuildInfo();
    std::vector<const TileInfo*> fields;
    ForEachTileNearHome(*_manager, [&](const TileInfo& tile) {
        if (!tile.HasResourceTile() || std::ranges::count(destinations, tile.AreaObjId) > 0) return;
        const ResourceTileInfo field = tile.ResourceTileInfo();
        // A field with IsSupper set must belong to the robot's alliance: for alliance 7 one of 7
        // is taken, one of 0 or 9 is not. Without an alliance `guild` is null and all such fields
        // drop out.
        if (!field.IsSupper || (guild && field.GuildId == guild->GuildId)) fields.push_back(&tile);
    });
    return fields;
}
