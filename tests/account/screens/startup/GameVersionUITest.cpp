/*
 * Checks the version label in a simulated world: the content number that follows the application
 * version, and the build number that taps bring up. Each test makes the label from a small
 * template and holds a reference to its text, so every comparison sees the current caption.
 */
#include "account/screens/startup/GameVersionUI.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/template/Template.h"
#include "resources/ContentServer.h"
#include "resources/patch/PatchManager.h"

namespace {

TEST(GameVersionUITest, ShowsContentThatCameWhileItWasHidden) {
    using Utility::Resource::PatchManager;
    Engine::TestWorld world;
    const Utility::Resource::ContentServer server(world);
    const auto widget = world.Service<Engine::Templates>().Read(
        R"({"components": {"Text": {}, "GameVersionUI": {"handler": "@"}}})", "the test");
    Engine::SceneObject& object = widget->Instantiate();
    const std::string& text = object.Get<Engine::Text>()->GetText();
    world.Step();
    EXPECT_EQ(text, "v1.0.0");
    object.SetActive(false);
    // Starts the download while the label is inactive. The new number must therefore be picked up
    // once the label is active again, not only at the moment the content arrives.
    PatchManager::Instance()->SetServerTypeReady(true);
    EXPECT_TRUE(world.PumpUntil([] { return PatchManager::Instance()->IsFirstBundleDownloaded(); }));
    object.SetActive(true);
    world.Step();
    EXPECT_EQ(text, "v1.0.0(1)");
}

TEST(GameVersionUITest, ThreeTapsShowTheBuildAndThreeMoreHideIt) {
    Engine::TestWorld world;
    world.Service<Engine::Device>().facts.applicationVersion = "1.2.3";
    const auto widget = world.Service<Engine::Templates>().Read(
        R"({"components": {"Text": {}, "GameVersionUI": {"handler": "@"}}})", "the test");
    Engine::SceneObject& object = widget->Instantiate();
    auto& version = *object.Get<GameVersionUI>();
    const std::string& text = object.Get<Engine::Text>()->GetText();
    world.Step();
    world.Step();
    EXPECT_EQ(text, "v1.2.3(0)");
    // The third tap adds the build and the sixth removes it, so the count starts afresh after each
    // change.
    for (const char* expected :
         {"v1.2.3(0)", "v1.2.3(0)", "v1.2.3(0) Build 1", "v1.2.3(0) Build 1", "v1.2.3(0) Build 1", "v1.2.3(0)"}) {
        version.OnTap();
        EXPECT_EQ(text, expected);
    }
}

}  // namespace
