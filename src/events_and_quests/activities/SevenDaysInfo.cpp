/*
 * Derives the day, the phase, the points and the number of waiting rewards of the seven-day event
 * from its start time, the clock and what was collected. The level in the list row decides which
 * boxes are finished. That row is made on first use and then kept, so each change to the collected
 * events has to end in UpdateListedScore.
 */
#include "events_and_quests/activities/SevenDaysInfo.h"

#include <algorithm>
#include <utility>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "services/time/WireDate.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/player/QuestSettings.h"

namespace {

constexpr int SecondsOfDay = 86400;

/// Toward zero.
int WholeDaysSince(std::int64_t start) {
    // 129600 seconds after the start give 1, and 43200 seconds before it give 0.
    return int((Utility::Time::WireTimeNow() - start) / SecondsOfDay);
}

}  // namespace

SevenDaysInfo::SevenDaysInfo() {
    // The rows that make the boxes also give the scores of the levels, in the same order.
    for (const auto* const row : _boxInfo.BoxSettings()) _levelScores.push_back(row->Value1);
    UpdateDate();
}

bool SevenDaysInfo::IsExpired(std::int64_t startTime) {
    HOTFIX_STATIC(SevenDaysInfo, IsExpired, startTime);
    return WholeDaysSince(startTime) >= TotalDurationDays;
}

void SevenDaysInfo::UpdateDate() {
    HOTFIX(UpdateDate);
    // The day of the start counts as 1, so one and a half days after it this is 2.
    _nowDay = WholeDaysSince(_startTime) + 1;
}

int SevenDaysInfo::NowDays() {
    HOTFIX(NowDays);
    UpdateDate();
    return _nowDay;
}

ActivityStatus SevenDaysInfo::Status() {
    HOTFIX(Status);
    const int days = WholeDaysSince(_startTime);
    // Both limits are exclusive: with exactly ProgressDays whole days gone, the finalization has
    // begun.
    return days < ProgressDays        ? ActivityStatus::InProgress
           : days < TotalDurationDays ? ActivityStatus::Finaliztion
                                      : ActivityStatus::Unavailable;
}

std::int64_t SevenDaysInfo::EndStatusTime() {
    HOTFIX(EndStatusTime);
    // Gives the end of the current phase. Once the event is unavailable no phase is left, and the
    // end computed last is returned.
    if (const ActivityStatus status = Status(); status != ActivityStatus::Unavailable)
        _endStatusTime =
            _startTime + SecondsOfDay * (status == ActivityStatus::InProgress ? ProgressDays : TotalDurationDays);
    return _endStatusTime;
}

std::int64_t SevenDaysInfo::GetNextDayTime() {
    HOTFIX(GetNextDayTime);
    // NowDays counts from 1, so the product reaches the start of the following day: on day 3 it is
    // 259200 seconds after the start, where day 4 begins.
    return _startTime + SecondsOfDay * NowDays();
}

bool SevenDaysInfo::IsSameDay() {
    HOTFIX(IsSameDay);
    const int day = NowDays();
    // Each call stores the day and compares it with that of the call before. The first call on a
    // new day gives false and the next one true, so one caller uses up the change for any other.
    return std::exchange(_lastAskedDay, day) == day;
}

int SevenDaysInfo::GetCurrentPoint() const {
    HOTFIX(GetCurrentPoint);
    int points = 0;
    for (const int id : _eventRewardReceivedList) {
        // An id that the table lacks is logged and adds no points.
        if (const auto* const row = TableManager::SevenDaysEvenSettings::Get(id))
            points += row->EarnPoints;
        else
            Debug::LogErrorFormat("SevenDaysEvenSetting ID:{0} doesn't exist", id);
    }
    return points;
}

bool SevenDaysInfo::IsEventRewardReceived(int eventId) const {
    HOTFIX(IsEventRewardReceived, eventId);
    return std::ranges::count(_eventRewardReceivedList, eventId) > 0;
}

int SevenDaysInfo::GetFinishQuestCount(int day) const {
    HOTFIX(GetFinishQuestCount, day);
    return TableManager::SevenDaysEvenSettings::GetFinishQuestCount(day, _eventRewardReceivedList);
}

