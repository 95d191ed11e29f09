/*
 * Shows the power and the rewards of the quest whose row was selected, and lets collected
 * resources fly off. A QuestItemClickEvent fills the views, and a reward response later reads the
 * item ids back from those same views. After each response or quest notice, ClearWhenDone empties
 * the panel if no quests are left.
 */
#include "events_and_quests/screens/quests/GovermentRewardPanel.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/catalogue/QuestEvents.h"
#include "events_and_quests/quests/AchievementEvents.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/QuestSettings.h"
#include "ui/effects/TraceEmission.h"
#include "views/items/ItemInfoBindView.h"
#include "views/rewards/RewardFlight.h"
#include "views/rewards/RewardItems.h"

ENGINE_COMPONENT(GovermentRewardPanel);

namespace {

constexpr int FirstResource = ConstantDefine::FoodItemId, LastResource = ConstantDefine::UraniumItemId;
constexpr int FirstBigItem = 101;

}  // namespace

void GovermentRewardPanel::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&GovermentRewardPanel::OnGetQuestReward);
    RegisterListener(&GovermentRewardPanel::OnRecvQuestItemClickEvent);
    RegisterListener<GetQuestInfoResponseEvent>(&GovermentRewardPanel::ClearWhenDone);
    RegisterListener<NotifyQuestInfoEvent>(&GovermentRewardPanel::ClearWhenDone);
}

void GovermentRewardPanel::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    ShowWaitingLevelUp();
}

// Both table rows are checked before anything is set, so a missing one leaves the panel as it was.
void GovermentRewardPanel::OnRecvQuestItemClickEvent(const QuestItemClickEvent& event) {
    HOTFIX(OnRecvQuestItemClickEvent, event);
    const auto* const quest = TableManager::QuestSettings::Get(event.QuestId());
    if (!quest) return Debug::LogErrorFormat("Can found QuestSetting id:{0}", event.QuestId());
    if (!TableManager::RewardSettings::Get(quest->RewardIndex))
        return Debug::LogErrorFormat("Can found RewardSetting Index:{0}", quest->RewardIndex);
    QuestPowerCount->SetText(Core::Format("+{0:#,0}", quest->BasePower));

    const auto rewards = TableManager::RewardSettings::GetItems(quest->RewardIndex);
    // Only the first reward can take the big place, so a big item further down the list is shown
    // in a small view.
    const bool hasBigItem = !rewards.empty() && rewards.front()->Id >= FirstBigItem;
    BigItemRoot->SetActive(hasBigItem);
    auto reward = rewards.begin();
    // View 0 is the big one. Rewards with the ids 101, 5 go to views 0 and 1; rewards with the ids
    // 5, 7 go to views 1 and 2, and view 0 is not refilled. Views left over get null, and rewards
    // beyond the last view are not shown.
    for (std::size_t index = hasBigItem ? 0 : 1; index < SimpleItemViewList.Size(); ++index)
        SimpleItemViewList[index]->InitView(reward == rewards.end() ? nullptr : *reward++, ItemInfoBindView::NoNeed,
                                            false);
    // Activating a root that is already active would change nothing, so it is turned off first to
    // make what lies below it start anew. This also brings the root back after ClearWhenDone has
    // hidden it.
    SmailItemRoot->SetActive(false);
    SmailItemRoot->SetActive(true);
}

// The ids come from the views and not from the event, so the views must still show the collected
// quest. Only ids from FirstResource to LastResource, both included, fly.
void GovermentRewardPanel::OnGetQuestReward(const GetQuestRewardResponseEvent& event) {
    HOTFIX(OnGetQuestReward, event);
    for (ItemInfoBindView* const view : SimpleItemViewList)
        if (view->GetObject().IsActive() && view->id >= FirstResource && view->id <= LastResource)
            FlyRewards(*traceEmission, view->GetTransform(), elfDest->Position(), SwarmOf(view->id, perItemTraceNum));
    // Comes after the flights, because it can hide the views from which they start.
    ClearWhenDone();
}

// With no quests left there is no row to announce itself, so nothing else would replace the last
// rewards. A group that does not exist yet leaves the panel alone.
void GovermentRewardPanel::ClearWhenDone() {
    HOTFIX(ClearWhenDone);
    const auto* const government = GetSubsystem<AchievementSystem>();
    if (government && government->QuestGroup() && government->QuestGroup()->Get().empty()) {
        BigItemRoot->SetActive(false);
        SmailItemRoot->SetActive(false);
        QuestPowerCount->SetText("");
    }
}
