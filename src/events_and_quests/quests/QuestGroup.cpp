/*
 * Merges the server's messages into one list of quests keyed by id. The first load, rewards and
 * notices all go through Take, which updates quest by quest, so a quest that a message does not
 * mention stays as it was. The count and the recommended quest are handled with each message too.
 */
#include "events_and_quests/quests/QuestGroup.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"

template <class Message>
void QuestGroup::Take(const Message& message) {
    for (const Quest& quest : message.questState) Update(quest);
    UnCollectedCount = message.totalfinished;
    SetOutsideQuest(message.outsideQuest.get());
}

QuestGroup::QuestGroup(const Wire::MSG_GS2CL_QUEST_INFO_RESPONSE& response) {
    Take(response);
}

void QuestGroup::Update(const Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE& response) {
    HOTFIX(Update, response);
    Take(response);
}

void QuestGroup::Update(const Wire::MSG_GS2CL_QUEST_INFO_NOTIFY& notify) {
    HOTFIX(Update, notify);
    Take(notify);
}

void QuestGroup::Update(const Quest& quest) {
    HOTFIX(Update, quest);
    // The state eNone is the order to remove a quest; for an id that is not in the list, erase
    // does nothing.
    if (quest->state == EQuestState::eNone)
        _questList.erase(quest->questId.Value());
    else
        _questList[quest->questId] = quest;
}

void QuestGroup::SetOutsideQuest(const Wire::OutsideQuest* outsideQuest) {
    HOTFIX(SetOutsideQuest, outsideQuest);
    // A message may bring isFinished without an id. It then keeps the recommended quest and
    // changes only its Finished; null, or an id given as 0, clears it.
    const bool isOnlyFlag = outsideQuest && !outsideQuest->questId.Specified() && outsideQuest->isFinished.Specified();
    if (outsideQuest && outsideQuest->questId > 0) {
        if (!_outsideQuestInfo) _outsideQuestInfo = {.QuestType = OutsideQuestType::Achievement};
        _outsideQuestInfo->ID = outsideQuest->questId;
    } else if (!isOnlyFlag) {
        _outsideQuestInfo.reset();
    }
    // No null check is needed for outsideQuest: null has reset _outsideQuestInfo just above, so
    // the first test already fails.
    if (_outsideQuestInfo && outsideQuest->isFinished.Specified())
        _outsideQuestInfo->Finished = outsideQuest->isFinished;
}

std::optional<OutsideQuestInfo> QuestGroup::GetGuidanceQuest() const {
    HOTFIX(GetGuidanceQuest);
    return _outsideQuestInfo;
}

QuestGroup::Quest QuestGroup::Get(EQuestState state) const {
    HOTFIX(Get, state);
    for (const auto& [id, quest] : _questList)
        if (quest->state == state) return quest;
    return nullptr;
}

std::vector<QuestGroup::Quest> QuestGroup::Get() const {
    HOTFIX(Get);
    std::vector<Quest> quests;
    for (const auto& [id, quest] : _questList) quests.push_back(quest);
    return quests;
}
