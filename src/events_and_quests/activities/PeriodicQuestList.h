#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"

/// One quest of an activity.
class PeriodicQuest {
public:
    explicit PeriodicQuest(const Wire::PeriodQuest& record);

    int Progress = 0;
    int QuestId;
    bool IsReward = false;  ///< it was claimed

    /// Takes the progress and the claim where they are present.
    void Load(const Wire::PeriodQuest& record);
    void SetRewarded();
};

/// The quests of one activity. Messages about others than these change nothing.
class PeriodicQuestList {
public:
    explicit PeriodicQuestList(const std::vector<std::shared_ptr<Wire::PeriodQuest>>& records);

    std::vector<std::shared_ptr<PeriodicQuest>> QuestList;

    void Load(const Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE& response);
    void Load(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERIOD_QUEST_NOTIFY& notify);
};
