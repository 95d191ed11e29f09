// What the players do whom the server plays: they answer in kind, and stand by the other members of their alliance.

#include <algorithm>
#include <ranges>
#include <set>
#include <tuple>

#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/Formula.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Campaigns.h"

namespace Standin {

namespace {

struct Offence {
    Player* native;
    Player* offender;
    ETroopType type;
    std::int32_t time;  ///< of its arrival, and then of the answer
};

/// It lives in memory.
struct NativeAffairs {
    explicit NativeAffairs(Server&) {}

    std::map<std::pair<Player*, int>, Offence> coming;  ///< by the offender and his troop
    std::vector<Offence> toAnswer;
    std::set<std::pair<Player*, int>> helped;  ///< in which campaign, whether or not he could
};

bool IsNative(Player& player) {
    return player.Number("native") != 0;
}

/// With some of his ships, so that a rally has room for others too. Nothing happens when the rules forbid it.
void SendNative(Player& native, ETroopType type, const Target& target, int campaignId = 0) {
    constexpr std::int64_t Stacks = 5, MostInStack = 20;
    Wire::MSG_CL2GS_CREATE_TROOP_REQUEST request;
    Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE response;
    request.troop = std::make_shared<Wire::TroopInfo>();
    request.troop->type = int(type);
    request.troop->rallyId = campaignId;
    request.troop->destination = target.Point();
    request.troop->member = std::make_shared<Wire::TroopMemberInfo>();
    if (type == ETroopType::eSCOUT)
        request.troop->cost = Formula::ScoutCapitalRequirement(target.capital->level);
    else
        for (const auto& [shipId, count] :
             ShipsIn(native, EArmyState::eIdle) | std::views::reverse | std::views::take(Stacks)) {
            Wire::ShipInfo& ships = AddTo(request.troop->member->fleet);
            ships.nShipId = shipId;
            ships.nCount = int(std::min(count, MostInStack));
        }
    if (Rules::All().requests.at(&request.Schema).apply(native, request, &response) != EErrorCode::eEC_Success) return;
    native.GetServer().NoteChanged(native);
    ShowTroop(*FindTroop(native, response.troopId));
}

/// Success of a scout or an attack is known only by its time, since a scout turns home at once.
void NoteOffences(Server& server, NativeAffairs& affairs) {
    constexpr int SecondsToAnswer = 60;
    const std::int32_t now = server.WireTime();
    std::erase_if(affairs.coming, [&](const auto& entry) {
        const auto& [troopOf, offence] = entry;
        const auto troop = FindTroop(*troopOf.first, troopOf.second);
        if (troop && troop->info->status == ETroopStatus::eAPPROACHING) return false;
        if (offence.time <= now)
            affairs.toAnswer.push_back({offence.native, offence.offender, offence.type, now + SecondsToAnswer});
        return true;
    });
    for (const PlayerTroop& troop : TroopsWhere(server, [](const PlayerTroop& troop) {
             return troop->status == ETroopStatus::eAPPROACHING &&
                    (troop->type == ETroopType::eSCOUT || troop->type == ETroopType::eATTACK_PLAYER);
         })) {
        const auto target = troop.Destination();
        const auto leg = troop.Leg();
        if (!leg || !target || !target->capital || !IsNative(*target->Holder()) || IsNative(*troop.owner)) continue;
        affairs.coming[{troop.owner, troop->id}] = {target->Holder(), troop.owner, troop->type.As<ETroopType>(),
                                                    leg->startTimeOffset + leg->duration - leg->truncation};
    }
}

void AnswerOffences(Server& server, NativeAffairs& affairs) {
    const auto isDue = [now = server.WireTime()](const Offence& offence) { return offence.time <= now; };
    for (const Offence& offence : affairs.toAnswer)
        if (const auto target = isDue(offence) ? Target::CapitalOf(*offence.offender) : std::nullopt)
            SendNative(*offence.native, offence.type, *target);
    std::erase_if(affairs.toAnswer, isDue);
}

/// They join the rallies of others, and reinforce whoever is being attacked.
void StandByMembers(Server& server, NativeAffairs& affairs) {
    for (const Campaign& campaign : std::vector(AllCampaigns(server))) {
        const bool isGathering = campaign->status == EGuildRallyStatus::eRALLY_PREPARE;
        const auto target = Target::Find(server, campaign->enemyside->areaObjectId);
        Player* const leader = server.FindPlayer(campaign->ourside->id);
        Player* const friendly = isGathering ? leader : target && target->capital ? target->Holder() : nullptr;
        const Alliance* const alliance = friendly && !IsNative(*friendly) ? AllianceOf(*friendly) : nullptr;
        if (!alliance || !target || (!isGathering && campaign->status != EGuildRallyStatus::eRALLY_TROOP)) continue;
        for (Player* const member : alliance->Members())
            if (IsNative(*member) && affairs.helped.insert({member, campaign->id}).second)
                SendNative(*member, isGathering ? ETroopType::eRALLY : ETroopType::eREINFORCE, *target, campaign->id);
    }
}

/// Once nobody moves against the place any more.
void EndHelp(Server& server) {
    const auto isHelping = [](const PlayerTroop& troop) {
        return troop->type == ETroopType::eREINFORCE && troop->status == ETroopStatus::eARRIVED &&
               IsNative(*troop.owner);
    };
    for (const PlayerTroop& troop : TroopsWhere(server, isHelping))
        if (std::ranges::none_of(AllCampaigns(server), [&](const Campaign& campaign) {
                return campaign->enemyside->areaObjectId == troop->destination->id.Value();
            }))
            TurnHome(troop);
}

}  // namespace

SERVER_RULES(Native) {
    rules.eachSecond.push_back([](Server& server) {
        auto& affairs = server.Service<NativeAffairs>();
        NoteOffences(server, affairs);
        AnswerOffences(server, affairs);
        StandByMembers(server, affairs);
        EndHelp(server);
    });
}

}  // namespace Standin
