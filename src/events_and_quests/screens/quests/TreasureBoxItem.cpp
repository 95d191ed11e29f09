/*
 * Shows one treasure box and answers its tap. Set stores the level and state and lets SetView
 * choose the icon and the effect. A tap on a box in Finish sends a request to the activity system,
 * and any other tap opens a hint with the contents. SetReceived switches the view and sends the
 * rewards flying from the box to the end of the trace.
 */
#include "events_and_quests/screens/quests/TreasureBoxItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "ui/effects/TraceEmission.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/rewards/RewardFlight.h"
#include "views/rewards/RewardItems.h"

ENGINE_COMPONENT(TreasureBoxItem);

void TreasureBoxItem::Set(int boxLevel, int rewardId, TreasureBoxState state) {
    HOTFIX(Set, boxLevel, rewardId, state);
    _state = state;
    _boxId = boxLevel;
    // Set runs again at each refresh of the points, so the contents are looked up only while the
    // list is empty.
    if (_detailRewardList.empty()) _detailRewardList = RewardItems(rewardId);
    SetView(state);
}

void TreasureBoxItem::SetView(TreasureBoxState state) {
    HOTFIX(SetView, state);
    IconSwitch->Switch(state == TreasureBoxState::Received ? 2 : 1);
    Effect->SetActive(state == TreasureBoxState::Finish);
}

void TreasureBoxItem::SetReceived(TreasureBoxState state) {
    HOTFIX(SetReceived, state);
    _state = state;
    SetView(state);
    FlyRewards(*TraceEffect, GetTransform(), TraceEffect->end->Position(), _detailRewardList);
}

void TreasureBoxItem::OnClick() {
    HOTFIX(OnClick);
    if (_state == TreasureBoxState::Finish) return NeedSubsystem<ActivitySystem>().RequestSevenDaysGift(_boxId);
    UIManager::Instance()->Show(UIName::ItemHintUI,
                                std::make_shared<ItemDetailListData>("7DaysReward_ChestName", "7DaysReward_ChestInfo",
                                                                     nullptr, false, _detailRewardList));
}
