/*
 * Runs the screen of an activity with phases: a view of the whole, a view of the selected phase
 * and a row of tabs that switches the latter. The opening data names the parent activity, from
 * which the phases and their tabs are loaded; a selected tab leads through SwitchActivity to the
 * phase's view. The reward for the player's place takes two steps that share _isClaiming:
 * CheckRankReward sends the request, and the rewards are shown when the event of their receipt
 * arrives. After a reconnect the held records are replaced, and the phase on view is kept by its
 * index.
 */
#include "events_and_quests/screens/scores/NestedActivityUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/scores/NestedActivityTab.h"
#include "events_and_quests/screens/scores/NestedMainActivityView.h"
#include "events_and_quests/screens/scores/NestedSubActivityView.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/StorageItemBind.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "views/rewards/AnimatedRewardInfo.h"

ENGINE_COMPONENT(NestedActivityUI);

void NestedActivityUI::OnShow() {
    UIRootHandler::OnShow();
    mainActivityView->GetObject().SetActive(true);
    subActivityView->GetObject().SetActive(true);
    RegisterListener(&NestedActivityUI::OnStateChanged);
    RegisterListener(&NestedActivityUI::OnReceivedStateChanged);
    RegisterListener<ActivityUpdateScoreEvent>(&NestedActivityUI::RefreshHints);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&NestedActivityUI::OnAllSysteManagerReady);
    // OnHide drops the listeners, so the answer to an earlier claim may have been missed. A flag
    // left on would block CheckRankReward.
    _isClaiming = false;
    if (const auto info = std::dynamic_pointer_cast<ActivityListInfo>(InitData())) {
        _parentActivity = NeedSubsystem<ActivitySystem>().ActivityInfo().TryGetActivityInfoBind(info->Id);
        if (!_parentActivity) {
            Debug::LogErrorFormat("NestedActivityUI can't get activity info bind({0})", info->Id);
            return DestroyUI();
        }
        // Cleared so that a later OnShow without new data takes the next branch, which keeps the
        // tabs and the selected phase.
        SetInitData(nullptr);
        mainActivityView->Set(_parentActivity);
        RefreshTabs();
    } else if (_parentActivity) {
        mainActivityView->Refresh();
    } else {
        return DestroyUI();
    }
    CheckRankReward();
}

void NestedActivityUI::OnHide() {
    UIRootHandler::OnHide();
    mainActivityView->GetObject().SetActive(false);
    subActivityView->GetObject().SetActive(false);
    UnregisterAllEvent();
}

void NestedActivityUI::OnFrame() {
    subActivityView->DoUpdate();
}

// The phases.

bool NestedActivityUI::LoadChildren() {
    // Emptied first, so that phases of an earlier load don't remain when the lookup fails.
    _childrenActivities.clear();
    const auto& activities = NeedSubsystem<ActivitySystem>().ActivityInfo();
    if (activities.GetNestedActivityList(_parentActivity->Id(), _childrenActivities)) return true;
    Debug::LogError("Can't get children activities");
    return false;
}

void NestedActivityUI::RefreshTabs() {
    if (!LoadChildren()) return;
    if (_childrenActivities.empty()) {
        Debug::LogError("children activities is empty");
        return DestroyUI();
    }
    ShowTabs();
    // The list is not empty here, so the first phase can stand in when none runs. With one phase
    // finished, the second running and a third to come, place is 1.
    const auto running = std::ranges::find(_childrenActivities, ActivityStatus::InProgress, &ActivityInfoBind::Status);
    const auto selected = running == _childrenActivities.end() ? _childrenActivities.begin() : running;
    // The lambda copies the place and the record, so it doesn't depend on the iterators if it runs
    // after this method has returned.
    _allTabs.WhenShown([this, place = std::size_t(selected - _childrenActivities.begin()), activity = *selected] {
        Engine::Toggle& toggle = *_allTabs.Shown<NestedActivityTab>()[place]->toggle;
        // A toggle that is on tells nothing when it is turned on.
        if (toggle.IsOn())
            SwitchActivity(activity);
        else
            toggle.SetOn(true);
    });
}

