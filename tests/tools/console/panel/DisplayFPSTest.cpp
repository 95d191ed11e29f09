/*
 * Steps a world frame by frame and reads the label that shows the frame time. The label is
 * rewritten about once a second from a smoothed value, so the tests choose frame counts just short
 * of that second and just past it.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/template/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiWorld.h"
#include "tools/console/panel/DisplayPerformanceInfo.h"

namespace {

TEST(DisplayFPSTest, WritesTheSmoothedTimeOnceASecond) {
    Engine::UiWorld world;
    world.Service<Engine::Device>().screen.Resize(1920, 1080);
    const auto original = world.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DisplayFPS");
    const Engine::SceneObject& display = original->Instantiate();
    const Engine::Text& label = *display.GetInChildren<Engine::Text>();
    // 49 frames of 0.02 make 0.98 seconds, so nothing is written yet. Three more make 1.04 and
    // pass the mark.
    for (int frame = 0; frame < 49; ++frame) world.Step(0.02);
    EXPECT_EQ(label.GetText(), "");
    for (int frame = 0; frame < 3; ++frame) world.Step(0.02);
    const std::string first = label.GetText();
    // The smoothed time is still a little under the true 20 ms, and 1000 / 19.9 rounds to 50
    // frames.
    EXPECT_TRUE(first.starts_with("19.9 ms (50 fps)\nQualityLevel:")) << first;
    EXPECT_TRUE(first.ends_with("\nSupportMultiThreaded:True")) << first;
    EXPECT_EQ(label.FontSize(), 54);
    // 20 slower frames add 0.8 seconds and the old text stays. Ten more pass the second, and the
    // value is on its way from 19.9 to 40.
    for (int frame = 0; frame < 20; ++frame) world.Step(0.04);
    EXPECT_EQ(label.GetText(), first);
    for (int frame = 0; frame < 10; ++frame) world.Step(0.04);
    EXPECT_TRUE(label.GetText().starts_with("38")) << label.GetText();
}

TEST(DisplayFPSTest, CountsTheShipsThatThinkInPlaceOfTheDevice) {
    Engine::UiWorld world;
    // The template has no text in it, so the label found below is made by the component as it
    // runs.
    const auto original = world.Service<Engine::Templates>().Read(
        R"({"components": {"Canvas": {}, "DisplayPerformanceInfo": {}}})", "test");
    const Engine::SceneObject& display = original->Instantiate();
    world.Skip(1.2);
    const std::string text = display.GetInChildren<Engine::Text>()->GetText();
    EXPECT_TRUE(text.ends_with(" fps)\nUpdateAICount : 0")) << text;
}

}  // namespace
