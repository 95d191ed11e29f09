/*
 * Runs the government window with its two pages, ordinary quests and quests for gold. OnShow picks
 * the page, listens for piggy gold and refreshes both panels; OnHide undoes the listening and
 * tells the gold controller. The toggles and OnShow both change pages through Switch.
 */
#include "events_and_quests/screens/quests/GovermentUI.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "events_and_quests/screens/quests/GoldenQuestController.h"
#include "events_and_quests/screens/quests/GoldenQuestPanel.h"
#include "events_and_quests/screens/quests/QuestPanel.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "store/PiggyPopUiInitData.h"
#include "store/StoreSystemEvents.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GovermentUI);

void GovermentUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Data of another type counts as no data.
    const auto* const data = dynamic_cast<const QuestInitData*>(InitData().get());
    // The flag is set even when data is given. So if the first showing had data and the second has
    // none, the second keeps the page instead of going back to Quest.
    if (!std::exchange(_isInit, true) && !data) Switch(QuestToggleType::Quest);
    RegisterListener<PiggyAccumulateGoldEvent>(&GovermentUI::OnPiggyGold);
    if (data) {
        // Called directly, so that the page does not depend on the toggle reporting a change.
        Switch(data->UiType);
        (data->UiType == QuestToggleType::GoldenQuest ? GoldenQuestToggle : QuestToggle)->SetOn(true);
    }
    // They stay active while the window is hidden.
    QuestPanel->Refresh();
    GoldenQuestPanel->Refresh();
    GoldenController->OnShow(data != nullptr);
}

void GovermentUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    // Matches the registration made at each OnShow, so the pop-up for piggy gold comes only while
    // the window is shown.
    UnregisterAllEvent();
    GoldenController->OnHide();
}

void GovermentUI::Switch(QuestToggleType toggleType) {
    HOTFIX(Switch, toggleType);
    PanelSwitcher->Switch(int(toggleType));
    InfoButtonGo->SetActive(toggleType == QuestToggleType::GoldenQuest);
}

void GovermentUI::OnQuestToggle(bool isOn) {
    HOTFIX(OnQuestToggle, isOn);
    // The toggle that goes off has nothing to do, as the one that goes on switches the page.
    if (!isOn) return;
    Switch(QuestToggleType::Quest);
    AudioPlayer->PlayAudioSingle();
}

void GovermentUI::OnGoldenQuestToggle(bool isOn) {
    HOTFIX(OnGoldenQuestToggle, isOn);
    if (!isOn) return;
    Switch(QuestToggleType::GoldenQuest);
    AudioPlayer->PlayAudioSingle();
}

void GovermentUI::OnPiggyGold(const PiggyAccumulateGoldEvent& event) {
    HOTFIX_STATIC(GovermentUI, OnPiggyGold, event);
    UIManager::Instance()->Show(UIName::PiggyPopUI, std::make_shared<PiggyPopUiInitData>(event.Current, event.Prev));
}
