// Reinforcing and gathering.

#include "tools/standin/rules/world/Stations.h"

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Session.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"

namespace Standin {

namespace {

using Reinforcements = Wire::MSG_GS2CL_LOAD_REINFORCEMENTS_RESPONSE;

// Garrisons.

/// In ships. The troop that reaches it is still let in whole.
int GarrisonLimit(const Target& target) {
    if (target.capital) return TableManager::ParameterSettings::SingleSetting().MaxProtectArmySize_1;
    const auto* const row =
        target.building ? TableManager::WorldBuildingSettings::Get(target.building->buildingId) : nullptr;
    return row ? row->ArmySize : 0;
}

void ShowGarrison(const Target& target) {
    const int ships = Core::Saturate(CountShips(StationedAt(*target.server, target.id)));
    (target.capital ? target.capital->garrisonArmySize : target.building->reinforceSize) = ships;
    Kingdom::Of(*target.server).Announce(target.id);
    if (target.capital) NotifyMemberChanged(*target.Holder());
}

/// To the owner of a capital.
template <class Notice>
void NotifyHost(const Target& target, const PlayerTroop& guest) {
    if (!target.capital) return;
    Notice notice;
    if constexpr (requires { notice.reinforcement; }) {
        notice.reinforcement = ReinforcementOf(guest);
    } else {
        notice.playerName = ProfileOf(*guest.owner).Name;
        notice.playerId = guest.owner->Id();
    }
    target.Holder()->NotifyOnceLoaded<Reinforcements>(notice);
}

std::vector<PlayerTroop> GuestsOf(Player& player) {
    const auto capital = Target::CapitalOf(player);
    return capital ? StationedAt(player.GetServer(), capital->id) : std::vector<PlayerTroop>();
}

EErrorCode LoadReinforcements(Player& player, const Wire::MSG_CL2GS_LOAD_REINFORCEMENTS_REQUEST&,
                              Reinforcements& response) {
    for (const PlayerTroop& guest : GuestsOf(player)) response.reinforcements.push_back(ReinforcementOf(guest));
    return EErrorCode::eEC_Success;
}

EErrorCode Repatriate(Player& player, const Wire::MSG_CL2GS_REPATRIATE_REINFORCEMENTS_REQUEST& request,
                      Wire::MSG_GS2CL_REPATRIATE_REINFORCEMENTS_RESPONSE& response) {
    response.playerName = request.playerName;
    for (const PlayerTroop& guest : GuestsOf(player)) {
        if (ProfileOf(*guest.owner).Name != request.playerName) continue;
        if (guest->status == ETroopStatus::eBATTLE) return EErrorCode::eEC_Reinforcement_NotInAcceptState;
        TurnHome(guest);
        return EErrorCode::eEC_Success;
    }
    return EErrorCode::eEC_Reinforcement_NotFound;
}

EErrorCode RepatriateAll(Player& player, const Wire::MSG_CL2GS_REPATRIATE_ALL_REINFORCEMENTS_REQUEST&,
                         Wire::MSG_GS2CL_REPATRIATE_ALL_REINFORCEMENTS_RESPONSE&) {
    const auto capital = Target::CapitalOf(player);
    if (capital) SendAllHome(player.GetServer(), capital->id);
    return capital ? EErrorCode::eEC_Success : EErrorCode::eEC_Troop_NoCapital;
}

void DescribeGarrison(Player& player, Wire::GuildMemberData& member) {
    const auto capital = Target::CapitalOf(player);
    member.garrisonArmySize = capital ? capital->capital->garrisonArmySize.Value() : 0;
    member.maxGarrisonArmySize = TableManager::ParameterSettings::SingleSetting().MaxProtectArmySize_1;
}

void OpenHarbour(Player& player) {
    const auto home = Target::CapitalOf(player);
    if (!home || home->capital->maxGarrisonArmySize == GarrisonLimit(*home)) return;
    home->capital->maxGarrisonArmySize = GarrisonLimit(*home);
    Kingdom::Of(player).Announce(home->id);
}

/// Whose port has moved.
void TakeGuestsAlong(Player& player) {
    for (const PlayerTroop& guest : GuestsOf(player)) {
        guest->destination = Target::CapitalOf(player)->Point();
        ShowTroop(guest);
    }
}

/// For one who has left his alliance.
void EndReinforcing(Player& player, Alliance&) {
    if (const auto capital = Target::CapitalOf(player)) SendAllHome(player.GetServer(), capital->id);
    for (const PlayerTroop& troop : TroopsOf(player))
        if (troop->type == ETroopType::eREINFORCE && troop->status == ETroopStatus::eARRIVED) TurnHome(troop);
}

// Fields. A gatherer's leg lasts until it has the load that its one cargo names.

/// Null when the tables lack its kind.
const TableManager::ResourceFieldSetting* RowOf(const MapField& field) {
    if (field.isSuper == 1) return TableManager::SuperResourceTileSettings::Get(field.tileId);
    return TableManager::ResourceTileSettings::Get(field.tileId);
}

std::int64_t UnclaimedAmount(const MapField& field) {
    std::int64_t amount = field.amount;
    for (const auto& miner : field.miners) amount -= miner->max_amount;
    return amount;
}

/// In a second. Whole, as the client counts it.
int GatheringSpeed(std::int64_t load, std::int64_t seconds) {
    return int((load + seconds - 1) / seconds);
}

void ShowMiners(const Target& target) {
    MapField& field = *target.field;
    const std::vector<PlayerTroop> miners = StationedAt(*target.server, target.id);
    field.miners.clear();
    for (const PlayerTroop& troop : miners) {
        const Job& leg = *troop.Leg();
        Wire::MinerInfo& miner = AddTo(field.miners);
        miner.name = ProfileOf(*troop.owner).Name;
        miner.startTimeOffset = leg.startTimeOffset;
        miner.maxDuration = leg.duration;
        miner.max_amount = troop->cargos.front()->amount;
        miner.speed = GatheringSpeed(miner.max_amount, leg.duration);
        miner.capacity = Core::Saturate(CapacityOf(troop));
        miner.troopSize = Core::Saturate(CountOf(troop.ShipsAboard()));
    }
    field.guildPackId = target.AllianceId();
    field.guildName = ShortNameOfAlliance(*target.server, field.guildPackId);
    // Rich fields never run dry.
    const auto* const row = RowOf(field);
    if (miners.empty() && field.isSuper == 1 && field.amount < 1 && row) field.amount = row->ResourceAmount;
    Kingdom::Of(*target.server).Announce(target.id);
}

/// The fields where he gathers bear his name and his alliance.
void RenameFields(Player& player) {
    for (const PlayerTroop& troop : TroopsOf(player)) {
        const auto target = troop.IsStationed() ? troop.Destination() : std::nullopt;
        if (!target || !target->field) continue;
        const auto isHis = [&](const auto& miner) { return miner->name == ProfileOf(player).Name; };
        if (std::ranges::none_of(target->field->miners, isHis) || target->field->guildPackId != target->AllianceId())
            ShowMiners(*target);
    }
}

void StartGathering(const Target& target, const PlayerTroop& troop) {
    constexpr int Hour = 3600;
    const auto& row = *RowOf(*target.field);
    const std::int64_t load = std::min(CapacityOf(troop), UnclaimedAmount(*target.field));
    troop->cargos = ListOf({{row.Type, load}});
    const auto leg = StartLeg(troop, load * Hour / std::max(row.GatherSpeed, 1));
    const int speed = GatheringSpeed(load, leg->duration);
    leg->duration = int((load + speed - 1) / speed);
    NotifyLeg(troop);
    ShowMiners(target);
}

void StopGathering(const Target& target, const PlayerTroop& troop) {
    const Job& leg = *troop.Leg();
    Wire::ItemInfo& cargo = *troop->cargos.front();
    const std::int64_t seconds = troop.owner->Now() - leg.startTimeOffset;
    const auto gathered = int(std::min(
        {seconds * GatheringSpeed(cargo.amount, leg.duration), std::int64_t(cargo.amount), CapacityOf(troop)}));
    Alliance* const alliance = AllianceOf(*troop.owner);
    const bool isTaxed = alliance && Kingdom::Of(*target.server).IsInTerritory(target.place, alliance->Id());
    const int tax = isTaxed ? Core::RoundDown(gathered * Attributes(*troop.owner)[AttributeType::GuildAreaTaxRate]) : 0;
    target.field->amount -= gathered;
    cargo.amount = gathered - tax;
    ShowMiners(target);
    if (gathered < 1) return troop->cargos.clear();

    if (tax > 0) TaxForAlliance(*alliance, *troop.owner, cargo.id, tax);
    ReportDeed(*troop.owner, Deed::Gather, cargo.id, gathered);
    Wire::ResourceGatheringReport report;
    report.tileId = target.field->tileId;
    report.isSuper = target.field->isSuper == 1;
    report.kingdomId = Kingdom::Id;
    report.positionX = target.place.x;
    report.positionY = target.place.y;
    report.itemId = cargo.id;
    report.itemAmount = cargo.amount;
    report.taxedItemAmount = tax;
    SendReport(*troop.owner, report);
}

}  // namespace

bool HasRoomFor(const Target& target, const PlayerTroop& troop) {
    const std::vector<PlayerTroop> there = StationedAt(*target.server, target.id);
    if (troop->member->fleet.empty() || std::ranges::count(there, troop.owner, &PlayerTroop::owner) > 0) return false;
    if (!target.field) return target.IsOnSideOf(*troop.owner) && CountShips(there) < GarrisonLimit(target);
    const int places = target.field->isSuper == 1
                           ? TableManager::ParameterSettings::SingleSetting().MaxGatheringSuperResourceArmyCount
                           : 1;
    return (there.empty() || target.IsOnSideOf(*troop.owner)) && std::ssize(there) < places &&
           UnclaimedAmount(*target.field) > 0 && CapacityOf(troop) > 0 && RowOf(*target.field);
}

void TakeStation(const Target& target, const PlayerTroop& troop) {
    if (target.field) return StartGathering(target, troop);
    NotifyHost<Wire::MSG_GS2CL_ADD_REINFORCEMENT_NOTIFY>(target, troop);
    ShowGarrison(target);
}

void LeaveStation(std::uint64_t objectId, const PlayerTroop& troop) {
    const auto target = Target::Find(troop.GetServer(), objectId);
    if (!target) return troop->cargos.clear();
    if (target->field) return StopGathering(*target, troop);
    NotifyHost<Wire::MSG_GS2CL_REMOVE_REINFORCEMENT_NOTIFY>(*target, troop);
    ShowGarrison(*target);
}

void ShowStationed(const Target& target, const PlayerTroop& troop) {
    if (target.field) return ShowMiners(target);
    NotifyHost<Wire::MSG_GS2CL_UPDATE_REINFORCEMENT_NOTIFY>(target, troop);
    ShowGarrison(target);
}

SERVER_RULES(Reinforcement) {
    rules.On(&LoadReinforcements);
    rules.On(&Repatriate);
    rules.On(&RepatriateAll);
    rules.afterChange.push_back(&OpenHarbour);
    rules.afterChange.push_back(&RenameFields);
    rules.alliances.describeMember.push_back(&DescribeGarrison);
    rules.alliances.left.push_back(&EndReinforcing);
    // Also of one who is away.
    const auto rename = [](Player& player, Alliance&) { RenameFields(player); };
    rules.alliances.joined.push_back(rename);
    rules.alliances.left.push_back(rename);
    rules.relocation.done.push_back(&TakeGuestsAlong);
}

}  // namespace Standin
