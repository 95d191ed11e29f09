/*
 * Shows the current step of the recharge rewards: its items, its background, what is still missing
 * and a switch for its status. Refresh draws this from the store's RechargeInfo when the view is
 * enabled and on each RechargeRefreshEvent until it is disabled. Clicks change nothing here:
 * charging is left to the callback from Init, and taking a reward only sends a request.
 */
#include "store/screens/shop/StoreRechargeUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StoreEvents.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "store/RechargeInfo.h"
#include "store/StoreSystem.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(StoreRechargeUI);

void StoreRechargeUI::Init(const Engine::Callback<void()>& onCharge) {
    HOTFIX(Init, onCharge);
    _onChargeEvent = onCharge;
    NameText->SetStringKey("{CashFlow_10069}");
}

void StoreRechargeUI::OnEnabled() {
    HOTFIX(OnEnabled);
    // Drawn on enabling, since events that came while the view was disabled were not heard.
    Refresh();
    RegisterListener<RechargeRefreshEvent>(&StoreRechargeUI::OnRechargeRefreshEvent);
}

void StoreRechargeUI::OnDisableFromBase() {
    UnregisterAllEvent();
}

void StoreRechargeUI::OnRechargeRefreshEvent() {
    HOTFIX(OnRechargeRefreshEvent);
    Refresh();
}

void StoreRechargeUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    // Without a setting for the current step the content drawn before stays, and only the status
    // switch is renewed.
    if (const auto* const step = TableManager::RechargeLevelSettings::Get(store->RechargeInfo->CurrentID))
        ShowStep(*step);
    StateObj->Switch(int(store->RechargeInfo->GetCurrentStatus()));
}

void StoreRechargeUI::ShowStep(const TableManager::RechargeLevelSetting& step) {
    // Value1 picks both the background and the reward items. The background is left alone where no
    // collection is set.
    if (IconCollection.Get()) BackgroundEvent.Raise(IconCollection.Get()->GetSprite(step.Value1));
    _rewardItemList.Show(*RewardItemObj, TableManager::RewardSettings::GetItems(step.Value1),
                         [this](ItemInfoBindView& view, const std::shared_ptr<ItemInfoBind>& item) {
                             view.InitView(item, ItemInfoBindView::NoNeed, false);
                             view.onClick = {this, &StoreRechargeUI::ShowItemHint};
                         });
    // Refresh has already returned if there is no store.
    const auto& progress = *NeedSubsystem<StoreSystem>().RechargeInfo;
    const bool isOpen = progress.GetCurrentStatus() == ERechargeStepStatus::eRECHARGE_STEP_STATUS_NONE;
    HintText->GetObject().SetActive(isOpen);
    if (isOpen) {
        const int goal = TableManager::RechargeLevelSettings::GetRechargeLevel(step.Type, step.Index);
        // Widened before subtracting and kept from going below zero: a goal of 500 with a score of
        // 320 leaves 180, a score of 600 leaves 0.
        const std::int64_t missing = std::max<std::int64_t>(std::int64_t(goal) - progress.Score, 0);
        HintText->SetStringKey(
            LocalizationManager::GetTextValue("{CashFlow_10068}", {ORVUtility::ConvertIntToStringWithCommas(missing)}));
    }
    DetailText->SetStringKey(step.Info);
}

void StoreRechargeUI::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    ItemActions::ShowHint(itemId, target);
}

void StoreRechargeUI::OnClickCharge() {
    HOTFIX(OnClickCharge);
    _onChargeEvent();
}

void StoreRechargeUI::OnClickReceived() {
    HOTFIX(OnClickReceived);
    if (auto* const store = GetSubsystem<StoreSystem>()) store->SendTakeRechageReward(store->RechargeInfo->CurrentID);
}
