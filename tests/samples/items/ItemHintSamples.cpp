/*
 * Opens the item hint window with three kinds of init data: an item id, a ship part and an effect.
 * The samples for items log in through ShowItemHint, which gives item 20103 whatever id it shows.
 * The other two open the window without a login.
 */
#include "items/screens/hints/ItemHintUI.h"
#include "samples/Sample.h"
#include "tables/ships/PartSettings.h"
#include "tools/standin/rules/items/Stock.h"

namespace {

void ShowItemHint(Samples::Stage& stage, int itemId) {
    stage.LogIn([](Standin::Player& player) { Standin::Give(player, {{20103, 1200}}); });
    stage.Open(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, nullptr));
}

}  // namespace

WINDOW_SAMPLE(ItemHintUI, item) {
    ShowItemHint(stage, 20103);
}

WINDOW_SAMPLE(ItemHintUI, medal) {
    ShowItemHint(stage, 31106);
}

WINDOW_SAMPLE(ItemHintUI, chest) {
    ShowItemHint(stage, 40201);
}

WINDOW_SAMPLE(ItemHintUI, part) {
    const PartViewInitData part{TableManager::PartBaseSettings::Get(21), 4, 3};
    stage.Open(UIName::ItemHintUI, std::make_shared<ItemPartData>(part, nullptr));
}

WINDOW_SAMPLE(ItemHintUI, state) {
    stage.Open(UIName::ItemHintUI, std::make_shared<ItemEffectData>(2, nullptr));
}
