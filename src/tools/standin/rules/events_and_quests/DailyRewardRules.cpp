// What a player gets for being there: the monthly sign-in, the timer reward and the seven-day event.

#include <algorithm>

#include "core/text/ParseInteger.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/QuestSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

// The sign-in.

using Attendance = Wire::MSG_GS2CL_ATTENDANCE_INFO_RESPONSE;

// The list can be null, so callers test it before they read from it.
TableManager::RowList<TableManager::RewardChestSetting> SignInRewards() {
    return TableManager::RewardChestSettings::GetRewardsByRewardId(
        TableManager::ParameterSettings::SingleSetting().SignInReward);
}

// The kept time is cut down to a whole day number, so the hour of the last sign-in does not
// matter.
bool HasSignedToday(Player& player) {
    return player.Kept<Attendance>().rewardTimeOffset / SecondsPerDay == TodayOf(player);
}

/// A full calendar gives way to a new one on the next day.
int DaysSigned(Player& player) {
    // With 30 rewards and 30 days signed, the answer stays 30 until the day is over and is 0 from
    // the next day on. The kept number is not touched here; SignIn writes the new one.
    const int days = player.Kept<Attendance>().days;
    return SignInRewards() && days >= std::ssize(*SignInRewards()) && !HasSignedToday(player) ? 0 : days;
}

EErrorCode DescribeAttendance(Player& player, auto& response) {
    Rules::CopyInto(response, player.Kept<Attendance>());
    // Must follow the copy, which brings the kept number of days with it, even that of a calendar
    // that is already full.
    response.days = DaysSigned(player);
    response.rewardId = TableManager::ParameterSettings::SingleSetting().SignInReward;
    return EErrorCode::eEC_Success;
}

EErrorCode TellAttendance(Player& player, const Wire::MSG_CL2GS_ATTENDANCE_INFO_REQUEST&, Attendance& response) {
    return DescribeAttendance(player, response);
}

EErrorCode SignIn(Player& player, const Wire::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST&,
                  Wire::MSG_GS2CL_ATTENDANCE_REWARD_RESPONSE& response) {
    if (!SignInRewards() || HasSignedToday(player)) return EErrorCode::eEC_Attendance_CanNotRewardToday;
    Attendance& attendance = player.Kept<Attendance>();
    // Days signed so far are also the index of the next reward. After the test above, a full
    // calendar reads as 0, so the index stays within a list that has any rows.
    const auto* const reward = SignInRewards()->at(std::size_t(DaysSigned(player)));
    Give(player, {{reward->ItemIndex, reward->Amount}});
    // Has to come before the time is set. Once today counts as signed, DaysSigned no longer turns
    // a full calendar into 0, and the new one would begin at 31 instead of 1.
    attendance.days = DaysSigned(player) + 1;
    attendance.totalDays += 1;
    attendance.rewardTimeOffset = player.Now();
    return DescribeAttendance(player, response);
}

/// setattendanceday 5: so many days are signed, but not today
EErrorCode SetAttendanceDay(Player& player, std::span<const std::string> words) {
    // Anything but exactly one whole number ends in the same error as a negative one.
    const auto days = words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    if (!days || *days < 0) return EErrorCode::eEC_PM_Command_General_Error;
    player.Kept<Attendance>().days = *days;
    // Time 0 lies on day 0, so HasSignedToday is false on any later day and the next sign-in goes
    // through.
    player.Kept<Attendance>().rewardTimeOffset = 0;
    return EErrorCode::eEC_Success;
}

// The timer reward: gold for each row of its table. After the last it begins again on the next day.

using TimerReward = Wire::MSG_GS2CL_TIMER_REWARD_INFO_RESPONSE;

