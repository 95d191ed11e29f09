/*
 * Starts the quest list from the top whenever the page is enabled, and on Refresh renews it in
 * place.
 */
#include "events_and_quests/screens/quests/QuestPanel.h"

#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/quests/GovermentListContentFiller.h"
#include "events_and_quests/screens/quests/GovermentRewardPanel.h"

ENGINE_COMPONENT(QuestPanel);

void QuestPanel::OnEnabled() {
    HOTFIX(OnEnabled);
    ListContentFiller->Show();
}

void QuestPanel::Refresh() {
    HOTFIX(Refresh);
    ListContentFiller->Refresh();
}
