/*
 * Hands the current chapter's id to _container, which passes it to the views registered there.
 * This happens when the window is shown and, while it is enabled, whenever a quest is updated.
 */
#include "tutorial/screens/quests/NewbieQuestUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"

ENGINE_COMPONENT(NewbieQuestUI);

void NewbieQuestUI::OnEnabled() {
    _listener = RegisterListener(&NewbieQuestUI::OnQuestEvent);
}

void NewbieQuestUI::OnDisableFromBase() {
    // The member is emptied first, so a second disabling finds nothing to unregister.
    if (_listener) std::exchange(_listener, nullptr)->Unregister();
}

void NewbieQuestUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _title->SetStringKey("{NewbieGuideTitle}");
    RefreshView();
}

void NewbieQuestUI::OnQuestEvent(const NewbieQuestEvent& event) {
    HOTFIX(OnQuestEvent, event);
    if (event.EventKind == NewbieQuestEventKind::QuestUpdated) RefreshView();
}

void NewbieQuestUI::RefreshView() {
    HOTFIX(RefreshView);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    const int chapterId = tutorial ? tutorial->NewbieQuests().CurrentChapterId() : 0;
    // A chapter without a row in the table is only logged, and the views are not refreshed.
    if (TableManager::NewbieSettings::Has(chapterId)) return _container.RefreshAll(chapterId);
    CommonUtility::Debug::LogErrorFormat("錯誤的新手章節ID: {0}", chapterId);
}
