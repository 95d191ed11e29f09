#pragma once

// What ActivitySystem announces once it has taken a message in.

#include <memory>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Store.h"

class ActivityInfos;

// The records are the subsystem's own and go on changing.
EVENT(ActivityListUpdateEvent, (std::shared_ptr<const ActivityInfos>)activityInfos);
EVENT(ActivityNewActivityEvent, (std::shared_ptr<const ActivityInfos>)activityInfos);

/// Also for an activity that the client does not know.
class ActivityStatusChangeEvent : public CommonUtility::EventSystem::EventBase<ActivityStatusChangeEvent> {
public:
    int ActivityId = 0;
    Wire::EClientActivityStatus Status{};
    int EndStatusTime = 0;

    /// The notice must name an activity.
    static auto Allocate(const Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY& notify) {
        auto event = EventBase::Allocate();
        event->ActivityId = notify.info->id;
        event->Status = notify.info->status;
        event->EndStatusTime = notify.info->endStatusTime;
        return event;
    }
};

EVENT(ActivityUpdateScoreEvent, (std::shared_ptr<const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERSONAL_SCORE_NOTIFY>)Notify);

/// A chest was collected; the state has a bit for each.
EVENT(ActivityReceivedChangeEvent, (int)activityId, (int)receivedState);

EVENT(ActivityRankResponseEvent, (std::shared_ptr<const Wire::MSG_GS2CL_ACTIVITY_LOAD_RANK_RESPONSE>)response,
      (int)ActivityId);

/// The scores of the alliance's members. Later answers change the same list.
EVENT(ActivityMemberRankResponseEvent, (int)ActivityId,
      (std::shared_ptr<const std::vector<std::shared_ptr<Wire::MemberScore>>>)MemberList);

/// Also after a time-out, which leaves the wonders as they were.
EVENT(WonderListResponseEvent);
EVENT(WonderRankResponseEvent, (std::shared_ptr<const Wire::MSG_GS2CL_WONDER_LOAD_RANK_BOARD_RESPONSE>)response);

/// The quests of an activity that were asked for are there.
EVENT(PeriodicQuestInfoResponse);
EVENT(PeriodicQuestRewardResponse,
      (std::shared_ptr<const Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE>)Response);
EVENT(PeriodicQuestUpdateNotify, (std::shared_ptr<const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERIOD_QUEST_NOTIFY>)Notify);