int SevenDaysInfo::GetAlertCount() {
    HOTFIX(GetAlertCount);
    const int today = NowDays();
    const ActivityStatus status = Status();
    if (status == ActivityStatus::Unavailable) return 0;
    int count = 0;
    // Quests count only while the event is in progress, and only for days that have begun. In the
    // finalization just the boxes are left.
    if (status == ActivityStatus::InProgress)
        for (int day = 1; day <= std::min(today, ActivityDays); ++day) count += GetFinishQuestCount(day);
    // Goes through GetBoxInfoByLevel instead of reading the box directly, because that lookup
    // turns a box whose level is reached into a finished one.
    for (const auto& [level, box] : _boxInfo) count += GetBoxInfoByLevel(level)->State() == TreasureBoxState::Finish;
    return count;
}

std::shared_ptr<SevenDaysBoxInfo> SevenDaysInfo::GetBoxInfoByLevel(int level) {
    HOTFIX(GetBoxInfoByLevel, level);
    // ListItemInfo makes the row if there is none yet, so a level is at hand even before the list
    // was shown.
    return _boxInfo.GetBoxInfoByLevel(ListItemInfo()->ScoreInfo()->CurrentLevel, level);
}

std::shared_ptr<ActivityListInfo> SevenDaysInfo::ListItemInfo() {
    HOTFIX(ListItemInfo);
    // The first call builds the row with its status and end already set. Later calls refresh the
    // same object, so those who hold it see the new values; its score is left to
    // UpdateListedScore.
    if (!_listItemInfo) return _listItemInfo = GetListInfo();
    UpdateDate();
    _listItemInfo->UpdateStatus(Status());
    _listItemInfo->EndStatusTime = EndStatusTime();
    return _listItemInfo;
}

std::shared_ptr<ActivityListInfo> SevenDaysInfo::GetListInfo() {
    HOTFIX(GetListInfo);
    const auto row = std::make_shared<ActivityListInfo>(Score(), _levelScores, Status());
    row->ItemType = ActivityItemType::SevenDays;
    row->Name = "SevenDaysEvent_Title";
    row->EndStatusTime = EndStatusTime();
    row->IconResourceId = 85013;
    return row;
}

void SevenDaysInfo::Load(const Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE& response) {
    HOTFIX(Load, response);
    // A response without a start time keeps the one known.
    if (response.startTimeOffset.Specified()) _startTime = response.startTimeOffset;
    _eventRewardReceivedList = response.rewardEventId;
    _boxInfo.Load(response.rewardGiftLevel);
    UpdateDate();
    UpdateListedScore();  // the answer to a claim may have been lost with the last connection
}

void SevenDaysInfo::Load(const Wire::MSG_GS2CL_SEVENDAYS_UPDATE_NOTIFY& notify) {
    HOTFIX(Load, notify);
    // Only the start time is taken from a notify, so without one nothing changes.
    if (!notify.startTimeOffset.Specified()) return;
    _startTime = notify.startTimeOffset;
    UpdateDate();
}

void SevenDaysInfo::AddRewardedEvent(int eventId) {
    HOTFIX(AddRewardedEvent, eventId);
    // A second entry would count the points of the event twice in GetCurrentPoint.
    if (!IsEventRewardReceived(eventId)) _eventRewardReceivedList.push_back(eventId);
    UpdateListedScore();
}

void SevenDaysInfo::AddRewardedGift(int level) {
    HOTFIX(AddRewardedGift, level);
    // Points come from events alone, so a collected box leaves the listed score as it is.
    _boxInfo.Add(level);
}

void SevenDaysInfo::Clear() {
    HOTFIX(Clear);
    _boxInfo.Clear();
    _eventRewardReceivedList.clear();
    // Has to follow the clearing of the events, so that the row does not keep the old score and
    // level.
    UpdateListedScore();
}

void SevenDaysInfo::UpdateListedScore() {
    // Without a row there is nothing to correct, since GetListInfo reads the score when it makes
    // one.
    if (_listItemInfo) _listItemInfo->ScoreInfo()->UpdateScore(Score());
}
