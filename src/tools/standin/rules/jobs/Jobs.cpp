/*
 * Keeps a player's running jobs in the schedule list of the kept load response, the same record
 * that answers the client's load request. StartJob appends to that list, and a job that ends with
 * its effect leaves it through CompleteJob, which looks up the effect in Rules::jobEnded by the
 * job's type. As time passes, EndDueJobs ends whatever is due, except the legs of troops. Ending a
 * job and reporting it due are separate steps, so that a rule can send its answer between them.
 */
#include "tools/standin/rules/jobs/Jobs.h"

#include "core/types/ToInteger.h"
#include "protocol/messages/HomeBase.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/defences/Gate.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using JobList = Wire::MSG_GS2CL_LOAD_SCHEDULES_RESPONSE;

/// In the order of their ends, since one may start another.
void EndDueJobs(Player& player) {
    // A leg of a troop counts as endlessly far off. When only legs are left, the minimum is
    // INT64_MAX and the loop returns.
    const auto left = [&](const auto& job) { return IsLegOfTroop(*job) ? INT64_MAX : SecondsLeft(player, *job); };
    while (!JobsOf(player).empty()) {
        // Chosen afresh on each pass, since the effect of the last job may have changed the list.
        // This is a copy of the shared pointer, so uId can still be read after CompleteJob has
        // taken the job out.
        const auto first = std::ranges::min(JobsOf(player), {}, left);
        if (left(first) > 0) return;
        CompleteJob(player, first->uId);
        ReportDue(player, first->uId);
    }
}

}  // namespace

const std::array<EScheduleType, 2> HelpedJobTypes{EScheduleType::eCity_Building_Work, EScheduleType::eResearch};

std::int64_t WorkSeconds(Player& player, std::int64_t seconds, int bonusAttribute) {
    // The bonus divides the time instead of being subtracted from it: with 0.25, 100 seconds
    // become 100 / 1.25 = 80.
    return Core::RoundDown<std::int64_t>(float(seconds) / float(1 + Attributes(player)[bonusAttribute]));
}

bool IsFreeToFinish(Player& player, std::int64_t seconds) {
    constexpr int FreeSpeedUp = 2;
    return seconds <= VipPrivilege(player, FreeSpeedUp);
}

std::shared_ptr<Job> StartJob(Player& player, EScheduleType type, std::int64_t seconds,
                              std::vector<std::int32_t> state) {
    // A copy of the pointer, not a reference into the list, but it shares the job: what a caller
    // changes in it later is changed in the list too.
    const auto job = player.Kept<JobList>().schedules.emplace_back(std::make_shared<Job>());
    job->uId = player.NewId();
    job->type = int(type);
    job->startTimeOffset = player.Now();
    job->duration = player.GetServer().JobSeconds(seconds);
    job->state = std::move(state);
    // Decided once, at the start, by the alliance the player has at that moment.
    if (AllianceOf(player) && std::ranges::count(HelpedJobTypes, type) > 0) job->guildHelpFlag = true;
    return job;
}

void NotifyJob(Player& player, const Job& job) {
    Wire::MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY notice;
    notice.schedule = std::make_shared<Job>(job);
    player.NotifyOnceLoaded<JobList>(notice);
}

const std::vector<std::shared_ptr<Job>>& JobsOf(Player& player) {
    return player.Kept<JobList>().schedules;
}

std::shared_ptr<Job> FindJob(Player& player, int id) {
    for (const auto& job : JobsOf(player))
        if (job->uId == id) return job;
    return nullptr;
}

std::shared_ptr<Job> FindJob(Player& player, EScheduleType type) {
    for (const auto& job : JobsOf(player))
        if (job->type == int(type)) return job;
    return nullptr;
}

std::int64_t SecondsLeft(Player& player, const Job& job) {
    // Cutting and truncation both bring the end forward. Started at 1000 for 600 seconds with a
    // truncation of 100, a job has 300 left at 1200. An overdue job gives a negative number.
    return std::int64_t(job.startTimeOffset) + job.duration - job.cutting - job.truncation - player.Now();
}

bool IsLegOfTroop(const Job& job) {
    return job.type == EScheduleType::eTroop || job.type == EScheduleType::eRally;
}

void SpeedUpJob(Player& player, int id, std::int64_t seconds) {
    const auto job = FindJob(player, id);
    if (!job) return;
    // Takes no more than what is left: 500 seconds on a job with 300 left add 300, which leaves 0
    // and finishes it below.
    job->truncation += std::int32_t(std::min(seconds, SecondsLeft(player, *job)));
    NotifyJob(player, *job);
    if (SecondsLeft(player, *job) <= 0)
        FinishJob(player, id);
    else
        NotifyReserveOf(player, *job);
}

void FinishJob(Player& player, int id) {
    CompleteJob(player, id);
    ReportDueAfterAnswer(player, id);
}

void CompleteJob(Player& player, int id) {
    const auto job = FindJob(player, id);
    if (!job) return;
    // Out of the list before the effect runs, so an effect that looks through the jobs no longer
    // finds this one. The pointer held here keeps the record alive for it.
    CancelJob(player, id);
    const auto& effects = Rules::All().jobEnded;
    if (const auto effect = effects.find(EScheduleType(job->type.Value())); effect != effects.end())
        effect->second(player, *job);
}

void CancelJob(Player& player, int id) {
    // An unknown id erases nothing, as FindJob then gives null and StartJob puts no null into the
    // list.
    std::erase(player.Kept<JobList>().schedules, FindJob(player, id));
}

void ReportDue(Player& player, int id) {
    Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY notice;
    notice.ScheduleUid = id;
    player.NotifyOnceLoaded<JobList>(notice);
}

void ReportDueAfterAnswer(Player& player, int id) {
    // Takes the id by value, because the job itself has already left the list by then.
    player.AfterAnswer([&player, id] { ReportDue(player, id); });
}

SERVER_RULES(Job) {
    rules.passTime.push_back(&EndDueJobs);
    rules.Load<Wire::MSG_CL2GS_LOAD_SCHEDULES_REQUEST, JobList>();
}

}  // namespace Standin
