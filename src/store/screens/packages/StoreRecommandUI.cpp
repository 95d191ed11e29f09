/*
 * Fills the window with the package that the store group recommends, or hides the package view
 * when there is none. The callbacks lead on from there: OnMoreEvent opens the optional detail
 * view, and OnBuyEvent of either view destroys the window.
 */
#include "store/screens/packages/StoreRecommandUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/screens/packages/StoreDetailUI.h"

ENGINE_COMPONENT(StoreRecommandUI);

void StoreRecommandUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Not each layout has a detail view; where there is one, it starts hidden until ShowDetail
    // brings it up.
    if (DetailUI) DetailUI->GetObject().SetActive(false);
    const auto* const store = GetSubsystem<StoreSystem>();
    const auto package = store ? store->StoreGroupInfo->RecommandPackage() : nullptr;
    RecommandPackageUI->GetObject().SetActive(package != nullptr);
    if (!package) return;
    RecommandPackageUI->Init(package, false, false, {});
    RecommandPackageUI->OnMoreEvent = {this, &StoreRecommandUI::ShowDetail};
    RecommandPackageUI->OnBuyEvent = {this, &StoreRecommandUI::DestroyUI};
}

void StoreRecommandUI::ShowDetail(const std::shared_ptr<StoreInfo>& info) {
    HOTFIX(ShowDetail, info);
    if (!DetailUI) return;
    DetailUI->Init(info, false, false, {});
    DetailUI->OnBuyEvent = {this, &StoreRecommandUI::DestroyUI};
    DetailUI->GetObject().SetActive(true);
}

void StoreRecommandUI::OnClickReport() {
    HOTFIX(OnClickReport);
}
