/*
 * Fills the list of golden quests and marks the selected row. Each quest event rebuilds the rows
 * from the achievement system's sorted list, and the controller tells which quest is selected. A
 * reward event also sends gold flying from one transform to another.
 */
#include "events_and_quests/screens/quests/GoldenQuestContainer.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/QuestEvents.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/screens/quests/GoldenQuestController.h"
#include "events_and_quests/screens/quests/GoldenQuestView.h"
#include "ui/effects/TraceEmission.h"
#include "ui/lists/ListScrollRect.h"
#include "views/rewards/RewardFlight.h"
#include "views/rewards/RewardItems.h"

ENGINE_COMPONENT(GoldenQuestContainer);

void GoldenQuestContainer::OnEnabled() {
    HOTFIX(OnEnabled);
    // Registered here and dropped in OnDisableFromBase, so enabling again does not leave listeners
    // doubled. The Refresh at the end catches up with changes that came while the list was
    // disabled.
    RegisterListener<OnGoldenQuestAccepted>(&GoldenQuestContainer::Refresh);
    RegisterListener<OnGoldenQuestDeleted>(&GoldenQuestContainer::Refresh);
    RegisterListener<OnGoldenQuestGiveUp>(&GoldenQuestContainer::Refresh);
    RegisterListener<OnGoldenQuestNotify>(&GoldenQuestContainer::Refresh);
    RegisterListener<OnGoldenQuestReward>(&GoldenQuestContainer::OnReward);
    Refresh();
}

void GoldenQuestContainer::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void GoldenQuestContainer::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    ShowWaitingLevelUp();
}

void GoldenQuestContainer::Refresh() {
    HOTFIX(Refresh);
    const auto* const government = GetSubsystem<AchievementSystem>();
    if (!government) return;
    std::vector<GoldenQuestInfo> quests;
    government->GoldQuestGroup().GetSortedQuest(quests);
    _rows.Update(*_rowGo, quests, [this](GoldenQuestView& row, const GoldenQuestInfo& quest, int index) {
        // The mark goes by position alone, so it relies on GetSortedQuest putting the quest in
        // progress, or its empty place, at index 0.
        row.IsInProgress = index == 0;
        row.InitView(quest);
        // The row is filled before CanSelect is asked, so the answer concerns the new quest and
        // not the one that the row showed before.
        row.SetIsOn(row.CanSelect() && _controller->SelectedQuest().Equals(quest));
    });
}

void GoldenQuestContainer::OnReward() {
    HOTFIX(OnReward);
    // The rows are brought up to date before the flight starts.
    Refresh();
    FlyRewards(*_traceEmission, *_rewardEffectRootFrom, _rewardEffectRootTo->Position(),
               SwarmOf(ConstantDefine::GoldItemId, _perItemTraceNum));
}
