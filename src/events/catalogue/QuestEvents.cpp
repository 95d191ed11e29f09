/*
 * Builds the event for a selected quest row, with Allocate filling the row's index and quest id
 * through the public setters, so that a script that replaces a setter also has its say over newly
 * allocated events.
 */
#include "events/catalogue/QuestEvents.h"

#include "engine/script/Hotfix.h"

using CommonUtility::EventSystem::Counted;

Counted<QuestItemClickEvent> QuestItemClickEvent::Allocate(int listIndex, int questId) {
    HOTFIX_STATIC(QuestItemClickEvent, Allocate, listIndex, questId);
    auto event = EventBase::Allocate();
    event->SetListIndex(listIndex);
    event->SetQuestId(questId);
    return event;
}

int QuestItemClickEvent::ListIndex() const {
    HOTFIX(ListIndex);
    return _listIndex;
}

void QuestItemClickEvent::SetListIndex(int listIndex) {
    HOTFIX(SetListIndex, listIndex);
    _listIndex = listIndex;
}

int QuestItemClickEvent::QuestId() const {
    HOTFIX(QuestId);
    return _questId;
}

void QuestItemClickEvent::SetQuestId(int questId) {
    HOTFIX(SetQuestId, questId);
    _questId = questId;
}
