// The alliances' lists of battles, and rallies.

#include "tools/standin/rules/world/Campaigns.h"

#include "core/types/Saturate.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Alerts.h"
#include "tools/standin/rules/world/Buffs.h"

namespace Standin {

namespace {

using BattleList = Wire::MSG_GS2CL_GUILD_GET_RALLY_LIST_RESPONSE;

/// How long a leader has to give the word once his rally has gathered; then it sets out by itself.
constexpr int SecondsToSetOut = 300;

/// For a change.
Keeper& CampaignStore(Server& server) {
    return server.Shared("campaigns");
}

/// For reading, which must not make the server save.
struct OpenCampaigns {
    explicit OpenCampaigns(Server& server) : list(CampaignStore(server).Kept<BattleList>().rally) {}
    const std::vector<Campaign>& list;
};

// Takes a snapshot of one side. LoadBattles and the notices go by the guildId stored here, so a
// later change of alliance does not move the campaign to another list, while SetOut asks the
// target afresh.
std::shared_ptr<Wire::RallyObjectInfo> SideOf(const Target& target) {
    auto side = std::make_shared<Wire::RallyObjectInfo>();
    side->type = target.Kind();
    side->areaObjectId = target.id;
    side->position = std::make_shared<Wire::AreaPosition>();
    side->position->x = target.place.x;
    side->position->y = target.place.y;
    side->guildId = target.AllianceId();
    side->guildName = ShortNameOfAlliance(*target.server, side->guildId);
    if (Player* const holder = target.Holder()) {
        side->id = holder->Id();
        side->name = ProfileOf(*holder).Name;
        side->photo = PhotoOf(ProfileOf(*holder));
    }
    if (target.field) side->resourceTileID = target.field->tileId;
    if (target.building) {
        side->worldBuildingId = target.building->buildingId;
        side->worldBuildingLevel = target.building->level;
    }
    return side;
}

void ListTroops(std::vector<std::shared_ptr<Wire::PlayerTroopInfo>>& list, const std::vector<PlayerTroop>& troops) {
    for (const PlayerTroop& troop : troops) {
        Wire::PlayerTroopInfo& entry = AddTo(list);
        entry.u64PlayerId = troop.owner->Id();
        entry.playerName = ProfileOf(*troop.owner).Name;
        entry.troop = troop.info;
        // A leg of type eRally is a wait in port and not a march, so its times are left out. For
        // the others the truncation is taken off: a duration of 600 with 100 truncated is listed
        // as 500.
        if (const auto leg = troop.Leg(); leg && leg->type != EScheduleType::eRally) {
            entry.start_time_offset = leg->startTimeOffset;
            entry.duration = leg->duration - leg->truncation;
        }
    }
}

// Works on a copy, so the kept campaign stays without troops. On the enemy's side it lists those
// who stand at the target and those on their way to reinforce it.
Campaign AttackersView(Server& server, const Wire::RallyInfo& campaign) {
    auto view = std::make_shared<Wire::RallyInfo>(campaign);
    ListTroops(view->oursideTroop, TroopsIn(server, campaign));
    ListTroops(view->enemysideTroop, TroopsWhere(server, [&](const PlayerTroop& troop) {
                   return troop->destination->id == campaign.enemyside->areaObjectId.Value() &&
                          (troop.IsStationed() ||
                           (troop->type == ETroopType::eREINFORCE && troop->status == ETroopStatus::eAPPROACHING));
               }));
    // While the party marches, the times shown are those of its first troop. That is the leader's
    // if he has one in it, as TroopsIn sorts his to the front.
    if (view->status == EGuildRallyStatus::eRALLY_TROOP && !view->oursideTroop.empty()) {
        view->startTimeOffset = view->oursideTroop.front()->start_time_offset;
        view->waitingTime = view->oursideTroop.front()->duration;
    }
    return view;
}

// Expects the result of AttackersView, since it turns the troop lists around along with the sides.
// The swaps touch the copy alone, so the attackers' view can still be used. The army limits are
// cleared, as they describe the room in the attackers' rally.
Campaign DefendersView(const Wire::RallyInfo& attackersView) {
    auto view = std::make_shared<Wire::RallyInfo>(attackersView);
    view->type =
        view->type == EGuildBattleType::eRallyAttack ? EGuildBattleType::eRallyDefence : EGuildBattleType::eTimeDefence;
    view->maxArmyCount = view->maxArmySize = 0;
    view->ourside.swap(view->enemyside);
    view->oursideTroop.swap(view->enemysideTroop);
    return view;
}

void NotifySide(Server& server, const Wire::RallyObjectInfo& side, const Protocol::Object& notice,
                const Player* except = nullptr) {
    if (const Alliance* const alliance = FindAlliance(server, side.guildId))
        alliance->NotifyOnceLoaded<BattleList>(notice, except);
}

void NotifyBothSides(Server& server, const Wire::RallyInfo& campaign, const Protocol::Object& notice) {
    NotifySide(server, *campaign.ourside, notice);
    NotifySide(server, *campaign.enemyside, notice);
}

// The attackers' view doubles as the test for life: a campaign whose list of attacking troops is
// empty is ended instead of shown. The defenders' view is made from it, so the troops are gathered
// once for both.
void ShowCampaign(Server& server, const Wire::RallyInfo& campaign) {
    Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY notice;
    notice.rally = AttackersView(server, campaign);
    if (notice.rally->oursideTroop.empty()) return EndCampaign(server, campaign.id);
    NotifySide(server, *campaign.ourside, notice);
    notice.rally = DefendersView(*notice.rally);
    NotifySide(server, *campaign.enemyside, notice);
}

bool IsRally(const Wire::RallyInfo& campaign) {
    return campaign.type == EGuildBattleType::eRallyAttack;
}

// OpenCampaign fills ourside from the leader's capital, so its id is his player id. An attack by a
// single troop has no leader in this sense.
bool IsLedBy(const Wire::RallyInfo& campaign, Player& player) {
    return IsRally(campaign) && campaign.ourside->id == player.Id();
}

/// Those who are still on their way to it turn home. Who has joined the alliance meanwhile is left alone.
void SetOut(Server& server, Wire::RallyInfo& rally) {
    // The target is looked up again, since it may have vanished or come into the rally's own
    // alliance while the ships gathered. Then the rally ends and its troops go home.
    const auto target = Target::Find(server, rally.enemyside->areaObjectId);
    if (!target || target->AllianceId() == rally.ourside->guildId) return EndCampaign(server, rally.id);
    for (const PlayerTroop& troop : TroopsIn(server, rally))
        if (troop->status != ETroopStatus::eARRIVED) TurnHome(troop);
    // Asked for again, so that the party holds only troops that still bear the rally's id after
    // the late ones were turned round. All get the new type and course before one of them is
    // shown.
    const std::vector<PlayerTroop> party = TroopsIn(server, rally);
    for (const PlayerTroop& troop : party) troop->type = ETroopType::eRALLY_ATTACK_PLAYER;
    SetCourse(party, *target);
    for (const PlayerTroop& troop : party) {
        ShowTroop(troop);
        NotifyLeg(troop);
    }
    SetCampaignStatus(server, rally, EGuildRallyStatus::eRALLY_TROOP);
    WarnThoseAt(server, target->id);
}

EErrorCode LoadBattles(Player& player, const Wire::MSG_CL2GS_GUILD_GET_RALLY_LIST_REQUEST&, BattleList& response) {
    const int allianceId = AllianceIdOf(player);
    if (allianceId == 0) return EErrorCode::eEC_Guild_NotJoinGuild;
    for (const Campaign& campaign : AllCampaigns(player.GetServer())) {
        if (campaign->ourside->guildId == allianceId)
            response.rally.push_back(AttackersView(player.GetServer(), *campaign));
        else if (campaign->enemyside->guildId == allianceId)
            response.rally.push_back(DefendersView(*AttackersView(player.GetServer(), *campaign)));
    }
    return EErrorCode::eEC_Success;
}

// Goes through its checks before it changes anything, because OpenCampaign already costs the
// leader his shield. Two refusals, a rally already open and a protected wonder, come back as
// nCreateResult in an answer that counts as a success; the others are plain error codes.
EErrorCode CreateRally(Player& player, const Wire::MSG_CL2GS_GUILD_CREATE_RALLY_REQUEST& request,
                       Wire::MSG_GS2CL_GUILD_CREATE_RALLY_RESPONSE& response) {
    constexpr int LongestGathering = 28'800;
    Server& server = player.GetServer();
    if (!AllianceOf(player)) return EErrorCode::eEC_Guild_NotJoinGuild;
    if (request.rallyTime < 0 || request.rallyTime > LongestGathering) return EErrorCode::eEC_General_Invalid_Argument;
    if (std::ranges::any_of(AllCampaigns(server), [&](const Campaign& open) { return IsLedBy(*open, player); })) {
        response.nCreateResult = EGuildResultCreateRally::eGRCR_AlreadyCreated;
        return EErrorCode::eEC_Success;
    }
    const auto target = request.target ? Target::Find(server, request.target->id) : std::nullopt;
    if (!target) return EErrorCode::eEC_Troop_InvalidDestAreaObj;
    // All three checks run when the list is built, and the first refusal in this order is the one
    // reported.
    for (const EErrorCode result :
         {CheckAttack(player, *target), CheckMarchQueue(player), CheckMembers(player, request.member)}) {
        if (result == EErrorCode::eEC_Troop_WonderIsProtecting) {
            response.nCreateResult = EGuildResultCreateRally::eGRCR_WonderIsProtecting;
            return EErrorCode::eEC_Success;
        }
        if (result != EErrorCode::eEC_Success) return result;
    }

    // The kept campaign is changed through this pointer from here on. CheckJoining counts the
    // leader's ships as well: with 1000 of his own and 5000 added by the attribute the limit is
    // 6000, which leaves 5000 for the others.
    const Campaign rally = OpenCampaign(player, *target, EGuildBattleType::eRallyAttack);
    // His own ships come on top of the room that he has for those of others.
    rally->maxArmySize = Core::Saturate(CountOf(SumUp(request.member->fleet)) +
                                        std::int64_t(Attributes(player)[AttributeType::MaxUnionArmySizeAdd]));
    rally->maxArmyCount = TableManager::ParameterSettings::SingleSetting().MaxUnionArmyCount;
    // Before the troop is shown: members must hear of a new rally, not of a change to one that they do not know.
    player.AfterAnswer([&server, &player, rally] {
        // The view is made when this runs, after the answer, so it can hold the troop raised
        // below. The leader is left out, since his answer carries the rally already.
        Wire::MSG_GS2CL_GUILD_CREATE_RALLY_NOTIFY notice;
        notice.rally = AttackersView(server, *rally);
        NotifySide(server, *rally->ourside, notice, &player);
    });
    const PlayerTroop troop = RaiseTroop(player, ETroopType::eRALLY, *request.member, rally->id);
    const auto gathering = StartLeg(troop, request.rallyTime);
    // StartRally and EndWaiting go by these copies of the first leg's times, so they must match
    // that leg exactly.
    rally->startTimeOffset = gathering->startTimeOffset;
    rally->waitingTime = gathering->duration;
    player.AfterAnswer([troop] { NotifyLeg(troop); });
    response.nCreateResult = EGuildResultCreateRally::eGRCR_Success;
    response.rally = AttackersView(server, *rally);
    return EErrorCode::eEC_Success;
}

/// Success, or why the player has no say in this rally.
EErrorCode CheckLeader(Player& player, const Campaign& rally) {
    if (!rally || !IsRally(*rally)) return EErrorCode::eEC_Guild_RallyNotExist;
    return IsLedBy(*rally, player) ? EErrorCode::eEC_Success : EErrorCode::eEC_Guild_NoAuthority;
}

EErrorCode CancelRally(Player& player, const Wire::MSG_CL2GS_GUILD_DELETE_RALLY_REQUEST& request,
                       Wire::MSG_GS2CL_GUILD_DELETE_RALLY_RESPONSE&) {
    const Campaign rally = FindCampaign(player.GetServer(), request.rallyId);
    if (const auto result = CheckLeader(player, rally); result != EErrorCode::eEC_Success) return result;
    if (rally->status != EGuildRallyStatus::eRALLY_PREPARE) return EErrorCode::eEC_Rally_CannotCancelStartedRally;
    EndCampaign(player.GetServer(), rally->id);
    return EErrorCode::eEC_Success;
}

EErrorCode SendMemberHome(Player& player, const Wire::MSG_CL2GS_GUILD_RECALL_RALLY_REQUEST& request,
                          Wire::MSG_GS2CL_GUILD_RECALL_RALLY_RESPONSE&) {
    const Campaign rally = FindCampaign(player.GetServer(), request.rallyId);
    if (const auto result = CheckLeader(player, rally); result != EErrorCode::eEC_Success) return result;
    if (rally->status != EGuildRallyStatus::eRALLY_PREPARE && rally->status != EGuildRallyStatus::eRALLY_WAITING)
        return EErrorCode::eEC_Troop_InvalidStatus;
    // The leader's own troop is skipped, so he cannot send himself home and leave the rally
    // without him. CheckJoining allows a player one troop in a rally, so the first match is the
    // one.
    for (const PlayerTroop& troop : TroopsIn(player.GetServer(), *rally))
        if (troop.owner != &player && troop.owner->Id() == request.recallPlayerId) {
            TurnHome(troop);
            return EErrorCode::eEC_Success;
        }
    return EErrorCode::eEC_Rally_NoTroop;
}

EErrorCode StartRally(Player& player, const Wire::MSG_CL2GS_GUILD_START_RALLY_REQUEST& request,
                      Wire::MSG_GS2CL_GUILD_START_RALLY_RESPONSE&) {
    const Campaign rally = FindCampaign(player.GetServer(), request.rallyId);
    if (const auto result = CheckLeader(player, rally); result != EErrorCode::eEC_Success) return result;
    // The leader cannot cut the gathering short: one that began at 1000 and lasts 600 can be
    // started from 1600. If he does not, EndWaiting sends it off later.
    if (rally->status != EGuildRallyStatus::eRALLY_PREPARE ||
        player.Now() < rally->startTimeOffset + rally->waitingTime)
        return EErrorCode::eEC_Troop_InvalidStatus;
    SetOut(player.GetServer(), *rally);
    return EErrorCode::eEC_Success;
}

bool IsInRally(Player& player) {
    return std::ranges::any_of(TroopsOf(player), [](const PlayerTroop& troop) {
        // Troops of a single attack bear their campaign's id in rallyId too, so the type must be
        // tested as well.
        return troop->rallyId != 0 &&
               (troop->type == ETroopType::eRALLY || troop->type == ETroopType::eRALLY_ATTACK_PLAYER);
    });
}

/// For one who was thrown out of his alliance. A rally that has set out goes on.
void LeaveRallies(Player& player, Alliance&) {
    for (const PlayerTroop& troop : TroopsOf(player)) {
        const Campaign rally = FindCampaign(player.GetServer(), troop->rallyId);
        // The lookup finds nothing for a troop in no campaign, or for one whose rally was ended
        // earlier in this loop; both are skipped.
        if (!rally || rally->status != EGuildRallyStatus::eRALLY_PREPARE) continue;
        IsLedBy(*rally, player) ? EndCampaign(player.GetServer(), rally->id) : TurnHome(troop);
    }
}

}  // namespace

// This is the live list. EndCampaign erases from it, so a loop that may end a campaign must first
// copy what it needs, as ShowCampaigns does.
const std::vector<Campaign>& AllCampaigns(Server& server) {
    return server.Service<OpenCampaigns>().list;
}

Campaign FindCampaign(Server& server, int id) {
    for (const Campaign& campaign : AllCampaigns(server))
        if (campaign->id == id) return campaign;
    return nullptr;
}

std::vector<PlayerTroop> TroopsIn(Server& server, const Wire::RallyInfo& campaign) {
    auto troops = TroopsWhere(server, [&](const PlayerTroop& troop) { return troop->rallyId == campaign.id.Value(); });
    std::ranges::stable_partition(troops,
                                  [&](const PlayerTroop& troop) { return troop.owner->Id() == campaign.ourside->id; });
    return troops;
}

// The rules in buildings.mayAttack are asked only about buildings, and only after the general test
// has passed; the first refusal wins.
EErrorCode CheckAttack(Player& player, const Target& target) {
    if (const auto result = target.CheckEnemyOf(player); result != EErrorCode::eEC_Success || !target.building)
        return result;
    for (const auto mayAttack : Rules::All().buildings.mayAttack)
        if (const auto result = mayAttack(player, target.id); result != EErrorCode::eEC_Success) return result;
    return EErrorCode::eEC_Success;
}

Campaign OpenCampaign(Player& leader, const Target& target, EGuildBattleType type) {
    Keeper& store = CampaignStore(leader.GetServer());
    const Campaign campaign = store.Kept<BattleList>().rally.emplace_back(std::make_shared<Wire::RallyInfo>());
    campaign->id = store.NewId();
    campaign->type = type;
    campaign->status = IsRally(*campaign) ? EGuildRallyStatus::eRALLY_PREPARE : EGuildRallyStatus::eRALLY_TROOP;
    campaign->kingdomId = Kingdom::Id;
    campaign->ourside = SideOf(*Target::CapitalOf(leader));
    campaign->enemyside = SideOf(target);
    campaign->packGuildId = campaign->ourside->guildId;
    campaign->guildName = campaign->ourside->guildName;
    // The shield falls as soon as the campaign opens, for a rally at the start of the gathering
    // and not when it sets out.
    StartFury(leader);
    return campaign;
}

void ShowCampaigns(Server& server, std::uint64_t objectId, int campaignId) {
    // Collected first, because ShowCampaign ends a campaign without troops and so erases from the
    // list that would be walked.
    std::vector<Campaign> concerned;
    for (const Campaign& campaign : AllCampaigns(server))
        if (campaign->id == campaignId || campaign->enemyside->areaObjectId == objectId) concerned.push_back(campaign);
    for (const Campaign& campaign : concerned) {
        ShowCampaign(server, *campaign);
        // Reached for a campaign that was picked by its id and aims elsewhere; its own target is
        // warned then. For objectId itself no warning is sent here.
        if (campaign->enemyside->areaObjectId != objectId) WarnThoseAt(server, campaign->enemyside->areaObjectId);
    }
}

void SetCampaignStatus(Server& server, Wire::RallyInfo& campaign, EGuildRallyStatus status) {
    // Called for its effect: asking for the store is what makes the server save, and the status
    // below is written through the reference alone.
    CampaignStore(server);
    Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_STATUS_NOTIFY notice;
    notice.rallyId = campaign.id;
    notice.rallyStatus = campaign.status = status;
    NotifyBothSides(server, campaign, notice);
}

void EndCampaign(Server& server, int id) {
    const Campaign campaign = FindCampaign(server, id);
    if (!campaign) return;
    // The entry goes before the troops turn home, so a call for the same id made on the way finds
    // nothing and returns. The local pointer keeps the campaign alive for the notices and for
    // TroopsIn.
    std::erase(CampaignStore(server).Kept<BattleList>().rally, campaign);
    Wire::MSG_GS2CL_GUILD_DELETE_RALLY_NOTIFY notice;
    notice.rallyId = id;
    NotifyBothSides(server, *campaign, notice);
    for (const PlayerTroop& troop : TroopsIn(server, *campaign)) TurnHome(troop);
    WarnThoseAt(server, campaign->enemyside->areaObjectId);
}

EErrorCode CheckJoining(Player& player, const Wire::TroopInfo& order, Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE& response) {
    const Campaign rally = FindCampaign(player.GetServer(), order.rallyId);
    if (!rally || rally->status != EGuildRallyStatus::eRALLY_PREPARE) return EErrorCode::eEC_Troop_InvalidRallyID;
    if (rally->ourside->guildId != AllianceIdOf(player)) return EErrorCode::eEC_Troop_InvalidGuild;
    const std::vector<PlayerTroop> joined = TroopsIn(player.GetServer(), *rally);
    if (std::ranges::count(joined, &player, &PlayerTroop::owner) > 0) return EErrorCode::eEC_Troop_ExistAlready;
    // The leader's troop counts towards both limits. With a maxArmySize of 6000 and 5200 ships
    // joined the room is 800: 800 more are accepted, 801 are refused and the answer names 800.
    if (std::ssize(joined) >= rally->maxArmyCount) return EErrorCode::eEC_Troop_Exceed_MaxUnionArmyCount;
    const std::int64_t room = rally->maxArmySize - CountShips(joined);
    if (CountOf(SumUp(order.member->fleet)) <= room) return EErrorCode::eEC_Success;
    response.joinRallyFailure = std::make_shared<Wire::JoinRallyFailure>();
    response.joinRallyFailure->fleetSize = Core::Saturate(room);
    response.joinRallyFailure->errorCode = EErrorCode::eEC_Troop_Exceed_MaxUnionArmySize;
    return EErrorCode::eEC_Troop_Exceed_MaxUnionArmySize;
}

// Tells two waits apart by their start. A gathering from 1000 to 1600 has the start that the rally
// recorded, so a second leg of 300 seconds follows; that one began at 1600, not 1000, and at 1900
// the rally sets out. The rally and the troop's leg must both exist.
void EndWaiting(const PlayerTroop& leader) {
    const Campaign rally = FindCampaign(leader.GetServer(), leader->rallyId);
    if (leader.Leg()->startTimeOffset != rally->startTimeOffset.Value()) return SetOut(leader.GetServer(), *rally);
    StartLeg(leader, SecondsToSetOut);
    NotifyLeg(leader);
}

SERVER_RULES(Rally) {
    rules.On(&LoadBattles);
    rules.On(&CreateRally);
    rules.On(&CancelRally);
    rules.On(&SendMemberHome);
    rules.On(&StartRally);
    rules.alliances.hasTroopsInvolved.push_back(&IsInRally);
    rules.alliances.left.push_back(&LeaveRallies);
}

}  // namespace Standin
