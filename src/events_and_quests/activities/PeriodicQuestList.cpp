/*
 * Keeps the quests of an activity as objects of their own, made once from the server's records.
 * Later messages are matched by quest id and change these objects in place, so whoever holds one
 * sees the change.
 */
#include "events_and_quests/activities/PeriodicQuestList.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"

PeriodicQuest::PeriodicQuest(const Wire::PeriodQuest& record) : QuestId(record.questId) {
    Load(record);
}

void PeriodicQuest::Load(const Wire::PeriodQuest& record) {
    HOTFIX(Load, record);
    // A field that is absent keeps its value, so a record with progress alone does not undo a
    // claim. In a new quest the defaults 0 and false remain.
    if (record.value.Specified()) Progress = record.value;
    if (record.isReward.Specified()) IsReward = record.isReward;
}

void PeriodicQuest::SetRewarded() {
    HOTFIX(SetRewarded);
    IsReward = true;
}

PeriodicQuestList::PeriodicQuestList(const std::vector<std::shared_ptr<Wire::PeriodQuest>>& records) {
    for (const auto& record : records) QuestList.push_back(std::make_shared<PeriodicQuest>(*record));
}

// Marks the claim only; the progress stays.
void PeriodicQuestList::Load(const Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE& response) {
    HOTFIX(Load, response);
    for (const auto& quest : QuestList)
        if (quest->QuestId == response.questId) quest->SetRewarded();
}

void PeriodicQuestList::Load(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERIOD_QUEST_NOTIFY& notify) {
    HOTFIX(Load, notify);
    for (const auto& quest : QuestList)
        if (notify.periodQuest && quest->QuestId == notify.periodQuest->questId) quest->Load(*notify.periodQuest);
}