void OfferTimerReward(Player& player, int index) {
    // The old offer is replaced even when the table has no row for the index. The info then stays
    // without an offer, which the other timer functions recognise by an index that is not above 0.
    const auto info = player.Kept<TimerReward>().info = std::make_shared<Wire::TimerRewardInfo>();
    if (const auto* const row = TableManager::TimerRewardSettings::Get(index)) {
        const auto* const amount = TableManager::LevelFunctionSettings::GetSettingByTypeAndLevel(
            row->LevelFunctionType, ProfileOf(player).Level);
        info->indexId = index;
        info->itemId = GoldItem;
        // A level without a row of its own still earns 1 gold.
        info->amount = amount ? amount->Value1 : 1;
        // The wait begins when the reward is offered, so each one starts its time only after the
        // one before has been taken.
        info->availableTime = player.Now() + player.GetServer().JobSeconds(row->Time);
    }
    Wire::MSG_GS2CL_TIMER_REWARD_NOTIFY notice;
    notice.info = info;
    player.NotifyOnceLoaded<TimerReward>(notice);
}

void RenewTimerReward(Player& player) {
    const auto& info = player.Kept<TimerReward>().info;
    // An open offer is left alone, and so is an empty one on the day when the last reward was
    // taken. What remains is a player without any info yet or one whose day has changed, and both
    // begin at row 1.
    if (info && (info->indexId > 0 || player.Number("day of timer reward") == TodayOf(player))) return;
    OfferTimerReward(player, 1);
}

EErrorCode TakeTimerReward(Player& player, const Wire::MSG_CL2GS_TIMER_REWARD_RECEIVE_REQUEST&,
                           Wire::MSG_GS2CL_TIMER_REWARD_RECEIVE_RESPONSE&) {
    // A copy of the pointer, so that the old offer outlives its replacement by OfferTimerReward.
    const auto info = player.Kept<TimerReward>().info;
    if (!info || info->indexId <= 0) return EErrorCode::eEC_TimerReward_NotReward;
    if (player.Now() < info->availableTime) return EErrorCode::eEC_TimerReward_NotYetReceive;
    Give(player, {{info->itemId, info->amount}});
    // Written with each reward, but it counts only after the last one, when RenewTimerReward waits
    // for another day.
    player.Number("day of timer reward") = TodayOf(player);
    OfferTimerReward(player, info->indexId + 1);
    return EErrorCode::eEC_Success;
}

// The seven-day event.

using SevenDays = Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE;
using TableManager::SevenDaysEvenSettings;

// Both are the last days on which claims still pass, since only a greater day is refused. Boxes
// can thus be opened for four days after the tasks have closed.
constexpr int LastDayOfTasks = 9, LastDayOfBoxes = 13;

void BeginSevenDays(Player& player) {
    // Keeping a blank record drops the claimed tasks and opened boxes too, so the start has to be
    // set after it.
    player.Keep(SevenDays());
    player.Kept<SevenDays>().startTimeOffset = player.Now();
}

// Days are spans of 24 hours from the player's own start, not calendar days, and count from 1:
// second 86399 is still day 1 and second 86400 begins day 2.
int DayOfEvent(Player& player) {
    return (player.Now() - player.Kept<SevenDays>().startTimeOffset) / SecondsPerDay + 1;
}

enum class TaskDone { ByDeeds, ByGold };

// Shared by claiming and buying, which differ only in the last test before the reward. An event id
// counts as invalid when either its task or the task's quest is not in the tables.
EErrorCode RewardTask(Player& player, int eventId, TaskDone how) {
    const auto* const task = SevenDaysEvenSettings::Get(eventId);
    const auto* const quest = task ? TableManager::QuestSettings::Get(task->QuestID) : nullptr;
    auto& claimed = player.Kept<SevenDays>().rewardEventId;
    if (!quest) return EErrorCode::eEC_SevenDays_InvalidEventId;
    if (DayOfEvent(player) > LastDayOfTasks) return EErrorCode::eEC_SevenDays_EventIsOver;
    if (DayOfEvent(player) < task->OpenDays) return EErrorCode::eEC_SevenDays_NotOpenDays;
    if (std::ranges::count(claimed, eventId) > 0) return EErrorCode::eEC_SevenDays_EventHasReward;
    if (how == TaskDone::ByDeeds && !ProgressInGroup(player, quest->Condition).IsMet())
        return EErrorCode::eEC_Quest_NotFinished;
    // Payment comes after all other tests, so a task that is over, not yet open or already claimed
    // costs nothing. A failed payment leaves the task unclaimed.
    if (how == TaskDone::ByGold)
        if (const auto result = Pay(player, {{GoldItem, task->Spend}}); result != EErrorCode::eEC_Success)
            return result;
    // The kept id bars a second claim, and OpenTreasureBox adds up its points from the same list.
    claimed.push_back(eventId);
    GiveReward(player, quest->RewardIndex);
    return EErrorCode::eEC_Success;
}

