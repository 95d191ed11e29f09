/*
 * Checks where web pages open: in the device's browser by default, or in a view inside the game
 * once a debug setting is on. Pages handed to the browser are read from the device, pages inside
 * by searching the scenes for web views. The manager is a shared instance that must finish its
 * initialising routine before a page is opened.
 */
#include "app/web/WebViewManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/settings/StaticGameSetting.h"
#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/device/WebView.h"
#include "engine/object/Scene.h"
#include "engine/template/Field.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class WebViewManagerTest : public testing::Test {
protected:
    WebViewManagerTest() {
        const Engine::RoutineHandle ready = world.StartRoutine(pages.Initialize());
        // At most 60 frames are granted, so a routine that hangs shows up as a failed expectation
        // and not as a test without end.
        for (int frame = 0; ready.IsRunning() && frame < 60; ++frame) world.Step();
        EXPECT_TRUE(ready.IsDone());
    }
    void UseWebView() {
        // The setting is written by its field name, and it has to be done before OpenURL, which
        // chooses the place for the page.
        Engine::WriteField(Utility::StaticGameSetting::Instance()->DebugSetting(), "_useWebView", Engine::Value(true));
    }
    std::vector<std::string> PagesInside() const {
        std::vector<std::string> addresses;
        for (const auto* page : world.GetScenes().FindAll<Engine::WebView>()) addresses.push_back(page->address);
        return addresses;
    }

    // Mutable because PagesInside is const but has to search the world's scenes. It stands first
    // since the two members below are taken from services that live in it.
    mutable Engine::TestWorld world;
    Engine::Device& device = world.Service<Engine::Device>();
    WebViewManager& pages = *WebViewManager::Instance();
};

TEST_F(WebViewManagerTest, PagesOpenInTheBrowserUnlessTheBuildShowsThemItself) {
    pages.OpenURL("https://a.example");
    // A page given to the browser is out of the manager's hands, so it does not count as open.
    EXPECT_FALSE(pages.IsOpening());
    UseWebView();
    pages.OpenURL("https://b.example");
    EXPECT_TRUE(pages.IsOpening());
    EXPECT_THAT(device.openedPages, ElementsAre("https://a.example"));
    EXPECT_THAT(PagesInside(), ElementsAre("https://b.example"));
}

TEST_F(WebViewManagerTest, ShowsOnePageAtATime) {
    UseWebView();
    pages.OpenURL("https://a.example");
    // The first page is still showing, so this call is dropped and not queued: after closing, the
    // address has to be opened again.
    pages.OpenURL("https://b.example");
    EXPECT_THAT(PagesInside(), ElementsAre("https://a.example"));
    pages.CloseURL();
    // The view is removed by the end of the next frame, so the search comes after a step.
    world.Step();
    EXPECT_FALSE(pages.IsOpening());
    EXPECT_THAT(PagesInside(), IsEmpty());
    pages.OpenURL("https://b.example");
    EXPECT_THAT(PagesInside(), ElementsAre("https://b.example"));
}

TEST_F(WebViewManagerTest, APageLeavesRoomForNotchesAndTheCloseButton) {
    UseWebView();
    device.screen.Resize(2000, 1000);
    device.screen.dotsPerInch = 326;
    // The free area runs from x = 100 to 1900 on a screen 2000 wide, which leaves 100 on either
    // side. The right margin is 225 because another 125 are kept for the close button.
    device.screen.safeArea = {{100, 0}, {1800, 900}};
    pages.OpenURL("https://a.example");
    const Engine::WebView::Margins& margins = world.GetScenes().FindFirst<Engine::WebView>()->margins;
    EXPECT_NEAR(margins.left, 100, 1);
    EXPECT_EQ(margins.top, 0);
    EXPECT_NEAR(margins.right, 225, 1);
    EXPECT_NEAR(margins.bottom, 100, 1);
}

}  // namespace
