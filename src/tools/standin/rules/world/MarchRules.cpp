// Orders for troops, what happens when their legs end, and the players' presets.

#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/Formula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/world/AliensSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Buffs.h"
#include "tools/standin/rules/world/Campaigns.h"
#include "tools/standin/rules/world/Errands.h"
#include "tools/standin/rules/world/Fights.h"
#include "tools/standin/rules/world/Stations.h"
#include "world/buffs/CapitalBuffSystem.h"

namespace Standin {

namespace {

using Presets = Wire::MSG_GS2CL_LOAD_DEFAULT_ARMY_SETTING_RESPONSE;

// Whether the order suits the target.

/// False also for a kind that the tables lack.
bool IsAlive(const MapAlien& alien, Player& player) {
    return alien.restHp > 0 && alien.finishTimeOffset > player.Now() &&
           TableManager::AliensSettings::Has(alien.alienId);
}

bool HasTroopBoundFor(Player& player, const Target& target) {
    return std::ranges::any_of(TroopsOf(player), [&](const PlayerTroop& troop) {
        return troop->destination->id == target.id &&
               (troop->type == ETroopType::eREINFORCE || troop->type == ETroopType::eGATHER_RESOURCE);
    });
}

EErrorCode CheckHunt(Player& player, const Target& target, int energy) {
    constexpr int MaxAlienLevel = 40900, AliensHit = 8;
    if (!target.alien) return EErrorCode::eEC_Troop_InvalidTargetType;
    if (!IsAlive(*target.alien, player)) return EErrorCode::eEC_Troop_TargetIsUnattackable;
    if (TableManager::AliensSettings::Get(target.alien->alienId)->Level > Attributes(player)[MaxAlienLevel])
        return EErrorCode::eEC_Troop_TargetIsUnattackableForMe;
    const int perBlow = EnergyFor(player, *target.alien);
    if (energy < perBlow || energy % perBlow != 0 || energy > AmountOf(player, Currency::Energy))
        return EErrorCode::eEC_Troop_InvalidCostForAlien;
    return energy / perBlow > std::max(VipPrivilege(player, AliensHit), 1)
               ? EErrorCode::eEC_Troop_OverMaxVipAttackAlienCount
               : EErrorCode::eEC_Success;
}

EErrorCode CheckGathering(Player& player, const Target& target) {
    if (!target.field) return EErrorCode::eEC_Troop_InvalidTargetType;
    if (target.field->amount < 1) return EErrorCode::eEC_ResourceTile_Exhausted;
    if (HasTroopBoundFor(player, target)) return EErrorCode::eEC_ResourceTile_PlayerMining;
    if (target.field->isSuper == 1)
        return AllianceOf(player) ? EErrorCode::eEC_Success : EErrorCode::eEC_ResourceTile_NotJoinGuildYet;
    return target.IsOnSideOf(player) ? EErrorCode::eEC_Troop_TargetIsSameGuild : EErrorCode::eEC_Success;
}

EErrorCode CheckFriend(Player& player, const Target& target) {
    if (target.Holder() == &player) return EErrorCode::eEC_Troop_TargetIsMine;
    return target.IsOnSideOf(player) ? EErrorCode::eEC_Success : EErrorCode::eEC_Troop_InvalidRelationForTarget;
}

EErrorCode CheckReinforcing(Player& player, const Target& target) {
    if (!target.capital && !target.building) return EErrorCode::eEC_Troop_InvalidTargetType;
    return HasTroopBoundFor(player, target) ? EErrorCode::eEC_Reinforcement_AlreadyHasReinforcement
                                            : CheckFriend(player, target);
}

EErrorCode CheckTransport(Player& player, const Target& target, const Wire::TroopInfo& order) {
    if (!target.capital) return EErrorCode::eEC_Troop_InvalidTargetType;
    double total = 0;
    for (const auto& cargo : order.cargos) {
        if (cargo->id < int(Currency::Food) || cargo->id > int(Currency::Uranium) || cargo->amount < 0)
            return EErrorCode::eEC_Troop_InvalidCargoes;
        total += cargo->amount;
    }
    if (total == 0) return EErrorCode::eEC_Troop_NoCargoes;
    return std::floor(total * ArrivingShare(player)) > Attributes(player)[AttributeType::MaxResourceSupplyAdd]
               ? EErrorCode::eEC_Troop_InvalidCargoes
               : CheckFriend(player, target);
}

EErrorCode CheckScoutable(Player& player, const Target& target) {
    if (const auto result = target.CheckEnemyOf(player); result != EErrorCode::eEC_Success) return result;
    return target.capital && HasBuff(*target.Holder(), CapitalBuffType::AntiScout)
               ? EErrorCode::eEC_Troop_TargetIsUnscoutable
               : EErrorCode::eEC_Success;
}

EErrorCode CheckScouting(Player& player, const Target& target, int food) {
    const auto& P = TableManager::ParameterSettings::SingleSetting();
    const std::set prices = target.capital ? std::set{Formula::ScoutCapitalRequirement(target.capital->level)}
                                           : std::set{P.DetectRequirement_other_1, P.DetectRequirement_other_2,
                                                      P.DetectRequirement_other_3, P.DetectRequirement_other_4};
    return prices.contains(food) ? CheckScoutable(player, target) : EErrorCode::eEC_Troop_InvalidCostForScout;
}

EErrorCode CheckOrder(Player& player, const Wire::TroopInfo& order, const Target& target) {
    switch (order.type.As<ETroopType>()) {
        using enum ETroopType;
        case eATTACK_PLAYER:
        case eATTACK_GUILD_BUILDING:
            if ((order.type == eATTACK_GUILD_BUILDING) != (target.building != nullptr))
                return EErrorCode::eEC_Troop_InvalidTargetType;
            return CheckAttack(player, target);
        case eATTACK_ALIEN:
            return CheckHunt(player, target, order.cost);
        case eGATHER_RESOURCE:
            return CheckGathering(player, target);
        case eTRANSPORT_RESOURCE:
            return CheckTransport(player, target, order);
        case eREINFORCE:
            return CheckReinforcing(player, target);
        case eSCOUT:
            return CheckScouting(player, target, order.cost);
        case eRALLY:
            return EErrorCode::eEC_Success;
        default:
            return EErrorCode::eEC_Troop_InvalidType;
    }
}

// Orders.

/// A troop for a rally goes to its leader, wherever the order points.
std::optional<Target> DestinationOf(Server& server, const Wire::TroopInfo& order) {
    if (order.type == ETroopType::eRALLY)
        return Target::Find(server, FindCampaign(server, order.rallyId)->ourside->areaObjectId);
    return order.destination ? Target::Find(server, order.destination->id) : std::nullopt;
}

EErrorCode CreateTroop(Player& player, const Wire::MSG_CL2GS_CREATE_TROOP_REQUEST& request,
                       Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE& response) {
    using enum ETroopType;
    if (!request.troop) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    const Wire::TroopInfo& order = *request.troop;
    const auto type = order.type.As<ETroopType>();
    const bool hasFleet = type != eSCOUT && type != eTRANSPORT_RESOURCE;
    EErrorCode result = CheckMarchQueue(player);
    if (result == EErrorCode::eEC_Success && hasFleet) result = CheckMembers(player, order.member);
    if (result == EErrorCode::eEC_Success && type == eRALLY) result = CheckJoining(player, order, response);
    if (result != EErrorCode::eEC_Success) return result;
    const auto target = DestinationOf(player.GetServer(), order);
    if (!target) return EErrorCode::eEC_Troop_InvalidDestAreaObj;
    if (result = CheckOrder(player, order, *target); result != EErrorCode::eEC_Success) return result;
    Goods price;
    if (type == eSCOUT) price[int(Currency::Food)] = order.cost;
    if (type == eTRANSPORT_RESOURCE)
        for (const auto& cargo : order.cargos)
            if (cargo->amount != 0) price[cargo->id] += cargo->amount;
    if (result = Pay(player, price); result != EErrorCode::eEC_Success) return result;

    int campaignId = type == eRALLY ? order.rallyId.Value() : 0;
    if (type == eATTACK_PLAYER || type == eATTACK_GUILD_BUILDING)
        campaignId = OpenCampaign(player, *target, EGuildBattleType::eTimeAttack)->id;
    if (type == eSCOUT || type == eRALLY) StartFury(player);
    const PlayerTroop troop = RaiseTroop(player, type, hasFleet ? *order.member : Wire::TroopMemberInfo(), campaignId);
    if (type == eTRANSPORT_RESOURCE) troop->cargos = ListOf(price);
    if (type == eATTACK_ALIEN) Change(player, Currency::Energy, -(troop->cost = order.cost));
    SetCourse({troop}, *target);
    response.troopId = troop->id;
    response.schedule = troop.Leg();
    return EErrorCode::eEC_Success;
}

/// The leader of a rally takes all of it along.
void CallBack(const PlayerTroop& troop) {
    const Campaign campaign = FindCampaign(troop.GetServer(), troop->rallyId);
    if (campaign && campaign->ourside->id == troop.owner->Id())
        EndCampaign(troop.GetServer(), campaign->id);
    else
        TurnHome(troop);
}

EErrorCode RecallTroop(Player& player, const Wire::MSG_CL2GS_RECALL_TROOP_REQUEST& request,
                       Wire::MSG_GS2CL_RECALL_TROOP_RESPONSE& response) {
    response.troopId = request.troopId;
    const auto troop = FindTroop(player, request.troopId);
    if (!troop) return EErrorCode::eEC_Troop_InvalidId;
    if (troop->info->status == ETroopStatus::eRETURNING) return EErrorCode::eEC_Troop_ReturningAlready;
    if (!troop->IsStationed() || troop->info->status == ETroopStatus::eBATTLE)
        return EErrorCode::eEC_Troop_InvalidStatus;
    TurnHome(*troop);
    response.schedule = troop->Leg();
    return EErrorCode::eEC_Success;
}

EErrorCode RecallFromBattle(Player& player, const Wire::MSG_CL2GS_RECALL_BATTLE_TROOP_REQUEST& request,
                            Wire::MSG_GS2CL_RECALL_BATTLE_TROOP_RESPONSE& response) {
    response.troopId = request.troopId;
    const auto troop = FindTroop(player, request.troopId);
    if (!troop) return EErrorCode::eEC_Troop_InvalidId;
    const Wire::TroopInfo& info = *troop->info;
    if (info.status == ETroopStatus::eWAITING_FOR_BATTLE)
        CallBack(*troop);
    else if (info.status == ETroopStatus::eBATTLE && info.type == ETroopType::eREINFORCE)
        LeaveAfterFight(*troop);
    else
        return EErrorCode::eEC_Troop_InvalidStatus;
    return EErrorCode::eEC_Success;
}

EErrorCode TellCaptains(Player& player, const Wire::MSG_CL2GS_QUERY_AREA_TROOP_CAPTAIN_REQUEST& request,
                        Wire::MSG_GS2CL_QUERY_AREA_TROOP_CAPTAIN_RESPONSE& response) {
    response.areaObjectId = request.areaObjectId;
    const MapMarch* const march = Kingdom::Of(player).Find<MapMarch>(request.areaObjectId);
    if (!march) return EErrorCode::eEC_Troop_InvalidAreaObjectId;
    for (const auto& troop : march->subTroops)
        for (const auto& captain : troop->captainInfos) {
            Wire::AreaTroopCaptainInfo& told = AddTo(response.captainInfos);
            told.playerName = troop->playerName;
            told.id = captain->id;
            told.level = captain->level;
            told.quality = captain->quality;
        }
    return EErrorCode::eEC_Success;
}

EErrorCode SavePreset(Player& player, const Wire::MSG_CL2GS_SAVE_DEFAULT_ARMY_SETTING_REQUEST& request,
                      Wire::MSG_GS2CL_SAVE_DEFAULT_ARMY_SETTING_RESPONSE& response) {
    constexpr int MostPresets = 10, Slots = 5;
    const auto& preset = request.setting;
    if (!preset || preset->teamId < 0 || preset->teamId > MostPresets || preset->ships.size() > Slots ||
        preset->captainIds.size() > Slots)
        return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    auto& presets = player.Kept<Presets>().settings;
    std::erase_if(presets, [&](const auto& old) { return old->teamId == preset->teamId.Value(); });
    presets.push_back(preset);
    response.teamId = preset->teamId;
    return EErrorCode::eEC_Success;
}

EErrorCode MayRelocate(Player& player) {
    const auto isAtRest = [](const PlayerTroop& troop) {
        return troop.IsStationed() && troop->status == ETroopStatus::eARRIVED;
    };
    return std::ranges::all_of(TroopsOf(player), isAtRest) ? EErrorCode::eEC_Success
                                                           : EErrorCode::eEC_Capital_HasAnyMovingTroop;
}

// The ends of legs.

void ReachBattle(const PlayerTroop& troop) {
    const std::vector<PlayerTroop> party = PartyOf(troop);
    for (const PlayerTroop& member : party) {
        EndLeg(member);
        SetStatus(member, ETroopStatus::eARRIVED);
    }
    SetCampaignStatus(troop.GetServer(), *FindCampaign(troop.GetServer(), troop->rallyId),
                      EGuildRallyStatus::eRALLY_WAITING);
    for (const PlayerTroop& member : party) SetStatus(member, ETroopStatus::eWAITING_FOR_BATTLE);
}

/// False when there is nothing for it to do there.
bool RunErrand(const PlayerTroop& troop, const Target& target) {
    Player& owner = *troop.owner;
    switch (troop->type.As<ETroopType>()) {
        case ETroopType::eATTACK_ALIEN:
            if (!IsAlive(*target.alien, owner)) return false;
            AttackAlien(troop, target);
            return true;
        case ETroopType::eSCOUT:
            if (CheckScoutable(owner, target) != EErrorCode::eEC_Success) return false;
            SetStatus(troop, ETroopStatus::eARRIVED);
            Scout(troop, target);
            TurnHome(troop);
            return true;
        case ETroopType::eTRANSPORT_RESOURCE:
            SetStatus(troop, ETroopStatus::eARRIVED);
            Deliver(troop, target);
            TurnHome(troop);
            return true;
        default:
            if (target.field && CheckAttack(owner, target) == EErrorCode::eEC_Success) {
                troop->rallyId = OpenCampaign(owner, target, EGuildBattleType::eTimeAttack)->id;
                ReachBattle(troop);
                return true;
            }
            if (!HasRoomFor(target, troop)) return false;
            Station(troop);
            return true;
    }
}

void Arrive(const PlayerTroop& troop) {
    if (troop->rallyId != 0 && troop->type != ETroopType::eRALLY) return ReachBattle(troop);
    EndLeg(troop);
    if (troop->type == ETroopType::eRALLY) return SetStatus(troop, ETroopStatus::eARRIVED);
    const auto target = troop.Destination();
    if (target && target->place.x == troop->destination->x && target->place.y == troop->destination->y &&
        RunErrand(troop, *target))
        return;
    ReportFailure(troop);
    TurnHome(troop);
}

/// A gatherer in a battle stays until that is over.
bool IsLegOver(const PlayerTroop& troop, std::int32_t now) {
    const auto leg = troop->scheduleId != 0 ? troop.Leg() : nullptr;
    return leg && leg->startTimeOffset + leg->duration - leg->truncation <= now &&
           !(troop.IsStationed() && troop->status == ETroopStatus::eBATTLE);
}

void EndDueLegs(Server& server) {
    const auto isDue = [now = server.WireTime()](const PlayerTroop& troop) { return IsLegOver(troop, now); };
    for (const PlayerTroop& troop : TroopsWhere(server, isDue)) {
        if (!isDue(troop)) continue;  // it has gone with one before
        server.PassTime(*troop.owner);
        if (troop->status == ETroopStatus::eRETURNING)
            ComeHome(troop);
        else if (troop->status == ETroopStatus::eAPPROACHING)
            Arrive(troop);
        else if (troop->type == ETroopType::eRALLY)
            EndWaiting(troop);
        else if (troop->type == ETroopType::eATTACK_ALIEN)
            LeaveAlien(troop);
        else
            TurnHome(troop);
    }
}

// Items.

/// They name it by its owner and its id, or else by the job of one of the player's own.
std::optional<PlayerTroop> TroopNamedBy(Player& player, const Wire::Parameters& target) {
    if (target.iParams.empty()) return std::nullopt;
    if (target.u64iParams.empty()) {
        const auto job = FindJob(player, target.iParams[0]);
        return job && IsLegOfTroop(*job) ? FindTroop(player, job->state.front()) : std::nullopt;
    }
    Player* const owner = player.GetServer().FindPlayer(target.u64iParams[0]);
    return owner ? FindTroop(*owner, target.iParams[0]) : std::nullopt;
}

/// Each takes so many per cent off what is left. Members may hurry each other's troops in a rally.
EErrorCode HurryTroop(Player& player, const TableManager::ItemSetting& item, int amount,
                      const Wire::Parameters& target) {
    const auto named = TroopNamedBy(player, target);
    if (!named) return EErrorCode::eEC_Troop_InvalidId;
    const PlayerTroop& troop = *named;
    if (troop->status != ETroopStatus::eAPPROACHING && troop->status != ETroopStatus::eRETURNING)
        return EErrorCode::eEC_Troop_InvalidForSpeedUp;
    if (troop.owner != &player && (troop->rallyId == 0 || !InSameAlliance(player, *troop.owner)))
        return EErrorCode::eEC_TroopSpeedUp_NotOwener;
    const auto left = double(std::max<std::int64_t>(SecondsLeft(*troop.owner, *troop.Leg()), 0));
    const int saved = Core::RoundDown(left * (1 - std::pow(1 - item.ItemEffectSetting()->Value1 / 100.0, amount)));
    const std::vector<PlayerTroop> party = PartyOf(troop);
    for (const PlayerTroop& member : party) {
        member.Leg()->truncation += saved;
        NotifyJob(*member.owner, *member.Leg());
        player.GetServer().NoteChanged(*member.owner);
    }
    ShowTroop(party.front());
    return EErrorCode::eEC_Success;
}

EErrorCode RecallWithItem(Player& player, const TableManager::ItemSetting& item, int, const Wire::Parameters& target) {
    const auto troop = TroopNamedBy(player, target);
    if (!troop || troop->owner != &player) return EErrorCode::eEC_Troop_InvalidId;
    if (troop->info->status == ETroopStatus::eRETURNING) return EErrorCode::eEC_Troop_ReturningAlready;
    const auto leg = troop->Leg();
    const bool isRallyLeg =
        leg && (leg->type == EScheduleType::eRally || troop->info->type == ETroopType::eRALLY_ATTACK_PLAYER);
    if (!isRallyLeg && troop->info->status != ETroopStatus::eAPPROACHING) return EErrorCode::eEC_Troop_InvalidStatus;
    if (isRallyLeg != (EItemType(item.Type) == EItemType::eRECALL_RALLY)) return EErrorCode::eEC_Item_Wrong_Type;
    if (PartyOf(*troop).front() != *troop) return EErrorCode::eEC_Guild_NoAuthority;
    CallBack(*troop);
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(March) {
    rules.Load<Wire::MSG_CL2GS_LOAD_DEFAULT_ARMY_SETTING_REQUEST, Presets>();
    rules.On(&SavePreset);
    rules.Load<Wire::MSG_CL2GS_LOAD_TROOPS_REQUEST, Wire::MSG_GS2CL_LOAD_TROOPS_RESPONSE>();
    rules.On(&CreateTroop);
    rules.On(&RecallTroop);
    rules.On(&RecallFromBattle);
    rules.On(&TellCaptains);
    rules.itemUses[int(EItemType::eSPEED_UP_TROOP)] = &HurryTroop;
    rules.itemUses[int(EItemType::eRECALL_TROOP)] = rules.itemUses[int(EItemType::eRECALL_RALLY)] = &RecallWithItem;
    rules.relocation.allowed.push_back(&MayRelocate);
    rules.eachSecond.push_back(&EndDueLegs);
    rules.eachStep.push_back(&StepFights);
}

}  // namespace Standin
