/*
 * Opens real windows on a private X display and checks their size and their handling of the mouse.
 * Input goes in through xdotool as events of the display, and the world is pumped until the engine
 * has seen them. The display is made before the world in both tests, since it sets the environment
 * by which the window finds it, and so it is also destroyed after it.
 */
#include "opengl/Window.h"

#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "engine/view/Cameras.h"
#include "startup/window/TestDisplay.h"

namespace {

using Engine::PointerButton;

TEST(WindowTest, OpensInASizeThatFitsTheDisplay) {
    struct Case {
        int width, height, expectedWidth, expectedHeight;
    };
    // Width and height are limited separately: 1024 by 768 keeps its width but gets 720 in height.
    // On 3840 by 2160 the usual 1280 by 720 is doubled.
    for (const auto& [width, height, expectedWidth, expectedHeight] :
         {Case{1920, 1080, 1280, 720}, Case{1280, 800, 1280, 720}, Case{1024, 768, 1024, 720}, Case{800, 480, 800, 480},
          Case{3840, 2160, 2560, 1440}}) {
        const TestDisplay display(width, height);
        Engine::TestWorld world;
        world.Service<Engine::Window>();
        world.Skip(0.1, 0.01);
        const Engine::Screen& screen = world.Service<Engine::Device>().screen;
        EXPECT_EQ(screen.width, expectedWidth);
        EXPECT_EQ(screen.height, expectedHeight);
    }
}

TEST(WindowTest, APressEndsWithoutAClickWhenTheWindowIsMinimized) {
    const TestDisplay display;
    Engine::UiWorld world;
    auto& button = world.Make<Engine::Button>("button", {{0, 0}, {400, 400}});
    button.GetObject().Add<Engine::Image>();
    int clicks = 0;
    button.onClick.Add(&button, [&] { ++clicks; });
    world.Service<Engine::Window>().SetTitle("Pressed");
    const auto& input = world.Service<Engine::Input>();
    const auto& cameras = world.Service<Engine::Cameras>();
    const std::string window = "search --sync --name '^Pressed$' ";

    ASSERT_TRUE(display.Do(window + "mousemove --window %1 200 300 mousedown 1"));
    ASSERT_TRUE(world.PumpUntil([&] { return input.IsHeld(PointerButton::Left); }));
    ASSERT_TRUE(display.Do(window + "windowunmap"));
    ASSERT_TRUE(world.PumpUntil([&] { return cameras.isResting; }));
    // The button is let go while the window is hidden, and only then is the window shown, so the
    // window gets no release of its own. The engine must have ended the press by itself, without a
    // click.
    ASSERT_TRUE(display.Do("mouseup 1 " + window + "windowmap"));
    ASSERT_TRUE(world.PumpUntil([&] { return !cameras.isResting; }));
    EXPECT_FALSE(input.IsHeld(PointerButton::Left)) << "a drag would go on";
    EXPECT_EQ(clicks, 0);

    // The pointer still rests where the press was, so a plain click is enough to show that the
    // button works again.
    ASSERT_TRUE(display.Do("click 1"));
    EXPECT_TRUE(world.PumpUntil([&] { return clicks > 0; })) << "the next click is lost";
}

}  // namespace
