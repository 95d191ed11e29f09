/*
 * Shows one chapter's title, description and reward, and lets the player claim the reward. The
 * view registers with the container of its NewbieQuestUI and takes the chapter's id through
 * Refresh, which ends by updating the reward button. While enabled, it repeats the whole Refresh
 * on a quest event, but only the button's part on OnSpaceInfoChanged.
 */
#include "tutorial/screens/chapters/NewbieChapterView.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/screens/quests/NewbieQuestUI.h"
#include "views/items/ItemDisplayer.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(NewbieChapterView);

void NewbieChapterView::OnCreated() {
    HOTFIX(OnCreated);
    RewardViews::ExplainOnTap(_chapterRewardViews, *_itemDisplayer);
    _viewContainer->Container().Register(this);
}

void NewbieChapterView::OnEnabled() {
    // The id is read from the container when the event comes, not when the listener is made, so
    // the view follows a change of chapter.
    _listeners = {RegisterListener<NewbieQuestEvent>([this] { Refresh(int(_viewContainer->Container().value())); }),
                  RegisterListener<OnSpaceInfoChanged>(&NewbieChapterView::RefreshGetRewardState)};
}

void NewbieChapterView::OnDisableFromBase() {
    // Empties the member first, so a second disable finds nothing to unregister.
    for (const auto& listener : std::exchange(_listeners, {})) listener->Unregister();
}

void NewbieChapterView::Refresh(const int& chapterId) {
    HOTFIX(Refresh, chapterId);
    using Localization::LocalizationManager;
    const auto* const chapter = TableManager::NewbieSettings::Get(chapterId);
    // An id without a row leaves the view as it was.
    if (!chapter) return;
    _title->SetText(Core::Format("{0} {1}",
                                 LocalizationManager::GetTextValue("{CH_Title}", {std::to_string(chapterId)}),
                                 LocalizationManager::GetTextValue(chapter->TitleText)));
    _info->SetStringKey(chapter->InfoText);
    RewardViews::Show(_chapterRewardViews, chapter->RewardIndex);
    RefreshGetRewardState();
}

void NewbieChapterView::RefreshGetRewardState() {
    HOTFIX(RefreshGetRewardState);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!tutorial) return;
    const NewbieQuestGroup& quests = tutorial->NewbieQuests();
    // Gives three states: all awarded hides the button and shows the mark, a complete chapter
    // enables the button with its effect, and otherwise the button is visible but disabled.
    const bool isAllAwarded = quests.IsAllAwarded(), isDue = !isAllAwarded && quests.IsChapterComplete();
    _getRewards->GetObject().SetActive(!isAllAwarded);
    _getRewards->SetInteractable(isDue);
    _getRewardsEffect->SetActive(isDue);
    _awardedGo->SetActive(isAllAwarded);
}

void NewbieChapterView::OnGetRewards() {
    HOTFIX(OnGetRewards);
    if (auto* const tutorial = GetSubsystem<NewbieSystem>()) tutorial->RequestChapterReward();
}
