/*
 * Shows one quest at a time and may be given another at any refresh. RefreshView takes what the
 * table says, then RefreshQuestState reads the player's own quest to choose the progress, the
 * button and the lock. A change of ships repeats only that second part. Taking a reward leads from
 * the request through its answer to the flying items, and the end of each item checks for a new
 * level.
 */
#include "tutorial/screens/quests/NewbieQuestView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ShipEvents.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/QuestSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieSystem.h"
#include "ui/effects/TraceEffect.h"
#include "ui/effects/TraceEmission.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemDisplayer.h"
#include "views/items/ItemInfoBindView.h"

using TableManager::QuestSetting;
using TableManager::RewardSetting;
using TableManager::RewardSettings;
using QuestStage = ENewbieQuestFinishState;

ENGINE_COMPONENT(NewbieQuestView);

void NewbieQuestView::OnCreated() {
    HOTFIX(OnCreated);
    RewardViews::ExplainOnTap(_rewardViews, *_itemDisplayer);
}

void NewbieQuestView::RefreshView(int questId, bool playUnlockAnim) {
    HOTFIX(RefreshView, questId, playUnlockAnim);
    const auto* const quest = TableManager::QuestSettings::Get(questId);
    if (!quest) return;
    // Both members must be set before RefreshQuestState, which reads the quest and its row through
    // them.
    _questId = questId;
    _questSetting = quest;
    const auto* const condition = quest->ConditionSetting();
    // The names of many quests have places for what their conditions ask for.
    using Localization::LocalizationManager;
    // With a condition the name is translated first, so that its places can be filled; without one
    // the bare key goes to the switcher.
    _questTitle->SetStringKey(condition ? quest->GetConditionName(LocalizationManager::GetTextValue(quest->Name))
                                        : quest->Name);
    FollowShips(condition && condition->Type == int(EConditionType::ePVP_NPC));
    RewardViews::Show(_rewardViews, quest->RewardIndex);
    RefreshQuestState(playUnlockAnim);
}

void NewbieQuestView::FollowShips(bool isDuel) {
    HOTFIX(FollowShips, isDuel);
    // Each branch looks at _listener first, so repeated refreshes neither register twice nor
    // unregister nothing.
    if (isDuel && !_listener)
        _listener = RegisterListener<NotifyShipRefreshEvent>([this] { RefreshQuestState(false); });
    else if (!isDuel && _listener)
        std::exchange(_listener, nullptr)->Unregister();
}

void NewbieQuestView::RefreshQuestState(bool playUnlockAnim) {
    HOTFIX(RefreshQuestState, playUnlockAnim);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    const auto quest = tutorial ? tutorial->NewbieQuests().GetQuest(_questId) : nullptr;
    // A missing quest or a state outside this range leaves the view as it was, even a running
    // unlock.
    if (!quest || quest->state < int(QuestStage::eUnfinished) || quest->state > int(QuestStage::eAwarded)) return;
    const auto stage = QuestStage(int(quest->state));
    const bool isOpen = stage == QuestStage::eUnfinished, isDuel = _questSetting->Type == int(EQuestType::eNPCPVP);
    _questProgress->SetText(
        stage == QuestStage::eAwarded ? "" : Core::Format("[{0}]", _questSetting->GetConditionProgress(quest->value)));
    _gotAlreadyGo->SetActive(stage == QuestStage::eAwarded);
    _getRewardBtn->GetObject().SetActive(stage == QuestStage::eFinished);
    _goPVPBtn->GetObject().SetActive(isOpen && isDuel);
    _goQuestBtn->GetObject().SetActive(isOpen && !isDuel);
    // An unlock still running from before would hide the lock when it ends, even if the view shows
    // a locked quest by then.
    _doUnlock.Stop();
    if (isOpen)
        RefreshLock(playUnlockAnim);
    else
        _lockerAnimator->GetObject().SetActive(false);
}

void NewbieQuestView::RefreshLock(bool playUnlockAnim) {
    HOTFIX(RefreshLock, playUnlockAnim);
    const auto before = NeedSubsystem<NewbieSystem>().NewbieQuests().GetQuest(_questSetting->PreposedID);
    const bool isLocked = before && before->state != QuestStage::eAwarded;
    // The lock stays visible for the animation although the quest is already open; without an
    // animation it goes at once.
    _lockerAnimator->GetObject().SetActive(isLocked || playUnlockAnim);
    if (!isLocked && playUnlockAnim) _doUnlock = StartRoutine(DoUnlock());
}

Engine::Routine NewbieQuestView::DoUnlock() {
    HOTFIX_ROUTINE(DoUnlock);
    _lockerAnimator->SetTrigger("DoUnlock");
    co_await Engine::Seconds(UnlockSeconds);
    _lockerAnimator->GetObject().SetActive(false);
}

void NewbieQuestView::OnGoQuest() {
    HOTFIX(OnGoQuest);
    UIManager::Instance()->DestroyUI(UIName::NewbieQuestUI);
    NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Quest, _questId);
}

// The reward.

void NewbieQuestView::OnGetReward() {
    HOTFIX(OnGetReward);
    auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!tutorial) return;
    // The button stays off until the answer comes, so that one reward is not requested twice.
    _getRewardBtn->SetInteractable(false);
    // The view may show another quest by then.
    const auto* const reward = RewardSettings::Get(_questSetting->RewardIndex);
    tutorial->RequestGetNewbieReward(_questId,
                                     {this, [this, reward](bool isGiven) { OnRewardAnswered(isGiven, reward); }});
}

void NewbieQuestView::OnRewardAnswered(bool isGiven, const RewardSetting* reward) {
    HOTFIX(OnRewardAnswered, isGiven, reward);
    // It is switched on after a refusal too, so that the player can try again and the view can
    // serve other quests.
    _getRewardBtn->SetInteractable(true);
    if (isGiven && reward) EmitRewards(*reward);
}

void NewbieQuestView::EmitRewards(const RewardSetting& reward) {
    HOTFIX(EmitRewards, reward);
    // The slot counts the calls, so the first item shows ItemId(0) and the second ItemId(1). It
    // advances even for an item without a TraceEffect, which keeps the later ones in step. The
    // reward is held by reference and must outlive these calls; a row of the table is passed here.
    const auto show = [this, &reward, slot = 0](TraceObject& item) mutable {
        if (auto* const effect = item.Get<TraceEffect>()) effect->SetItemType(reward.ItemId(slot));
        ++slot;
        item.onDead.Add(this, &NewbieQuestView::CheckLevelUp);
    };
    _emission->Play(*_from, _to->Position(), reward.Count(), {this, show});
}

void NewbieQuestView::CheckLevelUp() {
    HOTFIX(CheckLevelUp);
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // The flag is up only during this check and ends as false, whatever it was before.
    player->EnableShowLevel = true;
    player->CheckShowLevelUp();
    player->EnableShowLevel = false;
}
