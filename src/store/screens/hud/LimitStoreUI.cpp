/*
 * Keeps a row of buttons in step with the store's open limited packages, listening for refreshes
 * only while it is enabled.
 */
#include "store/screens/hud/LimitStoreUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "store/screens/hud/LimitStoreButton.h"

ENGINE_COMPONENT(LimitStoreUI);

void LimitStoreUI::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<StoreRefreshEvent>(&LimitStoreUI::Refresh);
    // The event tells only of later changes, so the present packages are drawn here.
    Refresh();
}

void LimitStoreUI::OnDisableFromBase() {
    UnregisterAllEvent();
}

void LimitStoreUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const store = GetSubsystem<StoreSystem>();
    _buttonList.Show(*ButtonObj, store ? store->StoreGroupInfo->LimitPackageList : StoreGroup::Packages(),
                     &LimitStoreButton::Init);
}
