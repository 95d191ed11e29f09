#include "tools/standin/rules/world/Troops.h"

#include <cmath>

#include "captains/Captain.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "ships/ShipAbilities.h"
#include "ships/ShipAbilityFormula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Alerts.h"
#include "tools/standin/rules/world/Campaigns.h"
#include "tools/standin/rules/world/Stations.h"
#include "world/fleets/TravelFormula.h"

namespace Standin {

namespace {

using TroopList = Wire::MSG_GS2CL_LOAD_TROOPS_RESPONSE;
using TableManager::ShipSettings;

constexpr std::size_t FleetSlots = 5;

float BonusOf(Player& player, int abilityType) {
    return float(Attributes(player)[AttributeType::Of(abilityType, 0)]);
}

template <class Notice>
void NotifyTroop(const PlayerTroop& troop) {
    Notice notice;
    notice.troop = troop.info;
    troop.owner->NotifyOnceLoaded<TroopList>(notice);
}

bool SailsWithRally(const PlayerTroop& troop) {
    return troop->type == ETroopType::eRALLY_ATTACK_PLAYER && troop->rallyId != 0;
}

bool WaitsInRally(const PlayerTroop& troop) {
    return troop->type == ETroopType::eRALLY && troop->status == ETroopStatus::eARRIVED;
}

/// At 1000 a tile takes a second.
float SpeedOf(Player& player, ETroopType type, const Ships& ships) {
    using namespace EAbilityType;
    float slowest = INFINITY;
    for (const auto& [shipId, count] : ships)
        slowest = std::min(slowest, ShipAbilityFormula::GetBattleSpeed(ShipSettings::Get(shipId)->Speed, 0, 0));
    switch (type) {
        case ETroopType::eSCOUT:
            return TableManager::ParameterSettings::SingleSetting().DetectTravelSpeed;
        case ETroopType::eTRANSPORT_RESOURCE:
            return TravelFormula::TransportSpeed(BonusOf(player, eSupplyTravelSpeedBonus));
        case ETroopType::eATTACK_ALIEN:
            return TravelFormula::FormulaCruiseTravelSpeed(slowest, BonusOf(player, eCruiseTravelSpeedBonus));
        case ETroopType::eGATHER_RESOURCE:
            return TravelFormula::FormulaTravelSpeed(slowest, BonusOf(player, eEngineerTravelSpeedBonus));
        default:
            return TravelFormula::FormulaTravelSpeed(slowest, BonusOf(player, eTravelSpeedBonus));
    }
}

int SecondsAtSea(const Wire::AreaObjectInfo& from, const Wire::AreaObjectInfo& to, float speed) {
    const float tiles =
        std::hypot(float(to.x - from.x) + to.xOffset - from.xOffset, float(to.y - from.y) + to.yOffset - from.yOffset);
    return Core::RoundDown(tiles * 1000 / speed);
}

/// It bears the id of the destination, also out at sea.
std::shared_ptr<Wire::AreaObjectInfo> PresentPoint(const PlayerTroop& troop) {
    auto point = std::make_shared<Wire::AreaObjectInfo>(*troop->destination);
    const auto leg = troop.Leg();
    if (!leg || troop->status != ETroopStatus::eAPPROACHING) return point;
    const double ahead = std::clamp(double(SecondsLeft(*troop.owner, *leg)) / leg->duration, 0.0, 1.0);
    point->x = int(std::lround(std::lerp(point->x.Value(), troop->startPoint->x.Value(), ahead)));
    point->y = int(std::lround(std::lerp(point->y.Value(), troop->startPoint->y.Value(), ahead)));
    return point;
}

/// Null when the map does not show it, or only as part of a rally.
MapMarch* MarchOf(const PlayerTroop& troop) {
    for (const auto& march : Kingdom::Of(troop.GetServer()).All().troops)
        if (march->id == troop.owner->Id() && march->subTroops.front()->troopId == troop->id) return march.get();
    return nullptr;
}

void RemoveMarch(const PlayerTroop& troop) {
    if (const MapMarch* const march = MarchOf(troop)) Kingdom::Of(troop.GetServer()).Remove(march->areaObjId);
}

void ShowMarch(const PlayerTroop& troop) {
    const std::vector<PlayerTroop> party = PartyOf(troop);
    if (WaitsInRally(troop) || party.front() != troop) return RemoveMarch(troop);
    MapMarch fresh;
    MapMarch* const shown = MarchOf(troop);
    MapMarch& march = shown ? *shown : fresh;
    march.id = troop.owner->Id();
    march.type = troop->type;
    march.status = troop->status;
    march.speed = troop->speed;
    march.startPoint = troop->startPoint;
    march.destination = troop->destination;
    if (const Alliance* const alliance = AllianceOf(*troop.owner)) {
        march.guildPackId = alliance->Id();
        march.guildName = alliance->ShortName();
    }
    const bool isUnderWay = troop->status == ETroopStatus::eAPPROACHING || troop->status == ETroopStatus::eRETURNING;
    if (const auto leg = troop.Leg(); leg && isUnderWay) {
        march.startTimeOffset = leg->startTimeOffset;
        march.duration = leg->duration;
        march.truncation = leg->truncation;
    }
    march.subTroops.clear();
    for (const PlayerTroop& member : party) {
        Wire::AreaTroopInfo& entry = AddTo(march.subTroops);
        entry.playerName = ProfileOf(*member.owner).Name;
        entry.troopId = member->id;
        entry.member = std::make_shared<Wire::TroopMemberInfo>();
        Rules::CopyInto(*entry.member, *member->member);
        for (const int captainId : member->member->captains)
            if (const Wire::CaptainInfo* const captain = FindCaptain(*member.owner, captainId)) {
                auto& leads = AddTo(entry.captainInfos);
                leads.id = captain->id;
                leads.level = captain->level;
                leads.quality = captain->quality;
            }
    }
    Kingdom& kingdom = Kingdom::Of(troop.GetServer());
    shown ? kingdom.Announce(march.areaObjId) : void(kingdom.Add(march));
}

/// After a troop has joined or left this campaign, which may be 0, or has changed on its way to this object.
void ShowAround(Server& server, std::uint64_t objectId, int campaignId) {
    ShowCampaigns(server, objectId, campaignId);
    WarnThoseAt(server, objectId);
}

}  // namespace

Server& PlayerTroop::GetServer() const {
    return owner->GetServer();
}

std::shared_ptr<Job> PlayerTroop::Leg() const {
    return FindJob(*owner, info->scheduleId);
}

std::optional<Target> PlayerTroop::Destination() const {
    return Target::Find(GetServer(), info->destination->id);
}

bool PlayerTroop::IsStationed() const {
    return (info->type == ETroopType::eGATHER_RESOURCE || info->type == ETroopType::eREINFORCE) && info->rallyId == 0 &&
           (info->status == ETroopStatus::eARRIVED || info->status == ETroopStatus::eBATTLE);
}

std::vector<PlayerTroop> TroopsOf(Player& player) {
    std::vector<PlayerTroop> troops;
    for (const auto& info : player.Kept<TroopList>().troops) troops.push_back({&player, info});
    return troops;
}

std::optional<PlayerTroop> FindTroop(Player& player, int troopId) {
    for (const auto& info : player.Kept<TroopList>().troops)
        if (info->id == troopId) return PlayerTroop{&player, info};
    return std::nullopt;
}

std::vector<PlayerTroop> TroopsWhere(Server& server, const std::function<bool(const PlayerTroop&)>& isWanted) {
    std::vector<PlayerTroop> troops;
    for (auto& [id, player] : server.Players())
        for (const auto& info : player.Kept<TroopList>().troops)
            if (PlayerTroop troop{&player, info}; isWanted(troop)) troops.push_back(std::move(troop));
    return troops;
}

std::vector<PlayerTroop> StationedAt(Server& server, std::uint64_t objectId) {
    return TroopsWhere(
        server, [=](const PlayerTroop& troop) { return troop->destination->id == objectId && troop.IsStationed(); });
}

std::int64_t CountShips(const std::vector<PlayerTroop>& troops) {
    std::int64_t count = 0;
    for (const PlayerTroop& troop : troops) count += CountOf(troop.ShipsAboard());
    return count;
}

std::vector<PlayerTroop> PartyOf(const PlayerTroop& troop) {
    const auto campaign = SailsWithRally(troop) ? FindCampaign(troop.GetServer(), troop->rallyId) : nullptr;
    return campaign ? TroopsIn(troop.GetServer(), *campaign) : std::vector{troop};
}

std::int64_t CapacityOf(const PlayerTroop& troop) {
    std::int64_t capacity = 0;
    for (const auto& [shipId, count] : troop.ShipsAboard())
        if (const auto* const ship = ShipSettings::Get(shipId)) capacity += ship->Capacity * count;
    return Core::RoundDown<std::int64_t>(double(capacity) *
                                         (1 + BonusOf(*troop.owner, EAbilityType::eArmyCapacityBonus)));
}

std::shared_ptr<Wire::Army> ArmyOf(Player& player, const Ships& ships, const std::vector<std::int32_t>& captainIds) {
    auto army = std::make_shared<Wire::Army>();
    army->u64PlayerId = player.Id();
    army->playerName = ProfileOf(player).Name;
    for (const int captainId : captainIds)
        if (const Wire::CaptainInfo* const captain = FindCaptain(player, captainId))
            army->captain.push_back(std::make_shared<Wire::CaptainInfo>(*captain));
    for (const auto& [shipId, count] : ships) AddOwnFleet(player, *army, shipId, int(count));
    return army;
}

std::shared_ptr<Wire::Army> ArmyOf(const PlayerTroop& troop) {
    return ArmyOf(*troop.owner, troop.ShipsAboard(), troop->member->captains);
}

std::shared_ptr<Wire::ReinforcementPacket> ReinforcementOf(const PlayerTroop& troop) {
    auto packet = std::make_shared<Wire::ReinforcementPacket>();
    packet->army = ArmyOf(troop);
    packet->playerName = packet->army->playerName;
    return packet;
}

EErrorCode CheckMarchQueue(Player& player) {
    if (!Target::CapitalOf(player)) return EErrorCode::eEC_Troop_NoCapital;
    return double(TroopsOf(player).size()) < Attributes(player)[AttributeType::MaxTravelQueueCountAdd]
               ? EErrorCode::eEC_Success
               : EErrorCode::eEC_Troop_Exceed_TravelQueueCount;
}

EErrorCode CheckMembers(Player& player, const std::shared_ptr<Wire::TroopMemberInfo>& member) {
    if (!member || member->fleet.empty()) return EErrorCode::eEC_Troop_NoFleet;
    if (member->fleet.size() > FleetSlots) return EErrorCode::eEC_Troop_TooManyFleets;
    if (member->captains.size() > FleetSlots) return EErrorCode::eEC_Troop_TooManyCaptains;
    if (CheckShips(player, EArmyState::eIdle, SumUp(member->fleet)) != EErrorCode::eEC_Success)
        return EErrorCode::eEC_Troop_FleetUnavailable;

    const Attributes attributes(player);
    double stackSize = attributes[AttributeType::MaxFleetSize];
    for (const int captainId : member->captains) {
        const Wire::CaptainInfo* const captain = FindCaptain(player, captainId);
        if (!captain || captain->occupied != ECaptainOccupation::None ||
            std::ranges::count(member->captains, captainId) > 1)
            return EErrorCode::eEC_Troop_CaptainUnavailable;
        stackSize += Captain::GetMaxFleetSize(captain->level, captain->rank);
    }
    // Upwards, since the client's sum of the bonuses may differ in its last bit.
    stackSize = std::ceil(stackSize * (1 + attributes[AttributeType::MaxFleetSizeBonus]));
    return std::ranges::any_of(member->fleet, [=](const auto& stack) { return stack->nCount > stackSize; })
               ? EErrorCode::eEC_Troop_ExceedMaxFleetSize
               : EErrorCode::eEC_Success;
}

PlayerTroop RaiseTroop(Player& player, ETroopType type, const Wire::TroopMemberInfo& member, int campaignId) {
    const PlayerTroop troop{&player, player.Kept<TroopList>().troops.emplace_back(std::make_shared<Wire::TroopInfo>())};
    troop->id = player.NewId();
    troop->type = type;
    troop->status = ETroopStatus::eARRIVED;
    troop->rallyId = campaignId;
    troop->member = std::make_shared<Wire::TroopMemberInfo>();
    Rules::CopyInto(*troop->member, member);
    troop->startPoint = troop->destination = Target::CapitalOf(player)->Point();
    troop->speed = SpeedOf(player, type, troop.ShipsAboard());

    if (!member.fleet.empty()) MoveShips(player, troop.ShipsAboard(), EArmyState::eIdle, EArmyState::eOutside);
    for (const int captainId : member.captains) OccupyCaptain(player, captainId, ECaptainOccupation::Troop);
    player.AfterAnswer([troop] {
        NotifyTroop<Wire::MSG_GS2CL_ADD_TROOP_NOTIFY>(troop);
        ShowMarch(troop);
        ShowAround(troop.GetServer(), troop->destination->id, troop->rallyId);
    });
    return troop;
}

void SetCourse(const std::vector<PlayerTroop>& party, const Target& target) {
    const float speed = std::ranges::min(party, {}, [](auto& troop) { return troop->speed.Value(); })->speed;
    const auto from = party.front()->destination, to = target.Point();
    for (const PlayerTroop& troop : party) {
        troop->status = ETroopStatus::eAPPROACHING;
        troop->startPoint = from;
        troop->destination = to;
        StartLeg(troop, SecondsAtSea(*from, *to, speed));
    }
}

void ShowTroop(const PlayerTroop& troop) {
    troop.GetServer().NoteChanged(*troop.owner);
    NotifyTroop<Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY>(troop);
    ShowMarch(troop);
    ShowAround(troop.GetServer(), troop->destination->id, troop->rallyId);
}

std::shared_ptr<Job> StartLeg(const PlayerTroop& troop, std::int64_t seconds) {
    EndLeg(troop);
    const auto job = StartJob(*troop.owner, WaitsInRally(troop) ? EScheduleType::eRally : EScheduleType::eTroop,
                              std::max<std::int64_t>(seconds, 1), {troop->id});
    if (troop->rallyId != 0 && (SailsWithRally(troop) || troop->type == ETroopType::eRALLY))
        job->state.push_back(troop->rallyId);
    troop->scheduleId = job->uId;
    troop.GetServer().NoteChanged(*troop.owner);
    return job;
}

void NotifyLeg(const PlayerTroop& troop) {
    const auto tell = [&](auto notice) {
        notice.schedule = troop.Leg();
        troop.owner->NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_SCHEDULES_RESPONSE>(notice);
    };
    troop.Leg()->type == EScheduleType::eRally ? tell(Wire::MSG_GS2CL_GUILD_RALLY_SCHEDULE_NOTIFY())
                                               : tell(Wire::MSG_GS2CL_ADD_TROOP_SCHEDULE_NOTIFY());
}

void EndLeg(const PlayerTroop& troop) {
    if (troop->scheduleId == 0) return;
    Wire::MSG_GS2CL_REMOVE_TROOP_SCHEDULE_NOTIFY notice;
    notice.scheduleUId = std::exchange(troop->scheduleId, 0);
    CancelJob(*troop.owner, notice.scheduleUId);
    troop.owner->NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_SCHEDULES_RESPONSE>(notice);
    troop.GetServer().NoteChanged(*troop.owner);
}

void SetStatus(const PlayerTroop& troop, ETroopStatus status) {
    troop->status = status;
    ShowTroop(troop);
}

void Station(const PlayerTroop& troop) {
    const auto target = troop.Destination();
    if (!target || !HasRoomFor(*target, troop)) return TurnHome(troop);
    const int campaignId = std::exchange(troop->rallyId, 0);
    troop->type = target->field ? ETroopType::eGATHER_RESOURCE : ETroopType::eREINFORCE;
    SetStatus(troop, ETroopStatus::eARRIVED);
    TakeStation(*target, troop);
    if (campaignId != 0) ShowCampaigns(troop.GetServer(), 0, campaignId);
}

void TurnHome(const PlayerTroop& troop) {
    Server& server = troop.GetServer();
    const std::uint64_t leftBehind = troop->destination->id;
    const auto home = Target::CapitalOf(*troop.owner)->Point();
    const bool wasStationed = troop.IsStationed(), isInPort = WaitsInRally(troop) && leftBehind == home->id;
    const int campaignId = std::exchange(troop->rallyId, 0);
    if (isInPort) {
        ComeHome(troop);
    } else {
        troop->startPoint = PresentPoint(troop);
        troop->destination = home;
        troop->status = ETroopStatus::eRETURNING;
        if (wasStationed) LeaveStation(leftBehind, troop);
        StartLeg(troop, SecondsAtSea(*troop->startPoint, *home, troop->speed));
        NotifyTroop<Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY>(troop);
        NotifyLeg(troop);
        ShowMarch(troop);
    }
    ShowAround(server, leftBehind, campaignId);
    if (wasStationed) Warn(*troop.owner);
}

void SendAllHome(Server& server, std::uint64_t objectId) {
    for (const PlayerTroop& troop : StationedAt(server, objectId))
        if (troop->status != ETroopStatus::eBATTLE) TurnHome(troop);
}

void ComeHome(const PlayerTroop& troop) {
    Player& owner = *troop.owner;
    EndLeg(troop);
    std::erase(owner.Kept<TroopList>().troops, troop.info);
    Wire::MSG_GS2CL_REMOVE_TROOP_NOTIFY notice;
    notice.troopId = troop->id;
    owner.NotifyOnceLoaded<TroopList>(notice);
    RemoveMarch(troop);

    if (!troop->member->fleet.empty()) MoveShips(owner, troop.ShipsAboard(), EArmyState::eOutside, EArmyState::eIdle);
    for (const int captainId : troop->member->captains) OccupyCaptain(owner, captainId, ECaptainOccupation::None);
    for (const auto& cargo : troop->cargos) Give(owner, {{cargo->id, cargo->amount}});
    if (troop->cost > 0) Change(owner, Currency::Energy, troop->cost);
    owner.GetServer().NoteChanged(owner);
}

}  // namespace Standin
