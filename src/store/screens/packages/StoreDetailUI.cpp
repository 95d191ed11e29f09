/*
 * Lets the base class raise its buy event first, then hides the object.
 */
#include "store/screens/packages/StoreDetailUI.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(StoreDetailUI);

void StoreDetailUI::OnClickBuy() {
    HOTFIX(OnClickBuy);
    StorePackageUI::OnClickBuy();
    GetObject().SetActive(false);
}
