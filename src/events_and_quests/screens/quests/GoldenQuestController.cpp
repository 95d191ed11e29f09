/*
 * Holds the selected golden quest in _questInfo and passes it to the detail view. Selecting a row,
 * opening the window and quest events all end in Show, which looks the quest up anew in the
 * achievement system's list. The player's decisions go out as requests carrying the selected ID,
 * and most of the view changes follow from the events that come back. OnShow and OnHide must be
 * paired, as they register and drop the listeners.
 */
#include "events_and_quests/screens/quests/GoldenQuestController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/QuestEvents.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/screens/quests/GoldenQuestContainer.h"
#include "events_and_quests/screens/quests/GoldenQuestDetail.h"
#include "events_and_quests/screens/quests/GoldenQuestView.h"
#include "protocol/messages/Store.h"
#include "ui/messages/MessageBoxManager.h"

ENGINE_COMPONENT(GoldenQuestController);

void GoldenQuestController::OnShow(bool hasInitData) {
    HOTFIX(OnShow, hasInitData);
    RegisterListener<OnGoldenQuestAccepted>(&GoldenQuestController::OnAccepted);
    // After these three events the quest is no longer one to show, so the selection is cleared.
    RegisterListener<OnGoldenQuestDeleted>(&GoldenQuestController::Deselect);
    RegisterListener<OnGoldenQuestGiveUp>(&GoldenQuestController::Deselect);
    RegisterListener<OnGoldenQuestReward>(&GoldenQuestController::Deselect);
    RegisterListener<OnGoldenQuestNotify>(&GoldenQuestController::OnNews);
    // Init data, or a selection that is none, starts from the current quest; otherwise the earlier
    // selection is kept.
    const bool isFresh = hasInitData || SelectedQuest().state == EGoldQuestState::eNONE;
    Show(isFresh ? NeedSubsystem<AchievementSystem>().GoldQuestGroup().CurrentQuest() : SelectedQuest());
    if (_questInfo->state == EGoldQuestState::eNONE)  // the offer that was looked at last is gone
        Show(NeedSubsystem<AchievementSystem>().GoldQuestGroup().CurrentQuest());
    // This comes last because the rows ask SelectedQuest which of them to switch on.
    _questContainer->Refresh();
}

void GoldenQuestController::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

// The selection.

const GoldenQuestInfo& GoldenQuestController::SelectedQuest() {
    HOTFIX(SelectedQuest);
    // Filled on first use. After Deselect the optional holds NONE rather than being empty, so the
    // current quest is not fetched here again.
    if (!_questInfo) _questInfo = NeedSubsystem<AchievementSystem>().GoldQuestGroup().CurrentQuest();
    return *_questInfo;
}

void GoldenQuestController::Show(const GoldenQuestInfo& quest) {
    std::vector<GoldenQuestInfo> quests;
    NeedSubsystem<AchievementSystem>().GoldQuestGroup().GetSortedQuest(quests);
    // The argument only identifies the quest; what is kept is the list's own copy, with its
    // present state. The argument may be _questInfo itself, as in OnNews, so the search is done
    // before _questInfo is assigned.
    const auto latest = std::ranges::find_if(quests, [&](const auto& known) { return known.Equals(quest); });
    _questInfo = latest == quests.end() ? GoldenQuestInfo::NONE() : *latest;
    _questDetailView->InitView(*_questInfo);
}

void GoldenQuestController::Deselect() {
    HOTFIX(Deselect);
    // The rows are closed as well, so that none stays on while the detail view shows no quest.
    CloseAll();
    Show(GoldenQuestInfo::NONE());
}

void GoldenQuestController::OnSelectedChanged(Latch& latch) {
    HOTFIX(OnSelectedChanged, latch);
    // The cast requires each latch of this group to be a GoldenQuestView.
    Show(static_cast<GoldenQuestView&>(latch).Current());
}

void GoldenQuestController::SelectQuest(const GoldenQuestInfo& quest) {
    HOTFIX(SelectQuest, quest);
    const auto& rows = Latches();
    const auto row = std::ranges::find_if(
        rows, [&](const auto& latch) { return static_cast<GoldenQuestView&>(*latch).Current().Equals(quest); });
    // A quest without a row leaves the selection as it is.
    if (row != rows.end()) (*row)->Select();
}

void GoldenQuestController::OnAccepted() {
    HOTFIX(OnAccepted);
    // Show comes first, so that SelectQuest searches the rows for the quest just accepted.
    Show(NeedSubsystem<AchievementSystem>().GoldQuestGroup().CurrentQuest());
    SelectQuest(SelectedQuest());
}

void GoldenQuestController::OnNews() {
    HOTFIX(OnNews);
    // The same quest is looked up again to take over its new state, and becomes NONE when the list
    // no longer has it.
    Show(SelectedQuest());
}

// What the player decides.

void GoldenQuestController::Accept() {
    HOTFIX(Accept);
    NeedSubsystem<AchievementSystem>().RequestAcceptQuest(SelectedId());
}

void GoldenQuestController::Reject() {
    HOTFIX(Reject);
    NeedSubsystem<AchievementSystem>().RequestDeleteQuest(SelectedId());
    // The ID must be read for the request before this call, which replaces the selection with
    // NONE. The selection is cleared without waiting for the deletion event.
    Deselect();
}

void GoldenQuestController::GiveUp() {
    HOTFIX(GiveUp);
    MessageBoxManager::Ask(
        {.title = "{Message_100095}",
         .content = "{Message_100096}",
         .onYes = {this, [this] { NeedSubsystem<AchievementSystem>().RequestGiveUpQuest(SelectedId()); }}});
}

void GoldenQuestController::GetReward() {
    HOTFIX(GetReward);
    NeedSubsystem<AchievementSystem>().RequestGetGoldQuestReward(SelectedId());
}

void GoldenQuestController::Fail() {
    HOTFIX(Fail);
    // Sends the same request as GiveUp but without asking, and only for a quest whose state is
    // timed out.
    if (SelectedQuest().state == EGoldQuestState::eTimeOut)
        NeedSubsystem<AchievementSystem>().RequestGiveUpQuest(SelectedId());
}
