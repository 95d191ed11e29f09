/*
 * Shows one quest of a periodic activity and lets the player claim its reward. SetItem fills the
 * row and keeps the quest; a click sends only a request, and the row changes when OnReward
 * receives the matching response. SetButtonState derives the claim button, its effect and the
 * claimed text from the quest, both after filling and after a reward.
 */
#include "events_and_quests/screens/boards/PeriodicListItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/PVERewardGroup.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/PeriodicQuestList.h"
#include "events_and_quests/screens/quests/QuestTexts.h"
#include "tables/StorageItemBind.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/player/QuestSettings.h"
#include "ui/effects/TraceEmission.h"
#include "views/rewards/RewardFlight.h"
#include "views/rewards/RewardItems.h"

ENGINE_COMPONENT(PeriodicListItem);

void PeriodicListItem::OnCreated() {
    HOTFIX(OnCreated);
    // SetItem reads the value when it fills the row, so there is nothing to do on a change.
    _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, [] {});
}

void PeriodicListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    // Paired with OnDisableFromBase, so a disabled row does not react to responses.
    RegisterListener(&PeriodicListItem::OnReward);
}

void PeriodicListItem::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void PeriodicListItem::SetItem(const PeriodicItemInfo& itemInfo) {
    HOTFIX(SetItem, itemInfo);
    // The row keeps its own copy, but the quest inside is a shared pointer to the activity's
    // record.
    _itemInfo = itemInfo;
    const auto& quest = itemInfo.Setting();
    const std::string title = QuestTitle(quest);
    // With the debug switch on, quest 301 reads as its title followed by "(301)".
    QuestName->SetText(_listener && _listener->Value() ? Core::Format("{0} ({1})", title, quest.QuestID) : title);
    ProgressText->SetText(quest.GetConditionProgress(itemInfo.Quest->Progress));
    RewardGroup->SetData(RewardRecords(quest.RewardIndex));
    SetButtonState();
    const auto* const icon = TableManager::IconResourcesSettings::Get(quest.IconIndex);
    _icon.Load(icon ? icon->Path : "", *QuestIcon);
}

void PeriodicListItem::SetButtonState() {
    HOTFIX(SetButtonState);
    // Gives three states. An unfinished quest shows a button that cannot be pressed, a finished
    // one an active button with its effect, and a claimed one the text in place of the button.
    const bool isClaimed = _itemInfo->Quest->IsReward, isFinished = _itemInfo->IsFinish();
    ReceiveButton->GetObject().SetActive(!isClaimed);
    ReceiveButton->SetInteractable(isFinished);
    ButtonEffect->SetActive(!isClaimed && isFinished);
    ReceivedText->SetActive(isClaimed);
}

void PeriodicListItem::OnClickReceive() {
    HOTFIX(OnClickReceive);
    if (!_itemInfo) return Debug::LogError("OnClickReceive Fail sevenDaySetting is null");
    // Nothing is marked as claimed yet, so a request that gets no response leaves the row as it
    // was.
    NeedSubsystem<ActivitySystem>().ReqeustPeriodicQuestReward(_itemInfo->ActivityId, _itemInfo->Quest->QuestId);
}

void PeriodicListItem::OnReward(const PeriodicQuestRewardResponse& event) {
    HOTFIX(OnReward, event);
    // Every enabled row hears every reward response, so both the activity and the quest must
    // match.
    if (!_itemInfo || event.Response->activityId != _itemInfo->ActivityId ||
        event.Response->questId != _itemInfo->Quest->QuestId)
        return;
    ShowRewardEffect();
    // Marks the activity's own record through the shared pointer, so the next sorting in
    // PeriodicListView puts the quest among the claimed ones.
    _itemInfo->Quest->SetRewarded();
    SetButtonState();
}

void PeriodicListItem::ShowRewardEffect() {
    HOTFIX(ShowRewardEffect);
    // The rewards fly from the row's reward group to the end point of the trace effect.
    FlyRewards(*TraceEffect, RewardGroup->GetTransform(), TraceEffect->end->Position(),
               RewardItems(_itemInfo->Setting().RewardIndex));
}
