/*
 * Decides whether the golden quest page shows its content or a notice that it is not open yet. The
 * state of one tutorial chapter settles this each time the page is enabled or Refresh is called.
 */
#include "events_and_quests/screens/quests/GoldenQuestPanel.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/quests/GoldenQuestDetail.h"
#include "protocol/messages/Store.h"
#include "tutorial/NewbieSystem.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GoldenQuestPanel);

void GoldenQuestPanel::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
}

void GoldenQuestPanel::Refresh() {
    HOTFIX(Refresh);
    constexpr int OpeningChapter = 10;
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    const auto chapter = tutorial ? tutorial->NewbieQuests().GetChapterState(OpeningChapter) : nullptr;
    // Without the tutorial system or the chapter the page counts as closed; a chapter in any state
    // but eUnfinished opens it.
    const bool isOpen = chapter && chapter->state != ENewbieQuestFinishState::eUnfinished;
    NotOpenDesc->SetActive(!isOpen);
    GoldenQuestDtal->GetObject().SetActive(isOpen);
    ListScroolRect->GetObject().SetActive(isOpen);
}