EErrorCode ClaimTask(Player& player, const Wire::MSG_CL2GS_SEVENDAYS_REWARD_EVENT_REQUEST& request,
                     Wire::MSG_GS2CL_SEVENDAYS_REWARD_EVENT_RESPONSE& response) {
    response.eventId = request.eventId;
    return RewardTask(player, request.eventId, TaskDone::ByDeeds);
}

EErrorCode BuyTask(Player& player, const Wire::MSG_CL2GS_SEVENDAYS_GOLD_FINISH_REQUEST& request,
                   Wire::MSG_GS2CL_SEVENDAYS_GOLD_FINISH_RESPONSE& response) {
    response.eventId = request.eventId;
    return RewardTask(player, request.eventId, TaskDone::ByGold);
}

EErrorCode OpenTreasureBox(Player& player, const Wire::MSG_CL2GS_SEVENDAYS_REWARD_GIFT_REQUEST& request,
                           Wire::MSG_GS2CL_SEVENDAYS_REWARD_GIFT_RESPONSE& response) {
    const auto* const box = TableManager::LevelFunctionSettings::GetSettingByTypeAndLevel(
        int(TableManager::LevelFunctionType::ChestOfSevenDayActivity), request.giftLevel);
    SevenDays& event = player.Kept<SevenDays>();
    // The row must be of the very level that was asked for; a row of another level is refused like
    // a missing one.
    if (!box || box->Level != request.giftLevel) return EErrorCode::eEC_SevenDays_InvalidGiftLevel;
    if (DayOfEvent(player) > LastDayOfBoxes) return EErrorCode::eEC_SevenDays_RewardIsOver;
    if (std::ranges::count(event.rewardGiftLevel, box->Level) > 0) return EErrorCode::eEC_SevenDays_GiftHasReward;
    // Points are not kept but summed from the claimed tasks each time, and opening a box does not
    // spend them: 30 points open both a box at 10 and one at 30. A task that has left the table
    // adds nothing.
    int points = 0;
    for (const int id : event.rewardEventId)
        if (const auto* const task = SevenDaysEvenSettings::Get(id)) points += task->EarnPoints;
    if (points < box->Value1) return EErrorCode::eEC_SevenDays_ScoreNotEnough;
    event.rewardGiftLevel.push_back(box->Level);
    // In these rows the first value is the points that are needed and the second one is the
    // reward.
    GiveReward(player, box->Value2);
    response.giftLevel = request.giftLevel;
    return EErrorCode::eEC_Success;
}

/// resetsevendays: the event begins anew
EErrorCode RestartSevenDays(Player& player, std::span<const std::string>) {
    BeginSevenDays(player);
    Wire::MSG_GS2CL_SEVENDAYS_UPDATE_NOTIFY notice;
    notice.startTimeOffset = player.Now();
    player.Notify(notice);
    player.Notify(Wire::MSG_GS2CL_CLEAR_ALL_REWARD_NOTIFY());
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(DailyReward) {
    rules.On(&TellAttendance);
    rules.On(&SignIn);
    rules.commands["setattendanceday"] = &SetAttendanceDay;
    rules.commands["resetattendance"] = [](Player& player, auto) {
        // Clears the total of days as well, which setattendanceday leaves as it is.
        player.Keep(Attendance());
        return EErrorCode::eEC_Success;
    };

    // This also makes the very first offer, so the timer needs no step for new accounts.
    rules.passTime.push_back(&RenewTimerReward);
    rules.Load<Wire::MSG_CL2GS_TIMER_REWARD_INFO_REQUEST, TimerReward>();
    rules.On(&TakeTimerReward);

    rules.newAccount.push_back(&BeginSevenDays);
    rules.Load<Wire::MSG_CL2GS_SEVENDAYS_INFO_REQUEST, SevenDays>();
    rules.On(&ClaimTask);
    rules.On(&BuyTask);
    rules.On(&OpenTreasureBox);
    rules.commands["resetsevendays"] = &RestartSevenDays;
}

}  // namespace Standin
