/*
 * Marks the control as not ready on creation and ignores taps until SetPackage supplies a package;
 * passing null there turns them off again. With a package, the event goes out before the hint.
 */
#include "views/store/PackageBuyButton.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Readiness.h"
#include "store/StoreInfo.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(PackageBuyButton);

void PackageBuyButton::OnCreated() {
    HOTFIX(OnCreated);
    BaseComponent::OnCreated();
    GetObject().Add<Engine::Readiness>().SetReady(false);
}

void PackageBuyButton::SetPackage(std::shared_ptr<const StoreInfo> package) {
    HOTFIX(SetPackage, package);
    _package = std::move(package);
}

void PackageBuyButton::OnClick() {
    HOTFIX(OnClick);
    if (!_package) return;
    OnBuyEvent.Raise(_package->ID);
    HintManager::PushHintMessage("Store_NoPaying");
}
