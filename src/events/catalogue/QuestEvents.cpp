#include "events/catalogue/QuestEvents.h"

using CommonUtility::EventSystem::Counted;

Counted<QuestItemClickEvent> QuestItemClickEvent::Allocate(int listIndex, int questId) {
    auto event = EventBase::Allocate();
    event->SetListIndex(listIndex);
    event->SetQuestId(questId);
    return event;
}

int QuestItemClickEvent::ListIndex() const {
    return _listIndex;
}

void QuestItemClickEvent::SetListIndex(int listIndex) {
    _listIndex = listIndex;
}

int QuestItemClickEvent::QuestId() const {
    return _questId;
}

void QuestItemClickEvent::SetQuestId(int questId) {
    _questId = questId;
}
