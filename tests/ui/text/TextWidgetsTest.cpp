/*
 * Checks three small text widgets: a map position that can be clicked, a text that scrolls inside
 * a narrower parent, and a number field that is held within limits. Each test builds its own world
 * and drives the widget through its public calls or by letting time pass.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Fonts.h"
#include "ui/text/LocationTextUI.h"
#include "ui/text/UIMarqueeText.h"
#include "ui/text/UITextValid.h"
#include "ui/windows/WindowWorld.h"

namespace {

TEST(LocationTextUITest, APlaceIsShownAndAClickLeadsThere) {
    Utility::UI::WindowWorld world;
    std::vector<std::string> log;
    world.Service<WorldPlaceActions>().moveCameraToWorldScenePosition = [&](const WorldMapPosition& to, int size) {
        log.push_back(std::to_string(to.x) + " " + std::to_string(size));
    };
    world.Open(UIName::FleetUI, R"("backtrack": true)");
    auto& text = world.Make<Engine::Text>("text", {});
    auto& location = text.GetObject().Add<LocationTextUI>();
    location.LocationText = text.GetObject().Add<UITextHandler>();
    const auto shown = [&](std::vector<std::int32_t> position) {
        location.Init(position, 2);
        return text.GetText();
    };
    EXPECT_EQ(shown({12, 34}), "X:12 Y:34");
    EXPECT_EQ(shown({3, 13, 34}), "K:3 X:13 Y:34");
    // Four numbers are no position, so the text and the click target of the call before remain.
    EXPECT_EQ(shown({1, 2, 3, 4}), "K:3 X:13 Y:34");
    location.OnClick();
    EXPECT_TRUE(log.empty());
    location.EnableClick = true;
    location.OnClick();
    // The logged 13 is the x of the three-number position, not its leading 3, and 2 is the size
    // given to Init.
    EXPECT_THAT(log, testing::ElementsAre("13 2"));
    EXPECT_FALSE(world.windows.IsShow(UIName::FleetUI)) << "it leads away from the windows";
}

TEST(UIMarqueeTextTest, ALongTextScrollsToItsEndAndStartsOver) {
    Engine::UiWorld world;
    world.Service<Engine::Fonts>().UseFixedWidths();
    auto& window = world.Make<Engine::Text>("window", {{0, 0}, {100, 20}});
    auto& text = world.Make<Engine::Text>("text", {{0, 0}, {80, 20}}, &window.GetObject());
    auto& rect = text.GetRect();
    text.GetObject().Add<UIMarqueeText>();
    world.Skip(3);
    EXPECT_NEAR(rect.OffsetMin().x, 0, 0.01) << "it fits";
    rect.SetSizeDelta({200, 20});
    // Switching the object off and on starts the cycle anew, so the times below count from here.
    text.GetObject().SetActive(false);
    text.GetObject().SetActive(true);
    const auto after = [&](double seconds) {
        world.Skip(seconds, 1.0 / 60);
        return rect.OffsetMin().x;
    };
    // The text rests at 0 at 0.9 s, is near -60 at 2 s, has reached its end at 2.9 s and is back
    // at 0 by 4.1 s. The end is 100 - 200 = -100, where its right edge meets the window's.
    EXPECT_NEAR(after(0.9), 0, 0.01);
    EXPECT_NEAR(after(1.1), -60, 5);
    EXPECT_NEAR(after(0.9), -100, 0.01);
    EXPECT_NEAR(after(1.2), 0, 0.01);
    // Scrolling moves both edges together, so the width must not change.
    EXPECT_NEAR(rect.Width(), 200, 0.01);
    after(1.5);
    rect.SetSizeDelta({50, 20});
    EXPECT_NEAR(after(0.1), 0, 0.01) << "a shorter text is not left half outside";
}

TEST(UITextValidTest, NumbersStayWithinTheirLimits) {
    Engine::UiWorld world;
    auto& text = world.Make<Engine::Text>("text", {});
    auto& valid = text.GetObject().Add<UITextValid>();
    valid.cached = text;
    valid.minValue = 1;
    valid.maxValue = 10;
    for (const auto& [entered, kept] : {std::pair("0.5", "1"), {"12", "10"}, {"7.5", "7.5"}, {"many", "many"}}) {
        text.SetText(entered);
        // Reporting a changed field triggers the check. Numbers outside 1 to 10 move to the nearer
        // limit, while text that is no number stays as entered.
        valid.OnFieldSet("minValue");
        EXPECT_EQ(text.GetText(), kept);
    }
}

}  // namespace
