/*
 * Checks the helpers that fit texts and rectangles to each other, and two small lookups for list
 * texts and fonts. The fixture gives each character a fixed width, so that the expected sizes can
 * be worked out by hand: at font size 10 a character takes 5 units and a line is 12 high. The
 * tests share one text of 60 by 12 units and change its content, its rectangle or the components
 * on its object.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Fonts.h"
#include "engine/ui/UiWorld.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/TextExtension.h"
#include "ui/text/SdfTextFontSetting.h"
#include "ui/text/TextLayoutSizeUpdater.h"
#include "ui/text/TextListItemView.h"
#include "ui/text/TextSizeFitter.h"

namespace {

class TextFittingTest : public testing::Test {
protected:
    TextFittingTest() {
        world.Service<Engine::Fonts>().UseFixedWidths();
        text.SetFontSize(10);
    }

    Engine::UiWorld world;
    /// Twelve characters of 5 units fit in.
    Engine::Text& text = world.Make<Engine::Text>("text", {{0, 0}, {60, 12}});
};

TEST_F(TextFittingTest, ALongTextEndsWithAnEllipsis) {
    const auto shown = [&](const std::string& value) {
        TextExtension::SetTextWithEllipsis(text, value);
        return text.GetText();
    };
    // Twenty characters are cut to eleven, since the ellipsis takes the twelfth place. Exactly
    // twelve still fit and stay whole.
    EXPECT_EQ(shown("abcdefghijklmnopqrst"), "abcdefghijk…");
    EXPECT_EQ(shown("abcdefghijkl"), "abcdefghijkl");
    // An empty value changes nothing, so the text of the call before is still there.
    EXPECT_EQ(shown(""), "abcdefghijkl");
}

TEST_F(TextFittingTest, ARectangleFollowsItsText) {
    auto& updater = text.GetObject().Add<TextLayoutSizeUpdater>();
    // Kept disabled until its target and padding are set, so that it starts with complete
    // settings.
    updater.SetEnabled(false);
    updater.targetGraphic = text;
    updater.expandedWidth = 8;
    updater.SetEnabled(true);
    const auto sizeOf = [&](const std::string& value) {
        text.SetText(value);
        world.Step();
        return text.GetRect().SizeDelta();
    };
    EXPECT_EQ(sizeOf("abcd"), Engine::Vector2(60, 12)) << "nothing is asked for";
    updater.horizontalFit = TextLayoutSizeUpdater::FitMode::PreferredSize;
    // Six characters of 5 units plus the expanded width of 8 make 38. The height stays, as only
    // the horizontal fit was chosen.
    EXPECT_EQ(sizeOf("abcdef"), Engine::Vector2(38, 12));
    updater.SetEnabled(false);
    // Once disabled, the updater leaves the last width in place instead of shrinking it to 5 + 8 =
    // 13.
    EXPECT_EQ(sizeOf("a"), Engine::Vector2(38, 12));
}

TEST_F(TextFittingTest, TranslatedTextsGetTheSizeThatTheyNeed) {
    using enum TextSizeFitter::PreferredMode;
    text.GetObject().Add<LanguageSwitcher>();
    // On a single line these 36 characters measure 36 * 5 = 180 units.
    text.SetText(std::string(36, 'a'));
    auto& rect = text.GetRect();
    const auto rebuild = [&](TextSizeFitter::PreferredMode mode) {
        // The rebuild starts at the canvas and reaches the text below it.
        TextSizeFitter::Rebuild(*world.canvas.GetTransform().AsRect(), mode);
        return rect.Size();
    };
    using enum Engine::Text::HorizontalOverflow;
    for (const auto overflow : {Wrap, Overflow}) {
        text.SetHorizontalOverflow(overflow);
        rect.SetSize({60, 12});
        EXPECT_EQ(rebuild(FiexedWidth), Engine::Vector2(60, 36)) << "three lines";
        rect.SetSize({60, 6});
        // Half the line height of 12 gives twice the single-line width of 180.
        EXPECT_EQ(rebuild(FixedHeight), Engine::Vector2(360, 6));
        EXPECT_EQ(rebuild(PreferredSize), Engine::Vector2(180, 12));
    }
}

TEST_F(TextFittingTest, AnItemKeepsOnlyTextsThatItShows) {
    auto& item = text.GetObject().Add<TextListItemView>();
    item.texts.Resize(2);
    item.texts[0]->onText.Add(&item, [this](const std::string& content) { text.SetText(content); });
    // Positions -1 and 2 lie outside the two entries and must be ignored without harm.
    for (int idx = -1; idx < 3; ++idx) item.SetContent(idx, "text " + std::to_string(idx));
    EXPECT_EQ(text.GetText(), "text 0");
    EXPECT_EQ(item.GetContent(0), "text 0");
    // Entry 1 exists but has no listener, so its content is not kept, and asking for it gives the
    // same empty string as a position out of range.
    EXPECT_EQ(item.GetContent(1), "");
    EXPECT_EQ(item.GetContent(2), "");
}

TEST_F(TextFittingTest, FontsHaveTheirCounterparts) {
    const auto font = std::make_shared<Engine::Font>(), other = std::make_shared<Engine::Font>();
    const auto sdfFont = std::make_shared<Engine::SdfFont>();
    SdfTextFontSetting setting;
    setting.fontConfigs.Resize(3);
    setting.fontConfigs[0]->font = font;
    setting.fontConfigs[1]->fontAsset = sdfFont;
    setting.fontConfigs[2]->font = font;
    // The configurations are not searched directly: until the map is built, even a listed font is
    // not found.
    EXPECT_EQ(setting.GetFontConfig(font.get()), nullptr);
    setting.BuildFontLookupMap();
    // Entries 0 and 2 name the same font, and the later one wins.
    EXPECT_EQ(setting.GetFontConfig(font.get()), &*setting.fontConfigs[2]);
    EXPECT_EQ(setting.GetFontConfig(sdfFont.get()), &*setting.fontConfigs[1]);
    EXPECT_EQ(setting.GetFontConfig(other.get()), nullptr);
}

}  // namespace
