/*
 * Puts one button under a simulated pointer and counts its clicks while the world's time is moved
 * on by hand. The cases cover the gap that ButtonEx keeps between clicks, the looks of pressed and
 * disabled buttons, and the repeated clicks of a held ContinuesButton.
 */
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "ui/TestWidget.h"
#include "ui/buttons/ButtonEx.h"
#include "ui/buttons/ContinuesButton.h"

namespace {

constexpr Engine::Vector2 Middle{50, 50};

/// A button with a picture under the finger that counts its clicks.
struct ButtonsTest : testing::Test {
    // The picture covers 0 to 100 on both axes, so Middle lies inside it. The count is shared by
    // all rounds of a test, which set it back themselves.
    template <class T>
    T& Make() {
        auto& image = world.Make<Engine::Image>("button", {{0, 0}, {100, 100}});
        T& button = image.GetObject().template Add<T>();
        button.onClick.Add(&button, [this] { ++clicks; });
        return button;
    }

    Engine::UiWorld world;
    int clicks = 0;
};

TEST_F(ButtonsTest, ClicksTooCloseToTheLastOneAreIgnored) {
    auto& button = Make<ButtonEx>();
    struct Case {
        float resumeTime, wait;
        int clicks;
    };
    // A ResumeTime of 3 does not block for three seconds: a tap after 1.1 s counts. The shorter
    // 0.2 applies as it is, so 0.1 s is too soon and 0.3 s is enough.
    for (const auto& c : {Case{3, 0.9f, 1}, Case{3, 1.1f, 2}, Case{0.2f, 0.1f, 1}, Case{0.2f, 0.3f, 2}}) {
        // The pause keeps the last tap of one case from blocking the first tap of the next.
        world.Skip(2);
        clicks = 0;
        button.ResumeTime = c.resumeTime;
        world.Tap(Middle);
        world.Skip(c.wait);
        world.Tap(Middle);
        EXPECT_EQ(clicks, c.clicks) << c.resumeTime << " " << c.wait;
    }
}

TEST_F(ButtonsTest, OtherMouseButtonsNeitherClickNorRestartTheGap) {
    auto& button = Make<ButtonEx>();
    const auto click = [&](Engine::PointerButton with) {
        Engine::PointerEvent event;
        event.button = with;
        button.OnPointerClick(event);
    };
    click(Engine::PointerButton::Left);
    world.Skip(0.9);
    click(Engine::PointerButton::Right);
    world.Skip(0.2);
    EXPECT_EQ(clicks, 1);
    // This is 1.1 s after the first left click but only 0.2 s after the right one, so it would be
    // ignored had the right click restarted the gap.
    click(Engine::PointerButton::Left);
    EXPECT_EQ(clicks, 2);
}

TEST_F(ButtonsTest, AButtonShrinksWhilePressedAndGreysItsLabelWhileDisabled) {
    auto& button = Make<ButtonScale>();
    auto& text = world.Make<Engine::Text>("label", {}, &button.GetObject());
    const Engine::Color gold{1, 0.8f, 0, 1};
    text.SetColor(gold);
    auto& setting = button.GetObject().Add<DisableButtonSetting>();
    setting.ButtonText = text.GetObject().Add<UITextHandler>();

    world.Press(Middle);
    EXPECT_EQ(button.GetTransform().LocalScale(), ButtonScale::s_scaleSize);
    world.Lift(Middle);
    EXPECT_EQ(button.GetTransform().LocalScale(), Engine::Vector3::One());
    // Refresh runs while the label is grey and must not take the grey for its own colour. A second
    // round would reveal a wrongly remembered colour.
    for (int time = 0; time < 2; ++time) {
        button.SetInteractable(false);
        EXPECT_EQ(text.GetColor(), setting.DisableColor.Get());
        button.Refresh();
        button.SetInteractable(true);
        EXPECT_EQ(text.GetColor(), gold);
    }
}

TEST_F(ButtonsTest, AHeldButtonClicksFasterFromStageToStage) {
    auto& button = Make<ContinuesButton>();
    const auto addStage = [&](float upperBound, float delayTime, int count) {
        auto& stage = *button.spaceData.Add();
        stage.upperBound = upperBound;
        stage.delayTime = delayTime;
        stage.addtionCount = count;
    };
    addStage(1, 0.3f, 1);
    addStage(3, 0.1f, 2);
    const auto held = [&](double seconds) {
        // Steps of 0.01 s keep the frames well below the delays of 0.3 s and 0.1 s.
        world.Skip(seconds, 0.01);
        return clicks;
    };
    for (int time = 0; time < 2; ++time) {
        clicks = 0;
        world.Press(Middle);
        EXPECT_EQ(held(0.28), 0) << "each press begins anew";
        EXPECT_EQ(held(1), 4);
        // This quarter of a second brings four clicks, as many as the whole second before it,
        // because the second stage has the shorter delay and the higher count.
        EXPECT_EQ(held(0.25), 8);
        world.Lift(Middle);
        EXPECT_EQ(held(1), 9) << "the release clicks as for any button";
    }
}

}  // namespace
