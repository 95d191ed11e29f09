#include <gtest/gtest.h>

#include "captains/PartInfoBind.h"
#include "protocol/messages/Records.h"
#include "tables/TestTables.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/TestWidget.h"
#include "views/items/CommonItemView.h"
#include "views/items/CommonPartView.h"

namespace {

struct ItemViews : testing::Test {
    ItemViews() {
        tables.Load<TableManager::ItemSettings>("ItemID|Name|Quality|Type",
                                                {"1|Chest|3|402", "2|Frigate|2|301", "3|Coal|1|21"});
    }
    static std::shared_ptr<Wire::ItemInfo> Item(int id, int amount) {
        auto item = std::make_shared<Wire::ItemInfo>();
        item->id = id;
        item->amount = amount;
        return item;
    }
    /// What is seen of the view: name, amount, a frame for its quality and a button for details.
    static std::string Seen(const CommonItemView& view) {
        if (!view.GetObject().IsActive()) return "nothing";
        const auto& amount = Part<Engine::Text>(view, "_itemAmount");
        return Part<Engine::Text>(view, "_itemName").GetText() +
               (amount.GetObject().IsActive() ? " " + amount.GetText() : "") +
               (Part(view, "_qualitySwitcher").IsActive() ? " framed" : "") +
               (Part(view, "_detail").IsActive() ? " with details" : "");
    }

    Engine::UiWorld world;
    TableManager::TestTables tables;
};

TEST_F(ItemViews, EachKindOfItemShowsWhatItHas) {
    auto& view = MakeWidget<CommonItemView>(
        R"("_qualitySwitcher": "@_qualitySwitcher")",
        R"({"name": "_qualitySwitcher", "components": {"SceneObjectSwitch": {"SwitchList": [{"State": 3}]}}})");
    const auto seen = [&](int id, int amount) {
        view.SetItemId(Item(id, amount));
        return Seen(view);
    };
    EXPECT_EQ(seen(1, 1250), "Chest x1,250 framed with details");
    EXPECT_EQ(seen(2, 5), "Frigate") << "nothing is left of the chest";
    EXPECT_EQ(seen(3, 5), "Coal x5");
    EXPECT_EQ(seen(99, 5), "");
    EXPECT_EQ(view.ItemId(), 99);
}

TEST_F(ItemViews, AnEmptyViewMayHideAndATapTellsTheItem) {
    auto& view = MakeWidget<CommonItemView>(R"("_hideIfEmpty": true, "_interactable": true)");
    int tapped = 0;
    view.OnClick = {&view, [&](const CommonItemView::ItemInfo& item) { tapped = item->id; }};
    view.SetItemId(nullptr);
    EXPECT_EQ(Seen(view), "nothing");
    view.SetItemId(Item(3, 1));
    EXPECT_EQ(Seen(view), "Coal x1");
    Engine::PointerEvent tap;
    view.OnPointerClick(tap);
    EXPECT_EQ(tapped, 3);
}

TEST_F(ItemViews, APartShowsItsNameAndLevel) {
    tables.Load<TableManager::PartBaseSettings>("PartID|Name", {"7|Turbine"});
    auto& view =
        MakeWidget<CommonPartView>("", R"({"name": "_name", "components": {"Text": {}, "LanguageSwitcher": {}}})");
    PartInfoBind part(*TableManager::PartBaseSettings::Get(7), 0, 3);
    part.Type = EPartType::eEngine;
    view.ShowPartInfo(part);
    EXPECT_EQ(Part<LanguageSwitcher>(view, "_name").Text(), "Turbine");
    EXPECT_EQ(Part<Engine::Text>(view, "_level").GetText(), "+3");
    EXPECT_EQ(view.PartType(), EPartType::eEngine);
}

}  // namespace
