/*
 * Shows one seven-day quest with its rewards and lets the player collect it or finish it at once
 * for gold. The row shares its SevenDayListItemInfo, which computes the state; the row only draws
 * that state and sends requests. The answer comes back as a refresh event, on which the rewards
 * fly and the buttons change.
 */
#include "events_and_quests/screens/quests/SevenDaysListItem.h"

#include "account/sdk/AppEvent.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/PVERewardGroup.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/SevenDaysEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/quests/QuestTexts.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/StorageItemBind.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/player/QuestSettings.h"
#include "ui/effects/TraceEmission.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "views/rewards/RewardFlight.h"
#include "views/rewards/RewardItems.h"

ENGINE_COMPONENT(SevenDaysListItem);

// Paired with OnDisableFromBase, so a row that is disabled does not react to refresh events.
void SevenDaysListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&SevenDaysListItem::OnRefresh);
}

void SevenDaysListItem::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void SevenDaysListItem::SetItem(const std::shared_ptr<SevenDayListItemInfo>& itemInfo) {
    HOTFIX(SetItem, itemInfo);
    _itemInfo = itemInfo;
    const auto* const quest = _itemInfo->QuestSetting;
    QuestName->SetText(quest ? QuestTitle(*quest) : "");
    // SetButtonState hides this text for a received quest, so a row that is given another quest
    // must turn it on again, and do so before SetButtonState runs.
    ProgressText->GetObject().SetActive(true);
    ProgressText->SetText(quest ? quest->GetConditionProgress(_itemInfo->Progress()) : "");
    RewardGroup->SetData(RewardRecords(quest ? quest->RewardIndex : 0));
    SetButtonState(_itemInfo->State());
    const auto* const icon = quest ? TableManager::IconResourcesSettings::Get(quest->IconIndex) : nullptr;
    _icon.Load(icon ? icon->Path : "", *QuestIcon);
    InstantFinishText->SetAmount(_itemInfo->Setting.Spend);
    ScoreText->SetStringKey("UI_Event_RewardScore", {_itemInfo->Setting.EarnPoints});
}

void SevenDaysListItem::UpdateState() {
    HOTFIX(UpdateState);
    if (!_itemInfo) return;
    // The info is changed in place, so the old state has to be read first. A row is drawn again
    // only when the state differs; new progress within the same state is not shown by this.
    const auto before = _itemInfo->State();
    _itemInfo->UpdateState();
    if (_itemInfo->State() != before) SetItem(_itemInfo);
}

// UnFinish shows the instant finish button, Finish shows the receive button, and Received shows
// neither and hides the progress.
void SevenDaysListItem::SetButtonState(SevenDayListItemInfo::ItemState state) {
    HOTFIX(SetButtonState, state);
    using enum SevenDayListItemInfo::ItemState;
    if (GotoButton) GotoButton->GetObject().SetActive(false);
    InstantFinishButton->GetObject().SetActive(state == UnFinish);
    ReceiveButton->GetObject().SetActive(state == Finish);
    if (state == Received) ProgressText->GetObject().SetActive(false);
}

void SevenDaysListItem::OnClickReceive() {
    HOTFIX(OnClickReceive);
    if (!_itemInfo) return Debug::LogError("OnClickReceive Fail sevenDaySetting is null");
    NeedSubsystem<ActivitySystem>().RequestSevenDaysEvent(_itemInfo->Setting.ID);
}

void SevenDaysListItem::OnClickInstantFinish() {
    HOTFIX(OnClickInstantFinish);
    // The quest may have been completed since the row was drawn; then the row is redrawn and no
    // gold is asked for.
    UpdateState();
    if (!_itemInfo || _itemInfo->State() != SevenDayListItemInfo::ItemState::UnFinish) return;
    const int price = _itemInfo->Setting.Spend;
    // The exact price is enough: with a price of 50, 50 gold goes on to the question and 49 ends
    // here.
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < price) return MessageBoxUtility::GoldNotEnough();
    // By then the row may show another quest.
    MessageBoxManager::Instance()->ShowPurchaseCheck(
        "{7DaysEvent_Ask}", price, {this, [this, quest = _itemInfo, price] { FinishForGold(*quest, price); }});
}

// Runs once the purchase is confirmed. The callback holds the quest by shared pointer, so it
// outlives a change of the row.
void SevenDaysListItem::FinishForGold(SevenDayListItemInfo& quest, int price) {
    UpdateState();
    // The row and the quest that was asked about may differ by now, so each is updated. If this
    // quest was finished or collected while the question was open, nothing is requested.
    quest.UpdateState();
    if (quest.State() != SevenDayListItemInfo::ItemState::UnFinish) return;
    NeedSubsystem<ActivitySystem>().RequestSevenDaysInstantFinishEvent(quest.Setting.ID);
    OrvSdk::Facebook::AppEvent::LogSpendCreditsEvent("", "SevenDaysInstantFinish", "product", price);
}

void SevenDaysListItem::OnRefresh(const SevenDaysRefreshEventEvent& event) {
    HOTFIX(OnRefresh, event);
    // Each enabled row hears the event, and only the one with the matching id goes on.
    if (!_itemInfo || event.EventId != _itemInfo->Setting.ID) return;
    ShowRewardEffect();
    // The state must be computed anew before the buttons are set, or they would still offer what
    // was just done.
    _itemInfo->UpdateState();
    SetButtonState(_itemInfo->State());
}

void SevenDaysListItem::ShowRewardEffect() {
    HOTFIX(ShowRewardEffect);
    // Without a quest row there is no reward index, so nothing flies.
    if (const auto* const quest = _itemInfo->QuestSetting)
        FlyRewards(*TraceEffect, RewardGroup->GetTransform(), TraceEffect->end->Position(),
                   RewardItems(quest->RewardIndex));
}
