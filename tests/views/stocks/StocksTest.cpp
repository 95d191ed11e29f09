/*
 * Checks two widgets that follow observed player values: a rate that measures a stock against its
 * storage limit, and a bar that shows an amount of gold. Values are changed through their fields,
 * then a world step lets the change reach the widget before its parts are read.
 */
#include <gtest/gtest.h>

#include "events/bus/EventSystemEntry.h"
#include "ui/TestWidget.h"
#include "views/stocks/ComsumeBar.h"
#include "views/stocks/StockRate.h"
#include "views/stocks/TestPlayer.h"

namespace {

using PropertyObserve::PropertyKey;

struct Stocks : testing::Test {
    Stocks() { EventSystemEntry::Instance(); }

    Engine::UiWorld world;
};

TEST_F(Stocks, AStockIsMeasuredAgainstTheStores) {
    auto& player = TestPlayer::Attach();
    player._metalResMax.SetValue(1000);
    // The key picks the metal property; the three event lists pass text, colour and fill to the
    // child objects named after the @.
    auto& rate = MakeWidget<StockRate>(
        R"("_valueKey": )" + std::to_string(int(PropertyKey::PlayerHasMetal)) + R"(, "_fullColor": [1, 0, 0, 1],
           "_onValueChanged": [{"target": "@text:Text", "operation": "SetText"}],
           "_onStockStateChanged": [{"target": "@text:Text", "operation": "SetColor"}],
           "_onFillAmountChanged": [{"target": "@fill:Image", "operation": "SetFillAmount"}])",
        R"({"name": "text", "components": {"Text": {}}}, {"name": "fill", "components": {"Image": {}}})");
    const auto& text = Part<Engine::Text>(rate, "text");
    const auto& fill = Part<Engine::Image>(rate, "fill");
    EXPECT_EQ(text.GetText(), "0");
    player._metalRes.SetValue(999);
    world.Step();
    EXPECT_EQ(text.GetColor(), Engine::Color::White());
    // The full colour starts at the limit itself: 999 of 1000 is still white, 1000 of 1000 is not.
    player._metalRes.SetValue(1000);
    world.Step();
    EXPECT_EQ(text.GetText(), "1,000");
    EXPECT_NE(text.GetColor(), Engine::Color::White());
    EXPECT_FLOAT_EQ(fill.FillAmount(), 1);
    // A larger store alone must refresh the widget: 1000 / 4000 = 0.25, and the stock no longer
    // counts as full.
    player._metalResMax.SetValue(4000);
    world.Step();
    EXPECT_EQ(text.GetColor(), Engine::Color::White());
    EXPECT_FLOAT_EQ(fill.FillAmount(), 0.25f);
}

TEST_F(Stocks, TheBarFollowsTheGold) {
    // Registered directly under the gold key, this field feeds the bar without a player.
    CommonUtility::EventSystem::SubscribableField<std::int64_t> gold(1500);
    CommonUtility::EventSystem::PropertyManager::Instance().AddProperty(PropertyKey::PlayerHasGold, gold);
    auto& bar = MakeWidget<ComsumeBar>();
    world.Step();
    EXPECT_EQ(Part<AmountText>(bar, "Coin").Amount(), 1500);
    EXPECT_FALSE(Part(bar, "DiamondButton").IsActive());
    gold.SetValue(20);
    world.Step();
    EXPECT_EQ(Part<AmountText>(bar, "Coin").Amount(), 20);
}

}  // namespace
