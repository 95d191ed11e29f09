/*
 * Checks the item views: the tile with its icon, the window that explains an item, the panel for
 * using or buying, the list of usable items and the slider for transported resources. The tests
 * put items in the player's stock, open or build a view, let pending work finish with Settle and
 * compare what is shown. Where a view needs table data that is not there, the test changes the
 * loaded entry through a const_cast before the view reads it. The panel test looks at the server's
 * stock as well, so it covers the whole way from the press to the booking.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "items/screens/hints/ItemHintUI.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/images/ImageLoader.h"
#include "views/items/ItemDisplayer.h"
#include "views/items/ItemUseOrBuyView.h"
#include "views/items/ResourceStockRate.h"
#include "views/items/UseItemContentFiller.h"

namespace Standin {
namespace {

using TableManager::ItemSettings;
using testing::ElementsAre;
using testing::HasSubstr;

class ItemViewsTest : public ItemWindowClient {
protected:
    static constexpr int Minute = 20101, FiveMinutes = 20102, Hour = 20103, Crate = 40201;

    Engine::SceneObject& Explain(int itemId) {
        return Open(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, nullptr));
    }
    // The explaining window can be open with or without its bubble: a chest fills the list, while
    // a pressed row brings up the bubble. So an open window alone does not tell which of the two
    // is seen.
    static bool ShowsBubble(const Engine::SceneObject& window) {
        return Find<Engine::Transform>(window, "HintWindow").GetObject().IsActive();
    }
};

TEST_F(ItemViewsTest, ALateIconDoesNotLandOnAnotherItem) {
    auto& tile = Find<ItemSettingView>(Make("ItemTile name=tile at=center"), "tile");
    // The tile holds several images, and the icon is taken to be the last of them.
    const auto& icon = *tile.GetObject().GetAllInChildren<Engine::Image>().back();
    tile.InitView(ItemSettings::Get(Hour), false);
    Settle();
    const auto hourglass = icon.GetSprite();
    ASSERT_EQ(hourglass, ImageLoader::HadSprite(ItemSettings::Get(Hour)->IconResourcesPath()));

    // The crate's picture has yet to load while the hourglass is there already, so the crate's
    // arrives after the tile has gone back to the hour item.
    tile.InitView(ItemSettings::Get(Crate), false);
    tile.InitView(ItemSettings::Get(Hour), false);
    Settle();
    // Without this the test would also pass if the crate's picture had never arrived.
    ASSERT_TRUE(ImageLoader::HadSprite(ItemSettings::Get(Crate)->IconResourcesPath()));
    EXPECT_EQ(icon.GetSprite(), hourglass);
    EXPECT_TRUE(icon.IsEnabled());

    const Engine::Vector2 square = icon.GetRect().Size();
    const auto wide = std::make_shared<Engine::Sprite>();
    wide->rect.size = {200, 100};
    tile.SetIcon(wide);
    // The height is kept and the width follows the picture: 200 by 100 gives twice the width of
    // the square. The next picture has to start from the square again and not from the widened
    // frame.
    EXPECT_EQ(icon.GetRect().Size(), (Engine::Vector2{2 * square.x, square.y}));
    tile.SetIcon(hourglass);
    EXPECT_EQ(icon.GetRect().Size(), square);
}

TEST_F(ItemViewsTest, AChestListsItsChancesAndTheWayBackClosesOneLevelAtATime) {
    Own(Hour, 1200);
    Engine::SceneObject& window = Explain(Crate);
    EXPECT_FALSE(ShowsBubble(window));
    EXPECT_THAT(Listed(window), ElementsAre(Hour, 27912, GoldItem));
    EXPECT_EQ(Text(Row(window, 27912), "chance"), "30%");
    EXPECT_EQ(Text(Row(window, 27912), "units"), "x 2");

    Row(window, Hour).Get<Engine::Button>()->Press();
    EXPECT_TRUE(ShowsBubble(window));
    EXPECT_EQ(Text(window, "OwnText"), "Owned: 1,200");
    // The first escape closes just the bubble and leaves the list of the chest. The second one
    // closes the window.
    window.Get<ItemHintUI>()->OnEscape();
    EXPECT_FALSE(ShowsBubble(window));
    EXPECT_TRUE(AllWindows().IsShow(UIName::ItemHintUI));
    window.Get<ItemHintUI>()->OnEscape();
    EXPECT_FALSE(AllWindows().IsShow(UIName::ItemHintUI));

    // The long kind of chest is explained first, and its icon leads on.
    Tap(Explain(40202), "ItemIcon");
    // The window is the same object after it was closed and opened again, so the earlier reference
    // still reads it.
    EXPECT_THAT(Listed(window), ElementsAre(31001, GoldItem, 20102, 12101, 12201, 31401));
    EXPECT_EQ(Text(Row(window, GoldItem), "chance"), "30%");
}

TEST_F(ItemViewsTest, WhatTheTablesLackIsLoggedAndLeavesNoWindow) {
    const_cast<TableManager::ItemSetting*>(ItemSettings::Get(Crate))->TargetIndex = 999;
    // Two ways to miss an entry: a chest whose index leads to no contents, and an item id that is
    // itself unknown.
    for (const Engine::DataPtr& data : {Engine::DataPtr(std::make_shared<ItemDetailData>(EntryOf(Crate))),
                                        Engine::DataPtr(std::make_shared<ItemHintData>(7, nullptr))}) {
        // The wait below ends at the first complaint, so those of the round before must be out of
        // the list by now.
        Complaints();
        AllWindows().Show(UIName::ItemHintUI, data);
        ASSERT_TRUE(world.PumpUntil([&] { return !world.complaints.empty(); }));
        // The window gets the time to appear before its absence is checked.
        Settle();
        EXPECT_FALSE(AllWindows().IsShow(UIName::ItemHintUI));
    }
}

TEST_F(ItemViewsTest, AMedalTellsOfItsCaptainAndAStateGoesByItsShownNumber) {
    constexpr int Medal = 31106;
    Grant({{Medal, 7}});
    Engine::SceneObject& window = Explain(Medal);
    EXPECT_EQ(Text(window, "OwnText"), "Owned: 7");
    EXPECT_THAT(Text(window, "ExtraContentText"), AllOf(HasSubstr("Ensign"), HasSubstr("Admiral")));
    for (const auto& [state, name] : {std::pair{1, "Weakened"}, {2, "Burning"}, {3, "Flooded"}, {4, "Marked"}}) {
        // The earlier explanation is dismissed first. The name is then read through the first
        // reference, so each state has to fill that same window.
        Tap(window, "BackgroundMask");
        Open(UIName::ItemHintUI, std::make_shared<ItemEffectData>(state, nullptr));
        EXPECT_EQ(Text(window, "NameText"), name);
    }
}

TEST_F(ItemViewsTest, ThePanelUsesWhatIsOwnedAndBuysTheRest) {
    constexpr int OilCard = 12301, Oil = 23;
    Engine::SceneObject& screen = Make("Box +ItemDisplayer\n    ItemRow _itemUseOrBuyTemplate hidden");
    // ShowBuyItem makes the view from the hidden template, so the view is looked up anew in each
    // round.
    const auto useOne = [&] {
        screen.GetInChildren<ItemDisplayer>()->ShowBuyItem(OilCard, "");
        screen.GetInChildren<ItemUseOrBuyView>()->OnBuyClick();
        Settle();
    };
    Own(OilCard, 1);
    Own(Oil, 0);
    Own(GoldItem, 10);
    useOne();
    // The first round uses up the only card. This one finds none, asks whether to buy, and goes on
    // once Agree has confirmed it.
    useOne();
    Agree();
    EXPECT_EQ(StockOf(OnServer(), Oil), 2000);
    // Two cards of 1,000 oil were used, but just one was paid for, at 4 of the 10 gold.
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 6);
    EXPECT_FALSE(screen.GetInChildren<ItemUseOrBuyView>());
}

TEST_F(ItemViewsTest, TheFillerListsAllThatFallShortAndOneThatCovers) {
    Engine::SceneObject& screen = Make("Box +UseItemContentFiller\n    List listScrollRect\n      ItemRow template");
    auto& filler = *screen.GetInChildren<UseItemContentFiller>();
    for (const int item : {Minute, FiveMinutes, Hour}) Own(item, 1);
    const auto list = [&](EItemType type, int checkValue, EItemType general) {
        filler.Refresh(type, 0, false, false, checkValue, general);
        Settle();
        return Listed(screen);
    };
    // A need of 200 s: the minute falls short and is listed, five minutes cover it, and the list
    // ends there without the hour. A need of -1 sets no bound.
    EXPECT_THAT(list(EItemType::eSPEED_UP, 200, {}), ElementsAre(Minute, FiveMinutes));
    EXPECT_THAT(list(EItemType::eSPEED_UP, -1, {}), ElementsAre(Minute, FiveMinutes, Hour));
    Own(Minute, 0);
    Own(20301, 1);
    // The card of the asked type leads and the general ones follow. The minute is no longer owned,
    // so it drops behind the five minutes.
    EXPECT_THAT(list(EItemType::eSPEED_UP_RESEARCH, 200, EItemType::eSPEED_UP),
                ElementsAre(20301, FiveMinutes, Minute));

    int freeClicks = 0;
    filler.onVIPFreeClick = {&filler, [&](int) { ++freeClicks; }};
    filler.Refresh(EItemType::eSPEED_UP, 1, true, false, -1, {});
    Settle();
    // With the free speed-up switched on, the first row is the free one, and its button calls
    // onVIPFreeClick.
    Tap(Rows(screen).front()->GetObject(), "use");
    EXPECT_EQ(freeClicks, 1);
}

TEST_F(ItemViewsTest, TheGaugeLimitsItsSliderByLoadAndTax) {
    struct Case {
        int holding;
        float tax;
        bool isInclusive;
        int most;
    };
    auto& gauge = MakeWidget<ResourceStockRate>({}, R"({"name": "_inputSlider", "components": {"InputSlider": {}}},
                                                      {"name": "_inclusiveTax", "components": {"Toggle": {}}})");
    auto& slider = Part<InputSlider>(gauge, "_inputSlider");
    auto& inclusive = Part<Engine::Toggle>(gauge, "_inclusiveTax");
    // A layout would normally fill these fields by name, so here they are pointed at the parts by
    // hand.
    Engine::WriteField(gauge, "_inputSlider", Engine::ToValue(&slider));
    Engine::WriteField(gauge, "_inclusiveTax", Engine::ToValue(&inclusive));
    const_cast<PlayerSystem::Amount&>(Me().MaxTransport()).SetValue(800);
    // The ship carries 800. With the tax inside the amount, 1000 leaves 750 to arrive, and 1200
    // would leave 900, which is cut to 800. With the tax on top, up to 800 / 0.75 may be sent,
    // rounded up to 1067, unless the holding is smaller. A tax of 1 would divide by zero, so there
    // the holding alone is the limit.
    for (const auto [holding, tax, isInclusive, most] : {Case{1000, 0.25, true, 750},
                                                         {1000, 0.25, false, 1000},
                                                         {1200, 0.25, true, 800},
                                                         {1200, 0.25, false, 1067},
                                                         {1200, 1, false, 1200}}) {
        const_cast<PlayerSystem::Fraction&>(Me().TransportTaxRate()).SetValue(tax);
        // Tax and toggle must be set before Refresh, which works out the limit from them.
        inclusive.SetOn(isInclusive);
        gauge.Refresh(holding, 5000);
        EXPECT_EQ(slider.maxValue(), most);
    }
}

}  // namespace
}  // namespace Standin
