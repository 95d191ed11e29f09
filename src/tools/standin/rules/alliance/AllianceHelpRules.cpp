// Members shorten each other's building and research.

#include "core/types/ToInteger.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/RowGroups.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin::AllianceAffairs {

namespace {

/// An alliance keeps all open requests as `otherHelp`. A player keeps those that he has answered there.
using Helps = Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE;
using Help = std::shared_ptr<Wire::GuildHelpSchedule>;
using TableManager::LevelOf;
using TableManager::OwnerOf;

/// The id of the job of this kind for which he has asked, or 0. He has at most one job of each.
std::int64_t& HelpedJob(Player& player, int type) {
    // Research has a number of its own, and every other kind shares the one for building.
    return player.Number(EScheduleType(type) == EScheduleType::eResearch ? "helped research" : "helped building");
}

/// The same, also after he has left the alliance.
std::int64_t& LastAskedJob(Player& player, int type) {
    // CloseHelp does not clear this one. That is how OfferHelpWithJobs recognises a job for which
    // help was asked in an earlier alliance.
    return player.Number("asked job " + std::to_string(type));
}

// Nobody helps himself, a request that is full, or the same request twice. The player's own list
// serves as the memory of what he has answered.
bool MayHelp(Player& player, const Wire::GuildHelpSchedule& help) {
    return help.u64PlayerId != player.Id() && help.count < help.maxCount &&
           !FindBy(player.Kept<Helps>().otherHelp, &Wire::GuildHelpSchedule::helpId, help.helpId);
}

void NotifyHelpGone(const Alliance& alliance, int helpId, const Player& owner) {
    Wire::MSG_GS2CL_GUILD_HELP_DELETE_NOTIFY notice;
    notice.helpId = {helpId};
    // The owner is named as the exception, since he is told by a message of his own.
    alliance.NotifyOnceLoaded<Helps>(notice, &owner);
}

void CloseHelp(const Alliance& alliance, Player& owner, int type) {
    // Cleared even when no open request is found, so that a stale id cannot remain.
    HelpedJob(owner, type) = 0;
    auto& helps = alliance.Kept<Helps>().otherHelp;
    const auto help = std::ranges::find_if(
        helps, [&](const Help& open) { return open->u64PlayerId == owner.Id() && open->scheduleType == type; });
    if (help == helps.end()) return;
    Wire::MSG_GS2CL_GUILD_HELP_OWN_DELETE_NOTIFY notice;
    // The id is copied before the erasure, after which the iterator is no longer valid. Both
    // notices need it.
    notice.helpId = (*help)->helpId;
    helps.erase(help);
    owner.NotifyOnceLoaded<Helps>(notice);
    NotifyHelpGone(alliance, notice.helpId, owner);
}

void CloseHelpsOfEndedJobs(Player& player) {
    // A job that can no longer be found has ended, and its request ends with it. The alliance is
    // used without a check because a number other than 0 exists only inside one: leaving closes
    // all requests first.
    for (const EScheduleType type : HelpedJobTypes)
        if (const int id = int(HelpedJob(player, int(type))); id != 0 && !FindJob(player, id))
            CloseHelp(*AllianceOf(player), player, int(type));
}

/// A job on which somebody has worked already cannot be helped again, in whichever alliance.
void OfferHelpWithJobs(Player& player, bool isOffered) {
    for (const EScheduleType type : HelpedJobTypes) {
        const auto job = FindJob(player, type);
        // Passes over jobs whose flag is already right, which saves a notice, and the job for
        // which he asked last. Otherwise changing the alliance would let the same job be helped
        // again.
        if (!job || job->guildHelpFlag == isOffered || job->uId == LastAskedJob(player, int(type))) continue;
        job->guildHelpFlag = isOffered;
        NotifyJob(player, *job);
    }
}

EErrorCode TellHelps(Player& player, const Wire::MSG_CL2GS_GUILD_GET_HELP_REQUEST&, Helps& response) {
    if (const Alliance* const alliance = AllianceOf(player))
        for (const Help& help : alliance->Kept<Helps>().otherHelp) {
            // His own requests are listed even when they are full. MayHelp refuses his own, so no
            // request lands in both lists.
            if (help->u64PlayerId == player.Id()) response.ownHelp.push_back(help);
            if (MayHelp(player, *help)) response.otherHelp.push_back(help);
        }
    return EErrorCode::eEC_Success;
}

void DescribeWork(Player& player, const Job& job, Wire::GuildHelpSchedule& help) {
    help.scheduleType = job.type;
    // For research the first state value yields both the subject and the level. For a building it
    // is only the place, and the level shown is the one being built: a building of level 4 is
    // shown as 5.
    if (job.type == EScheduleType::eResearch) {
        help.customId = OwnerOf(job.state.at(0));
        help.level = LevelOf(job.state.at(0));
    } else {
        const Wire::PlayerCityBuilding& building = *BuildingOn(player, job.state.at(0));
        help.customId = building.id;
        help.level = building.level + 1;
    }
}

EErrorCode AskForHelp(Player& player, const Wire::MSG_CL2GS_GUILD_REGISTER_HELP_REQUEST& request,
                      Wire::MSG_GS2CL_GUILD_REGISTER_HELP_RESPONSE& response) {
    using enum EGuildResultRegisterHelp;
    const auto end = EndIn(response.nRegisterResult);
    response.scheduleId = request.scheduleId;
    const Alliance* const alliance = AllianceOf(player);
    const auto job = FindJob(player, request.scheduleId);
    if (!alliance) return end(eGRRH_NotJoinGuild);
    if (!job) return end(eGRRH_NotExist);
    if (std::ranges::count(HelpedJobTypes, job->type.As<EScheduleType>()) == 0) return end(eGRRH_invalidType);
    // The flag is lowered by the first request, so a second one for the same job ends here.
    if (!job->guildHelpFlag) return end(eGRRH_Registered);

    // Both numbers are set: the first ends with the request, the second outlives it.
    HelpedJob(player, job->type) = LastAskedJob(player, job->type) = job->uId;
    job->guildHelpFlag = false;
    NotifyJob(player, *job);
    auto& helps = alliance->Kept<Helps>().otherHelp;
    Wire::GuildHelpSchedule& help = AddTo(helps);
    help.helpId = alliance->Store().NewId();
    help.u64PlayerId = player.Id();
    help.maxCount = Constants().MaxSupportCountDefault;
    DescribeWork(player, *job, help);
    Wire::MSG_GS2CL_GUILD_HELP_ADD_NOTIFY notice;
    notice.helpSchedule = response.helpSchedule = helps.back();
    alliance->NotifyOnceLoaded<Helps>(notice, &player);
    return end(eGRRH_Success);
}

/// A job that has no time left then ends when its owner's time next passes.
void GiveHelp(const Alliance& alliance, Player& helper, Wire::GuildHelpSchedule& help) {
    Player& owner = *alliance.GetServer().FindPlayer(help.u64PlayerId);
    if (const auto job = FindJob(owner, int(HelpedJob(owner, help.scheduleType)))) {
        // The share is taken from the job's whole duration, not from what is left, so each help on
        // it is worth the same. A job of 3600 seconds with a bonus of 0.01 is shortened by 36.
        const int gain = Core::RoundUp(float(job->duration) * Constants().SupportWorkBonus);
        // Never more than the time left: with 20 seconds to go, a help worth 36 takes 20.
        job->truncation += int(std::clamp<std::int64_t>(SecondsLeft(owner, *job), 0, gain));
        NotifyJob(owner, *job);
        alliance.GetServer().NoteChanged(owner);
    }
    // Only the id is filled in, which is all that MayHelp looks for.
    AddTo(helper.Kept<Helps>().otherHelp).helpId = help.helpId;
    help.count += 1;

    Wire::MSG_GS2CL_GUILD_HELP_OWN_UPDATE_NOTIFY toOwner;
    toOwner.u64HelperId = helper.Id();
    Wire::GuildHelpCount& count = AddTo(toOwner.helpCount);
    count.helpId = help.helpId;
    count.count = help.count;
    owner.NotifyOnceLoaded<Helps>(toOwner);
    // With the last help the others hear that the request is gone, otherwise its new count. It
    // stays in the alliance's list until it is closed, so the owner still sees it.
    if (help.count >= help.maxCount) return NotifyHelpGone(alliance, help.helpId, owner);
    Wire::MSG_GS2CL_GUILD_HELP_UPDATE_NOTIFY toOthers;
    toOthers.helpCount = toOwner.helpCount;
    alliance.NotifyOnceLoaded<Helps>(toOthers, &owner);
}

// Takes the new total of the day, not the gain, and notes the day to which it belongs.
void NoteCoinsOfToday(Player& player, int coins) {
    Wire::PlayerBaseAttribute changes;
    changes.GuildCoinDailyLimit = ProfileOf(player).GuildCoinDailyLimit = coins;
    player.Number("day of helping") = TodayOf(player);
    NotifyProfile(player, changes);
}

void BeginDayOfHelping(Player& player) {
    // A total of 0 needs no reset, so players who have not earned coins get no notice as time
    // passes.
    if (ProfileOf(player).GuildCoinDailyLimit != 0 && player.Number("day of helping") != TodayOf(player))
        NoteCoinsOfToday(player, 0);
}

EErrorCode HelpMembers(Player& player, const Wire::MSG_CL2GS_GUILD_DO_HELP_REQUEST& request,
                       Wire::MSG_GS2CL_GUILD_DO_HELP_RESPONSE& response) {
    using enum EGuildResultHelp;
    const auto end = EndIn(response.nHelpResult);
    TakeIfPresent(response.helpId, request.helpId);
    response.guildCoinDaily = ProfileOf(player).GuildCoinDailyLimit;
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return end(eGRH_NotJoinGuild);

    const auto& helps = alliance->Kept<Helps>().otherHelp;
    // Forgets answers to requests that no longer exist, which keeps the list from growing forever.
    std::erase_if(player.Kept<Helps>().otherHelp, [&](const Help& answered) {
        return !FindBy(helps, &Wire::GuildHelpSchedule::helpId, answered->helpId);
    });
    int given = 0;
    // GiveHelp changes the requests but neither adds nor removes any, which this loop depends on.
    // Without an id in the request, everybody who may be helped is helped.
    for (const Help& help : helps) {
        if (!MayHelp(player, *help) || (request.helpId.Specified() && help->helpId != request.helpId)) continue;
        GiveHelp(*alliance, player, *help);
        ++given;
    }
    if (given == 0) return end(eGRH_NoHelp);

    // Coins stop at the daily limit while the help itself still counts. Five helps at 10 coins
    // make 50, but with 80 of 100 earned today only 20 are paid. The lower bound of 0 covers a
    // total already above the limit.
    const int coins = std::min(given * Constants().SupportWorkGuildCoin,
                               std::max(Constants().MaxDailyGuildCoin - response.guildCoinDaily, 0));
    Change(player, Currency::GuildCoin, coins);
    // The response began with the total before this help, so adding here gives both the client and
    // the profile the new one.
    NoteCoinsOfToday(player, response.guildCoinDaily += coins);
    ReportDeed(player, Deed::HelpMember, 0, given);
    return end(eGRH_Success);
}

}  // namespace

}  // namespace Standin::AllianceAffairs

namespace Standin {

SERVER_RULES(AllianceHelp) {
    using namespace AllianceAffairs;
    rules.passTime.push_back(&BeginDayOfHelping);
    rules.afterChange.push_back(&CloseHelpsOfEndedJobs);
    rules.alliances.joined.push_back([](Player& player, Alliance&) { OfferHelpWithJobs(player, true); });
    rules.alliances.left.push_back([](Player& player, Alliance& alliance) {
        // Requests are closed while the old alliance is still at hand, and before
        // CloseHelpsOfEndedJobs could meet a player with a request but no alliance. His answers
        // are then emptied, as they belong to that alliance's requests.
        for (const EScheduleType type : HelpedJobTypes) CloseHelp(alliance, player, int(type));
        OfferHelpWithJobs(player, false);
        player.Keep(Helps());
    });
    rules.On(&TellHelps);
    rules.On(&AskForHelp);
    rules.On(&HelpMembers);
}

}  // namespace Standin
