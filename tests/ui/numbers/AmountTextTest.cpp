/*
 * Checks how AmountText turns a number into the string of the Text beside it. The format, the
 * optional maximum and the cleared or unknown state together decide the result. The fixture builds
 * world, text and amount in that order, since each is made from the one before it.
 */
#include "ui/numbers/AmountText.h"

#include <gtest/gtest.h>

#include "engine/template/Operations.h"
#include "engine/ui/UiWorld.h"

namespace {

using Format = AmountText::TextFormat;

struct AmountTextTest : testing::Test {
    Engine::UiWorld world;
    Engine::Text& text = world.Make<Engine::Text>("text", {});
    AmountText& amount = text.GetObject().Add<AmountText>();
};

TEST_F(AmountTextTest, EachFormatHasItsForm) {
    struct Case {
        Format format;
        float amount;
        const char* shown;
    };
    // One text serves all the cases, so each must fully replace the result before it. Fractions
    // are cut off and not rounded in the plain format: 2.9 shows as 2.
    for (const auto& c :
         {Case{Format::None, 1500, "1500"}, Case{Format::WithCommas, 1234567, "1,234,567"},
          Case{Format::WithCommas, 0, "0"}, Case{Format::Kmb, 12345, "12.3K"},
          Case{Format::Percentage, 0.125f, "12.5 %"}, Case{Format::Percentage, 1, "100 %"},
          Case{Format::X, 1500, "x1,500"}, Case{Format::PostfixPlus, 30, "30+"}, Case{Format::None, 2.9f, "2"}}) {
        amount.SetFormat(c.format);
        amount.SetAmount(c.amount);
        EXPECT_EQ(text.GetText(), c.shown) << int(c.format);
    }
}

TEST_F(AmountTextTest, AnAmountAboveTheMostIsShownAsMore) {
    amount.SetFormat(Format::None);
    amount.SetMaxAmount(99);
    amount.SetShowMaxIfOverMax(true);
    amount.SetAmount(150);
    EXPECT_EQ(text.GetText(), "99+");
    // Called by name with an integer instead of a float. 99 equals the maximum and does not exceed
    // it, so the plus sign goes away.
    const Engine::Value ninetyNine[] = {Engine::Value(99)};
    Engine::Operations::Call(amount, "SetAmount", ninetyNine);
    EXPECT_EQ(text.GetText(), "99");
}

TEST_F(AmountTextTest, ItShowsZeroUntilItGetsAnAmount) {
    AmountText& early = world.Make<Engine::Text>("early", {}).GetObject().Add<AmountText>();
    early.SetAmount(5);
    // The first step must not overwrite the 5 that was set before it, while the fixture's own
    // text, which got no amount, shows 0.
    world.Step();
    EXPECT_EQ(text.GetText(), "0");
    EXPECT_EQ(early.Text().Text(), "5");
}

TEST_F(AmountTextTest, AnAmountComesBackAfterItWasCleared) {
    amount.SetFormat(Format::Percentage);
    amount.SetAmount(0.5f);
    amount.Clear();
    EXPECT_EQ(text.GetText(), "0");
    // The same amount as before the clearing must be written again; skipping it as unchanged would
    // leave the 0.
    amount.SetAmount(0.5f);
    EXPECT_EQ(text.GetText(), "50 %");
    amount.Clear();
    amount.SetAmount(0.0f);
    EXPECT_EQ(text.GetText(), "0 %");
    amount.SetToUnknown();
    EXPECT_EQ(text.GetText(), "???");
    amount.SetAmount(0.5f);
    EXPECT_EQ(text.GetText(), "50 %");
}

}  // namespace
