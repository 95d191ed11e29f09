/*
 * Shows one phase: its caption, the player's place with the rewards for it, the time left and the
 * chests. Set hands the shared record to the chest panel and the reward view, and later events
 * redraw the parts they concern. A clicked chest comes back from the panel to OnCofferViewClicked,
 * which sends the claim, while the panel is redrawn when the event of the receipt arrives. The
 * status is watched in two ways: its event redraws the state and the chests, and DoUpdate compares
 * it with _status to redraw the place.
 */
#include "events_and_quests/screens/scores/NestedSubActivityView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/ui/Text.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/boards/ActivityRankRewardView.h"
#include "events_and_quests/screens/scores/CofferView.h"
#include "events_and_quests/screens/scores/LevelCofferPanel.h"
#include "events_and_quests/screens/scores/ShownRank.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/StorageItemBind.h"
#include "tables/player/ActivitySettings.h"
#include "ui/effects/TraceEmission.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/time/Countdown.h"
#include "ui/windows/UIManager.h"
#include "views/rewards/RewardFlight.h"

ENGINE_COMPONENT(NestedSubActivityView);

void NestedSubActivityView::OnCreated() {
    // This callback is set once and stays, unlike the listeners, which are dropped whenever the
    // view is disabled.
    cofferPanel->onCofferViewClicked = {this, &NestedSubActivityView::OnCofferViewClicked};
}

void NestedSubActivityView::OnEnabled() {
    RegisterListener(&NestedSubActivityView::OnReceivedStateChanged);
    RegisterListener(&NestedSubActivityView::OnStateChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&NestedSubActivityView::OnAllSysteManagerReady);
}

void NestedSubActivityView::OnDisableFromBase() {
    UnregisterAllEvent();
}

void NestedSubActivityView::Set(int index, std::shared_ptr<ActivityInfoBind> info) {
    _index = index;
    // Stored before the refresh methods run, as they read _info without a test.
    _info = std::move(info);
    cofferPanel->Set(_info);
    rankRewardView->Set(_info);
    RefreshCaption();
    RefreshRank();
    RefreshActivityStatus();
}

void NestedSubActivityView::DoUpdate() {
    // Called every frame, so it must return early while nothing has changed. Set doesn't touch
    // _status, so a switch to a phase with another status makes the next call refresh the place
    // once more.
    if (!_info || _info->Status() == _status) return;
    _status = _info->Status();
    RefreshRank();
}

void NestedSubActivityView::RefreshCaption() {
    const auto* const row = TableManager::ActivitySettings::Get(_info->Id());
    // Index 1 with a row named "Race" gives "{UI_Event_Phase2} Race". Without a row the phase's
    // number still shows.
    caption->SetStringKey(Core::Format("{{UI_Event_Phase{0}}} {1}", _index + 1, row ? row->Name : std::string()));
}

void NestedSubActivityView::RefreshRank() {
    // The place comes from the record and no request is sent. Text and reward view get the same
    // value, so they can't disagree.
    rank->SetText(ShownRank(_info->Rank()));
    rankRewardView->UpdateRank(_info->Rank());
}

void NestedSubActivityView::RefreshActivityStatus() {
    switch (_info->Status()) {
        case ActivityStatus::Preparing:
            return stateChanger->Change("Preparing");
        case ActivityStatus::InProgress:
            stateChanger->Change("InProgress");
            return remainingTime->SetEndTime(_info->EndStatusTime());
        case ActivityStatus::Finaliztion:
        case ActivityStatus::Unavailable:
            return stateChanger->Change("Finish");
        // These two keep whatever state was shown before.
        case ActivityStatus::PromotionUncheck:
        case ActivityStatus::PromotionCheck:
            return;
    }
}

void NestedSubActivityView::OnRankClicked() {
    if (!_info) return;
    UIManager::Instance()->Show(UIName::ActivityRankUI, std::make_shared<ActivityRankInitData>(
                                                            _info->Source(), RankType::RoutineWithAllPlayer));
}

void NestedSubActivityView::OnRankRewardClicked() {
    if (_info) UIManager::Instance()->Show(UIName::ActivityRewardRankUI, _info->Source());
}

void NestedSubActivityView::OnCofferViewClicked(CofferInfo& coffer) {
    // The request takes a number one above the bit offset: offset 0 is sent as 1, offset 4 as 5.
    NeedSubsystem<ActivitySystem>().RequestGetActivityReward(coffer.activityId(), int(coffer.bitOffset) + 1);
    coffer.GetRewards(_rewards);
    // Without a view for the chest there is no point to start from; the claim has gone out all the
    // same.
    if (const CofferView* const view = cofferPanel->Find(coffer))
        FlyRewards(*traceEmission, view->GetTransform(), traceDest->Position(), _rewards);
}

void NestedSubActivityView::OnReceivedStateChanged(const ActivityReceivedChangeEvent& event) {
    if (!_info || event.activityId != _info->Id()) return;
    // Only the activity's Id is compared, and the receipt may concern a chest or the reward for
    // the place, so both are redrawn.
    rankRewardView->RefreshView();
    cofferPanel->Set(_info);
}

void NestedSubActivityView::OnStateChanged(const ActivityStatusChangeEvent& event) {
    if (!_info || event.ActivityId != _info->Id()) return;
    RefreshActivityStatus();
    cofferPanel->Set(_info);  // a phase that has closed has no chest to claim
}

void NestedSubActivityView::OnAllSysteManagerReady() {
    if (!_info) return;
    // Redraws from the record at hand. NestedActivityUI passes the new record in through Set.
    RefreshRank();
    RefreshActivityStatus();
}
