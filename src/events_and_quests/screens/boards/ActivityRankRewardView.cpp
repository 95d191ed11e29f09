/*
 * Works out the state of a rank reward from the activity's phase, the player's rank and the
 * coffer, then shows it and acts on taps. Set only stores the activity, so UpdateRank or
 * RefreshView has to follow before the view shows it. StateNow reads _info without a test, so Set
 * must come first.
 */
#include "events_and_quests/screens/boards/ActivityRankRewardView.h"

#include <vector>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "tables/StorageItemBind.h"
#include "ui/effects/TraceEmission.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/FiniteStateChanger.h"
#include "views/rewards/RewardFlight.h"

ENGINE_COMPONENT(ActivityRankRewardView);

void ActivityRankRewardView::Set(std::shared_ptr<ActivityInfoBind> info) {
    HOTFIX(Set, info);
    _info = std::move(info);
}

void ActivityRankRewardView::UpdateRank(int rank) {
    HOTFIX(UpdateRank, rank);
    _rank = rank;
    RefreshView();
}

void ActivityRankRewardView::RefreshView() {
    HOTFIX(RefreshView);
    _state = StateNow();
    // The state is passed on as the enumerator's text, so the names in RewardState have to match
    // the states set up in the changer.
    _stateChanger->Change(Core::EnumText(_state));
}

ActivityRankRewardView::RewardState ActivityRankRewardView::StateNow() const {
    const ActivityStatus status = _info->Status();
    // The phase is tested before the rank, so a player without a rank sees NotFinish, not
    // NoReward, while the activity still runs.
    if (status == ActivityStatus::Preparing || status == ActivityStatus::InProgress) return RewardState::NotFinish;
    // Past this line the activity is in its final phase and the player has a rank. With rank 0
    // even a finished coffer gives NoReward.
    if (status != ActivityStatus::Finaliztion || _rank == 0) return RewardState::NoReward;
    switch (_info->RankReward.State()) {
        case CofferState::Finish:
            return RewardState::HasReward;
        case CofferState::Awarded:
            return RewardState::Awarded;
        case CofferState::Unfinish:
            break;
    }
    return RewardState::NoReward;
}

void ActivityRankRewardView::OnClicked() {
    HOTFIX(OnClicked);
    // Goes by the state of the last refresh, so that the hint agrees with what is on display.
    switch (_state) {
        case RewardState::NotFinish:
            return HintManager::PushHintMessage("{UI_Event_PhaseContinued}");
        case RewardState::NoReward:
            return HintManager::PushHintMessage("{UI_Event_NoRankReward}");
        case RewardState::Awarded:
            return HintManager::PushHintMessage("{UI_Stage_ChapterRewardGot}");
        case RewardState::HasReward:
            // The one state that leaves the switch and goes on to the claim.
            break;
    }
    NeedSubsystem<ActivitySystem>().RequestGetActivityRankReward(_info->Id());
    std::vector<std::shared_ptr<StorageItemBind>> rewards;
    _info->RankReward.GetRewards(rewards);
    FlyRewards(*_traceEmission, GetTransform(), _traceDest->Position(), rewards);
}
