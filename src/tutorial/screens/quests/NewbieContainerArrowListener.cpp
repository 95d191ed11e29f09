/*
 * Answers false while the container lists a quest whose reward was taken, and otherwise leaves the
 * decision to ScrollRectListener.
 */
#include "tutorial/screens/quests/NewbieContainerArrowListener.h"

#include "engine/script/Hotfix.h"
#include "tutorial/screens/quests/NewbieQuestContainer.h"

ENGINE_COMPONENT(NewbieContainerArrowListener);

bool NewbieContainerArrowListener::CheckSendIsNotBottom(bool isBottom) {
    HOTFIX(CheckSendIsNotBottom, isBottom);
    return !containter->HasAwardedQuest() && ScrollRectListener::CheckSendIsNotBottom(isBottom);
}
