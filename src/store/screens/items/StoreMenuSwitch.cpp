/*
 * Copies the settings stored in the template into a fresh StoreMenuRequest and opens the store
 * menu window with it.
 */
#include "store/screens/items/StoreMenuSwitch.h"

#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "store/StoreMenuRequest.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(StoreMenuSwitch);

void StoreMenuSwitch::ShowMenu() {
    HOTFIX(ShowMenu);
    const MenuSetting& setting = *_menuSetting;
    StoreMenuRequest request;
    request.autoHideTab = setting.autoHideTab;
    request.title = setting.title;
    // An empty text leaves the hint null, so the window's hint views, which test the hint's type,
    // find no match and hide themselves.
    if (!setting.hint.Get().empty()) request.hint = std::make_shared<StoreMenuTextOnlyData>(setting.hint);
    request.buyImmediately = setting.buyImmediately;
    request.keepAfterBuy = setting.keepAfterBuy;
    for (const auto& tab : setting.tabs) request.tabs.push_back({tab->iconResouceId, tab->tabName, tab->storeNum});
    UIManager::Instance()->Show(UIName::StoreMenuUI, Engine::MakeData(request));
}
