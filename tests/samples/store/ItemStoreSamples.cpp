/*
 * Stages the store menu and the special price store. The menu samples differ only in the
 * StoreMenuRequest they build, which OpenMenu passes on after a login that also stocks the player.
 * The special price samples open their window directly after a plain login.
 */
#include "items/StoreNumbers.h"
#include "samples/Sample.h"
#include "store/SpecialPriceInitData.h"
#include "store/StoreMenuRequest.h"
#include "store/screens/items/SpecialPriceStoreUI.h"
#include "store/screens/items/StoreMenuUI.h"
#include "tools/standin/rules/items/Stock.h"

namespace {

StoreMenuUI& OpenMenu(Samples::Stage& stage, const StoreMenuRequest& request) {
    // Gives three of item 27402 during login, so they are in stock before the menu opens.
    stage.LogIn([](Standin::Player& player) { Standin::Give(player, {{27402, 3}}); });
    return stage.Open<StoreMenuUI>(UIName::StoreMenuUI, Engine::MakeData(request));
}

}  // namespace

WINDOW_SAMPLE(StoreMenuUI, tabs) {
    StoreMenuRequest request;
    request.title = "{CapitalBuff_10001}";
    request.hint = std::make_shared<StoreMenuTextOnlyData>("{CapitalBuff_10002}");
    request.tabs = {{0, "{UI_Storage_Battle}", 14}, {27101, "{UI_Storage_Special}", 15}};
    OpenMenu(stage, request);
}

WINDOW_SAMPLE(StoreMenuUI, vip) {
    StoreMenuRequest request;
    request.title = "{UI_Vip_10010}";
    // The chain sets all three flags to true. The single tab below has an empty label, which fits
    // a menu that hides its tabs.
    request.autoHideTab = request.buyImmediately = request.keepAfterBuy = true;
    request.hint = std::make_shared<StoreMenuProgressData>();
    request.tabs = {{0, "", 41}};
    OpenMenu(stage, request);
}

WINDOW_SAMPLE(StoreMenuUI, empty) {
    // Designated initializers must follow the order of declaration; the hint and the flags keep
    // their defaults.
    OpenMenu(stage, {.title = "{UI_Storage_Shop}", .tabs = {{0, "{UI_Storage_Special}", 999}}});
}

WINDOW_SAMPLE(SpecialPriceStoreUI, lacking) {
    stage.LogIn();
    stage.Open(UIName::SpecialPriceStoreUI, std::make_shared<SpecialPriceInitData>(27101, 5));
}

WINDOW_SAMPLE(SpecialPriceStoreUI, buying) {
    stage.LogIn();
    stage.Open(UIName::SpecialPriceStoreUI, std::make_shared<SpecialPriceInitData>(27101, 5))
        .Get<SpecialPriceStoreUI>()
        ->OnItemBuyClick(8001);
}
