/*
 * Opens on the package in its init data, or asks the store system for one and keeps the package
 * view hidden until the answer comes. Both ways end in ShowPackage, which remembers the package.
 * From then on a store refresh closes the window once that package is no longer on offer. The
 * diamond balance is followed by a listener of its own from OnShow to OnHide.
 */
#include "store/screens/packages/StorePopUI.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "store/screens/packages/StorePackageUI.h"
#include "ui/numbers/AmountText.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(StorePopUI);

void StorePopUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _package = nullptr;
    RegisterListener<StoreRefreshEvent>(&StorePopUI::OnRefresh);
    auto* const store = GetSubsystem<StoreSystem>();
    OnChargeEvent.Raise(store && store->StoreGroupInfo->GetChargeInfo());
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        _diamondListener = player->Diamond().AddValueChangeListener(&StorePopUI::OnDiamondChanged, this);
    OnDiamondChanged();

    // The rest may close the window.
    if (const auto* const package = Engine::DataAs<std::shared_ptr<StoreInfo>>(InitData()))
        return ShowPackage(*package);
    // Stays hidden until OnPackageOpened passes the answer on to ShowPackage; without a store
    // there is nothing to ask and the window closes.
    StorePackageUI->GetObject().SetActive(false);
    if (store)
        store->SendOpenLimitPackage({this, &StorePopUI::OnPackageOpened});
    else
        DestroyUI();
}

void StorePopUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    // The member is emptied before the listener is released, so a second OnHide finds null and
    // leaves it alone.
    if (const auto listener = std::exchange(_diamondListener, nullptr)) listener->Unregister();
}

void StorePopUI::OnPackageOpened(std::shared_ptr<StoreInfo> package) {
    // Meanwhile the window may have been opened for another one.
    if (_package) return;
    if (package)
        ShowPackage(package);
    else
        DestroyUI();
}

void StorePopUI::ShowPackage(const std::shared_ptr<StoreInfo>& package) {
    HOTFIX(ShowPackage, package);
    _package = package;
    StorePackageUI->Init(package, false, false, {this, &StorePopUI::ShowItemHint});
    StorePackageUI->GetObject().SetActive(true);
}

// Compares by ID, as the stored pointer would not be found among packages made anew. While no
// package is shown yet, a refresh changes nothing.
void StorePopUI::OnRefresh() {
    HOTFIX(OnRefresh);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!_package || !store) return;
    // Each answer of the server makes the packages anew.
    if (std::ranges::count(store->StoreGroupInfo->LimitPackageList, _package->ID, &StoreInfo::ID) == 0) DestroyUI();
}

void StorePopUI::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    ItemActions::ShowHint(itemId, target);
}

void StorePopUI::OnDiamondChanged() {
    HOTFIX(OnDiamondChanged);
    const auto* const player = GetSubsystem<PlayerSystem>();
    DiamondText->SetAmount(player ? std::int64_t(player->Diamond().Value()) : 0);
}