void NestedActivityUI::ShowTabs() {
    _allTabs.Show(*tab, _childrenActivities, [this](NestedActivityTab& item, const auto& activity, int index) {
        item.Set({index, activity});
        item.onClicked = {this, &NestedActivityUI::SwitchActivity};
    });
}

void NestedActivityUI::SwitchActivity(const std::shared_ptr<ActivityInfoBind>& activity) {
    // A tab that was pressed during a new connection still has the old record.
    const auto place = std::ranges::find(_childrenActivities, activity->Id(), &ActivityInfoBind::Id);
    // The search by Id gives the current record along with its index, which the view needs for the
    // caption. An Id that is not in the list leaves the view as it is.
    if (place != _childrenActivities.end()) subActivityView->Set(int(place - _childrenActivities.begin()), *place);
}

void NestedActivityUI::RefreshHints() {
    for (NestedActivityTab* const item : _allTabs.Shown<NestedActivityTab>()) item->Refresh();
}

// The reward for the player's place.

void NestedActivityUI::CheckRankReward() {
    // Tested before the claim, so an activity that is over closes the window and sends no request.
    if (_parentActivity->Status() == ActivityStatus::Unavailable) {
        HintManager::PushHintMessage("{UI_Event_Finish2}");
        return DestroyUI();
    }
    // The flag goes up before the request, so further status events send no second one while the
    // answer is awaited.
    if (_isClaiming || _parentActivity->RankReward.State() != CofferState::Finish) return;
    _isClaiming = true;
    NeedSubsystem<ActivitySystem>().RequestGetActivityRankReward(_parentActivity->Id());
}

void NestedActivityUI::ShowRankReward() {
    std::vector<std::shared_ptr<StorageItemBind>> rewards;
    _parentActivity->RankReward.GetRewards(rewards);
    const auto info = std::make_shared<AnimatedRewardInfo>(std::move(rewards));
    info->closeMessage = LocalizationManager::GetTextValue("{UI_Event_TotalScoreRewardTapHint}",
                                                           {std::to_string(_parentActivity->Rank())});
    info->openMessage = "{UI_PlayerLevelUp_Close}";
    UIManager::Instance()->Show(UIName::AnimatedRewardUI, info);
}

// What the server tells.

void NestedActivityUI::OnStateChanged(const ActivityStatusChangeEvent& event) {
    // Events of the phases come here too. They pass over this block and only renew the hints.
    if (event.ActivityId == _parentActivity->Id()) {
        if (event.Status == Wire::EClientActivityStatus::eCLOSE) return DestroyUI();
        if (event.Status == Wire::EClientActivityStatus::eFINALIZATION) CheckRankReward();
    }
    RefreshHints();
}

void NestedActivityUI::OnReceivedStateChanged(const ActivityReceivedChangeEvent& event) {
    RefreshHints();
    // The rewards are shown only for a claim that this window has open. The receipt of a phase's
    // chest fails at the Id, and an event of the parent before the reward is Awarded leaves the
    // claim open.
    if (!_isClaiming || event.activityId != _parentActivity->Id() ||
        _parentActivity->RankReward.State() != CofferState::Awarded)
        return;
    _isClaiming = false;
    ShowRankReward();
}

void NestedActivityUI::OnAllSysteManagerReady() {
    // The answer to a request from the old connection may not come any more, so CheckRankReward
    // below must be free to ask again.
    _isClaiming = false;
    // A new connection brings new records.
    const auto& activities = NeedSubsystem<ActivitySystem>().ActivityInfo();
    if (const auto parent = activities.TryGetActivityInfoBind(_parentActivity->Id())) {
        _parentActivity = parent;
        mainActivityView->Set(_parentActivity);
        // An index outlives the change of records: 1 picks the second phase of the new list. If
        // the new list is shorter than that, the phase's view keeps what it has.
        const auto selected = std::size_t(subActivityView->Index());
        if (LoadChildren()) ShowTabs();
        if (selected < _childrenActivities.size()) SwitchActivity(_childrenActivities[selected]);
    } else {
        mainActivityView->Refresh();
    }
    CheckRankReward();
}
