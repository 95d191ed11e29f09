#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "events/properties/SubscribableField.h"
#include "events_and_quests/activities/ActivityInfos.h"

class MarqueeManager;
class PeriodicQuestList;
class SevenDaysInfo;
class TimerRewardInfoBind;

/// Keeps the timed activities with their quests, the wonders, the seven-day event and the timer reward, and hands the
/// server's announcements to the marquee. Only the server's messages change them, and each change is announced
/// (ActivityEvents.h). It is ready once the list of activities is answered.
class ActivitySystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ActivitySystem;

    ActivitySystem() : NetworkSubsystemBase(SystemId) {}

    const ActivityInfos& ActivityInfo() const { return *_activityInfo; }
    /// Fills the list anew, with those of this status or of any, and then the seven-day event whatever its status.
    bool GetActivityList(ActivityInfos::Rows& list, std::optional<Wire::EClientActivityStatus> status = {}) const;
    // Null until the server has told of them.
    std::shared_ptr<PeriodicQuestList> GetPeriodicActivity(int activityId) const;
    const std::shared_ptr<::SevenDaysInfo>& SevenDaysInfo() const { return _sevenDaysInfo; }
    const std::shared_ptr<TimerRewardInfoBind>& TimerReward() const { return _timerReward; }

    // Wonders, by their world building.
    /// Null unless it is complete.
    std::shared_ptr<const Wire::WonderRankInfo> GetWonderInfo(int buildingId) const;
    bool IsConstructingWonder(int buildingId) const;
    bool IsDuringWonderActivity() const;

    // The rewards that wait.
    /// Of all, as last counted; published as SevenDayNotify.
    const CommonUtility::EventSystem::SubscribableField<int>& SevenDaysCount() const { return _sevenDaysCount; }
    void RecountActivityHintsCount();
    int GetPeriodicCount(int activityId) const;
    /// With those of the activities inside it.
    int GetNestectedCount(int activityId) const;

    // Requests.
    void RequestWonderList();
    void RequestWonderRank(int buildingID);
    void RequestMemberRank(int activityId);
    void RequestActivityRank(int activityId);
    /// Quests that are known are announced without asking the server.
    void ReqeustPeriodicQuest(int activityId);
    void ReqeustPeriodicQuestReward(int activityId, int questId);
    /// Levels count from 1.
    void RequestGetActivityReward(int activityId, int level);
    void RequestGetActivityRankReward(int activityId);
    void RequestTimerRewardInfo();
    /// Too early, a hint tells the time that is left.
    void RequestGetTimerReward();
    void RequestScrollingTextInfo();
    void RequestSevenDaysGift(int giftLevel);
    void RequestSevenDaysEvent(int eventId);
    /// For gold.
    void RequestSevenDaysInstantFinishEvent(int eventId);

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using MemberScores = std::vector<std::shared_ptr<Wire::MemberScore>>;

    void RequestActivity();
    template <class Request>
    void RequestAbout(int activityId);
    void OnRecvActivityResponse(const Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE& response);
    /// Tells of a phase that began without a connection.
    void AnnounceMissedPhase(const Wire::ClientActivityInfo& before);
    void OnRecvStatusChangeNotify(const Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY& notify);
    void OnRecvUpdatePersonalScoreNotify(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERSONAL_SCORE_NOTIFY& notify);
    void OnRecvNewActivityNotify(const Wire::MSG_GS2CL_ACTIVITY_NEW_ACTIVITY_NOTIFY& notify);
    void OnActivityGetRewardResponse(const Wire::MSG_GS2CL_ACTIVITY_GET_REWARD_RESPONSE& response);
    void OnActivityGetRankRewardResponse(const Wire::MSG_GS2CL_ACTIVITY_GET_RANK_REWARD_RESPONSE& response);
    void NoteCollected(int activityId, int receivingStatus);
    void OnRecvActivityRankResponse(const Wire::MSG_GS2CL_ACTIVITY_LOAD_RANK_RESPONSE& response);
    void OnRecvMemberRankResponse(const Wire::MSG_GS2CL_ACTIVITY_LOAD_MEMBER_RANK_RESPONSE& response);
    void OnRecvPeriodicQuestInfoResponse(const Wire::MSG_GS2CL_ACTIVITY_PERIOD_QUEST_INFO_RESPONSE& response);
    void OnRecvPeriodicQuestRewardResponse(const Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE& response);
    void OnRecvPeriodicUpdateNotify(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERIOD_QUEST_NOTIFY& notify);
    void OnRecvWonderListResponse(const Wire::MSG_GS2CL_WONDER_LOAD_COMPLETE_LIST_RESPONSE& response);
    void OnRecvBuildWonderRankResponse(const Wire::MSG_GS2CL_WONDER_LOAD_RANK_BOARD_RESPONSE& response);
    void OnRecvWonderCompleteNotify(const Wire::MSG_GS2CL_WONDER_COMPLETE_NOTIFY& notify);
    void OnScrollingTextInfo(const Wire::MSG_GS2CL_SCROLLING_TEXT_LOAD_RESPONSE& response);
    void OnScrollingTextNotify(const Wire::MSG_GS2CL_SHOW_SCROLLING_TEXT_NOTIFY& notify);
    void Scroll(const Wire::ScrollingText& text);

    // ActivitySystemRewards.cpp
    void OnTimerRewardInfoResponse(const Wire::MSG_GS2CL_TIMER_REWARD_INFO_RESPONSE& response);
    void OnTimerRewardNotify(const Wire::MSG_GS2CL_TIMER_REWARD_NOTIFY& notify);
    void OnGetTimerRewardResponse(const Wire::MSG_GS2CL_TIMER_REWARD_RECEIVE_RESPONSE& response);
    /// False when the message holds none.
    bool TakeTimerReward(const Wire::TimerRewardInfo* info);
    void RequestSevenDaysInfo();
    void OnRecvSevenDaysInfoResponse(const Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE& response);
    void OnRecvSevenDaysRewardGiftResponse(const Wire::MSG_GS2CL_SEVENDAYS_REWARD_GIFT_RESPONSE& response);
    void OnRecvSevenDaysRewardEventResponse(const Wire::MSG_GS2CL_SEVENDAYS_REWARD_EVENT_RESPONSE& response);
    void OnRecvSevenDayInstantFinishResponse(const Wire::MSG_GS2CL_SEVENDAYS_GOLD_FINISH_RESPONSE& response);
    void OnRecvSevenDayUpdateNotify(const Wire::MSG_GS2CL_SEVENDAYS_UPDATE_NOTIFY& notify);
    void OnRecvSevenDayClearAllNotify(const Wire::MSG_GS2CL_CLEAR_ALL_REWARD_NOTIFY& notify);
    void NoteSevenDaysEvent(int eventId);

    CommonUtility::EventSystem::SubscribableField<int> _sevenDaysCount;
    /// Shared with the events that carry it.
    const std::shared_ptr<ActivityInfos> _activityInfo = std::make_shared<ActivityInfos>();
    std::shared_ptr<::SevenDaysInfo> _sevenDaysInfo;
    // By activity. Both outlast a connection, and end when their activity closes.
    std::map<int, std::shared_ptr<PeriodicQuestList>> _periodicQuests;
    std::set<int> _oldPeriodicQuests;  ///< the activities whose quests are those of an earlier connection
    std::map<int, std::shared_ptr<MemberScores>> _memberRankDic;
    std::map<int, std::shared_ptr<const Wire::WonderRankInfo>> _buildingIdToWonderInfo;
    std::vector<int> _constructingWonder;
    std::shared_ptr<TimerRewardInfoBind> _timerReward;
    Engine::Ref<MarqueeManager> _usedMarquee;
};
