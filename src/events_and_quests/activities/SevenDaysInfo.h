#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "events_and_quests/activities/SevenDaysBoxInfos.h"
#include "protocol/messages/Forward.h"

class ActivityListInfo;

/// The event of a player's first days: each day opens quests, whose points open boxes. Its days are periods of 24 hours
/// from its start. Times count as in messages.
class SevenDaysInfo {
public:
    static constexpr int ProgressDays = 9;
    static constexpr int ReceivedDays = 4;  ///< after those, for opening boxes
    static constexpr int ActivityDays = 7;  ///< that have quests
    static constexpr int TotalDurationDays = ProgressDays + ReceivedDays;

    static bool IsExpired(std::int64_t startTime);

    SevenDaysInfo();

    std::int64_t StartTime() const { return _startTime; }
    // The clock.
    ActivityStatus Status();
    /// From 1.
    int NowDays();
    /// Once the event is over, what it answered last.
    std::int64_t EndStatusTime();
    std::int64_t GetNextDayTime();
    /// Whether the event's day is still the one of the last call.
    bool IsSameDay();

    int Score() const { return GetCurrentPoint(); }
    int GetCurrentPoint() const;
    bool IsEventRewardReceived(int eventId) const;
    /// Those of the day whose reward waits.
    int GetFinishQuestCount(int day) const;
    /// The rewards that wait now; none once the event is over.
    int GetAlertCount();
    /// Null for a level without one.
    std::shared_ptr<SevenDaysBoxInfo> GetBoxInfoByLevel(int level);
    /// Its row in the lists of activities, made once. Each call brings it up to date.
    std::shared_ptr<ActivityListInfo> ListItemInfo();
    /// A new one.
    std::shared_ptr<ActivityListInfo> GetListInfo();

    // For ActivitySystem.
    void Load(const Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE& response);
    void Load(const Wire::MSG_GS2CL_SEVENDAYS_UPDATE_NOTIFY& notify);
    void AddRewardedEvent(int eventId);
    void AddRewardedGift(int level);
    /// Nothing is claimed any more.
    void Clear();

private:
    void UpdateDate();
    void UpdateListedScore();

    std::int64_t _startTime = 70187584;
    std::int64_t _endStatusTime = 0;
    int _nowDay = 0;
    int _lastAskedDay = 0;  ///< by IsSameDay
    std::vector<int> _eventRewardReceivedList;
    std::vector<int> _levelScores;
    std::shared_ptr<ActivityListInfo> _listItemInfo;
    SevenDaysBoxInfos _boxInfo;
};
