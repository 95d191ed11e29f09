/*
 * Switches the button between its plain and its shining state. Refresh works the state out anew
 * from the recharge steps and the month pass, so both events and the enabling can share it.
 */
#include "store/screens/hud/ShopButton.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StoreEvents.h"
#include "store/RechargeInfo.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(ShopButton);

void ShopButton::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<StoreRefreshEvent>(&ShopButton::Refresh);
    RegisterListener<RechargeRefreshEvent>(&ShopButton::Refresh);
    Refresh();
}

void ShopButton::OnDisableFromBase() {
    UnregisterAllEvent();
}

void ShopButton::Refresh() {
    HOTFIX(Refresh);
    const auto* const store = GetSubsystem<StoreSystem>();
    // Without the store the last state stays.
    if (!store) return;
    const bool hasReward =
        store->RechargeInfo->GetCurrentStatus() == ERechargeStepStatus::eRECHARGE_STEP_STATUS_COMPLETED;
    // A pass counts only while it is bought and its reward not yet taken.
    const bool hasPass = store->StoreGroupInfo->IsBuyMonth() && !store->StoreGroupInfo->IsGotMonth();
    StateObj->Switch(int(hasReward || hasPass ? State::VFX : State::Normal));
}
