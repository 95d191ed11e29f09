/*
 * Shows the offered timer reward and switches between waiting and ready. Events refresh the item
 * view, while the state and the countdown are checked again each frame. Both start from
 * OfferedReward, and _rewardState remembers the last state passed to the state changer.
 */
#include "events_and_quests/screens/daily/TimerRewardLabel.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Operations.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/TimerRewardInfoBind.h"
#include "ui/switches/FiniteStateChanger.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(TimerRewardLabel);
ENGINE_OPERATION(TimerRewardLabel, OnClicked);

namespace {

/// Null while none is offered.
std::shared_ptr<TimerRewardInfoBind> OfferedReward() {
    const auto* const activities = GetSubsystem<ActivitySystem>();
    const auto reward = activities ? activities->TimerReward() : nullptr;
    // A reward whose HasReward is false counts as none, so callers need to test for null alone.
    return reward && reward->HasReward ? reward : nullptr;
}

}  // namespace

void TimerRewardLabel::OnCreated() {
    RegisterListener<OnTimerRewardInfoUpdated>([this] {
        RefreshRewardView();
        RefreshRewardState();
    });
    RegisterListener<OnGetTimerReward>([this] {
        // Switching off before on restarts the effect even when it is still active from an earlier
        // reward.
        changeEffectGo->SetActive(false);
        changeEffectGo->SetActive(true);
    });
}

void TimerRewardLabel::OnEnabled() {
    // None differs from both Wait and Ready, so the next refresh with a reward sets the state
    // changer again.
    _rewardState = TimerRewardState::None;
    RefreshRewardView();
    changeEffectGo->SetActive(false);
}

void TimerRewardLabel::OnFrame() {
    RefreshRewardState();
}

void TimerRewardLabel::RefreshRewardView() {
    const auto reward = OfferedReward();
    rootGo->SetActive(reward != nullptr);
    if (reward) itemView->InitView(reward->ItemInfo, ItemInfoBindView::NoNeed, false);
}

void TimerRewardLabel::RefreshRewardState() {
    const auto reward = OfferedReward();
    if (!reward) return;
    const auto state = reward->IsGettable() ? TimerRewardState::Ready : TimerRewardState::Wait;
    // The text is raised only while waiting and when the reward is marked dirty; 5 minutes and 7
    // seconds give "05:07".
    if (state == TimerRewardState::Wait && reward->IsDirty) {
        const Core::TimeSpan left = reward->GetRemainingTimeSpan();
        onRemainingTimeUpdated.Raise(Core::Format("{0:00}:{1:00}", left.Minutes(), left.Seconds()));
    }
    // The exchange stores the new state and returns the old one, so the changer is called on a
    // change and not in each frame.
    if (std::exchange(_rewardState, state) != state) stateChanger->Change(std::string(Core::EnumName(state)));
}

void TimerRewardLabel::OnClicked() {
    // This only sends the request; the view changes when the events arrive.
    if (auto* const activities = GetSubsystem<ActivitySystem>()) activities->RequestGetTimerReward();
}
