/*
 * Opens the windows for storage, gifts, resources, the port and material fusing. Helpers log in
 * with a known stock and open a window, and some answer its typed view, so that a sample can call
 * a click handler on it directly. What a sample shows thus depends on both the stock given at
 * login and the handler called afterwards. The fusing sample instead builds a small screen around
 * a single view.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "items/MarketSystem.h"
#include "items/ReousrceUseUiData.h"
#include "items/StorageInitData.h"
#include "items/screens/resources/ResourceUseUI.h"
#include "items/screens/storage/MaterialComposeView.h"
#include "items/screens/storage/StorageUI.h"
#include "protocol/messages/HomeBase.h"
#include "samples/Sample.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/ItemSettings.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/items/Stock.h"

namespace {

StorageUI& OpenStorage(Samples::Stage& stage, StorageType source, StorageSubType category) {
    stage.LogIn([](Standin::Player& player) {
        // Pairs of item id and amount. The sample usingExperience clicks on 10102, so that item
        // has to stay in the list.
        Standin::Give(player, {{10102, 12}, {11101, 3}, {12401, 40}, {27912, 7}, {28104, 1}, {40201, 4}});
    });
    const auto data = std::make_shared<StorageInitData>();
    data->storeType = int(source);
    data->subType = int(category);
    return stage.Open<StorageUI>(UIName::StorageUI, data);
}

ResourceUseUI& OpenResources(Samples::Stage& stage, EItemType card, ReousrceUseUiData data = {}) {
    stage.LogIn();
    // Replaces any id in the data passed in, so the card alone decides; the data is a copy, and
    // the caller's own is not touched.
    data.targetRecourceId = int(card);
    return stage.Open<ResourceUseUI>(UIName::ResourceUseUI, std::make_shared<ReousrceUseUiData>(data));
}

void OpenPort(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        // Something must already stand on space 5, since the answer is dereferenced at once. It is
        // changed during login, before the port window opens.
        Standin::BuildingOn(player, 5)->id = 10011;
        Standin::BuildingOn(player, 5)->level = 1;
        Standin::Give(player, {{21, 50000}, {22, 50000}, {23, 50000}, {24, 50000}});
    });
    stage.Open(UIName::PortUI);
    // Lets the opened port come to rest, so that traded sends its requests only after that.
    stage.Settle();
}

}  // namespace

WINDOW_SAMPLE(StorageUI, bag) {
    OpenStorage(stage, StorageType::Storage, StorageSubType::Resources);
}

WINDOW_SAMPLE(StorageUI, shop) {
    OpenStorage(stage, StorageType::Shop, StorageSubType::Battle);
}

WINDOW_SAMPLE(StorageUI, withoutAlliance) {
    OpenStorage(stage, StorageType::Guild, StorageSubType::Special);
}

WINDOW_SAMPLE(StorageUI, usingExperience) {
    OpenStorage(stage, StorageType::Storage, StorageSubType::Resources).OnItemUseClick(10102);
}

WINDOW_SAMPLE(StorageUI, buying) {
    OpenStorage(stage, StorageType::Shop, StorageSubType::SpeedUp).OnItemBuyClick(1021);
}

WINDOW_SAMPLE(GiftStoreUI, offers) {
    stage.LogIn();
    stage.Open(UIName::GiftStoreUI, Engine::MakeData("Marlowe"));
}

WINDOW_SAMPLE(ResourceUseUI, food) {
    OpenResources(stage, EItemType::eFOOD_CARD);
}

WINDOW_SAMPLE(ResourceUseUI, energy) {
    OpenResources(stage, EItemType::eENERGY_CARD);
}

WINDOW_SAMPLE(ResourceUseUI, lacking) {
    OpenResources(stage, EItemType::eOIL_CARD, {0, 900000, 120000, 0});
}

WINDOW_SAMPLE(ResourceUseUI, choosing) {
    // The handler takes the item by its settings, so 12301 must exist in the table.
    OpenResources(stage, EItemType::eOIL_CARD, {0, 0, 120000, 0}).OnUseItem(*TableManager::ItemSettings::Get(12301), 0);
}

WINDOW_SAMPLE(PortUI, fresh) {
    OpenPort(stage);
}

WINDOW_SAMPLE(PortUI, traded) {
    OpenPort(stage);
    GetSubsystem<MarketSystem>()->RequestPortRefresh(0);
    GetSubsystem<MarketSystem>()->RequestPortExchange(1);
}

WINDOW_SAMPLE(MaterialCompose, fusing) {
    stage.LogIn([](Standin::Player& player) { Standin::Give(player, {{27911, 9}, {27912, 2}, {27914, 3}}); });
    // Made by hand instead of read from the table. The stock above has none of 27913, only items
    // with ids around it.
    TableManager::ManufactureMaterialSetting material;
    material.ItemID = 27913;
    material.ItemAmount = 6;
    stage.OpenLines("Screen\n  MaterialCompose name=panel");
    // The view can be found only once the lines are open, and by the name given to it there.
    stage.Object("panel").Get<MaterialComposeView>()->InitView(material);
}
