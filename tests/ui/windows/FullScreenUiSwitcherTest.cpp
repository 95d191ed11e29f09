/*
 * Drives a switcher component through a full-screen window and a run of cutscene events, and
 * collects its reports in a string, a plus for show and a minus for hide. The same object is then
 * disabled and enabled to see whether it catches up on what it missed.
 */
#include <gtest/gtest.h>

#include "events/catalogue/CutsceneEvents.h"
#include "ui/windows/FullScreenUiSwitcher.h"
#include "ui/windows/WindowWorld.h"

namespace {

TEST(FullScreenUiSwitcherTest, HidesWhileTheSceneIsCovered) {
    Utility::UI::WindowWorld world;
    auto& switcher = Engine::SceneObject::Create("switcher").Add<FullScreenUiSwitcher>();
    std::string shown;
    switcher.doWhenFullScreenUiShow.Add(&switcher, [&](bool isShown) { shown += isShown ? "+" : "-"; });
    world.Open(UIName::ShelterUI, R"("sortingLayer": 1)");
    world.windows.Show(UIName::ShelterUI);
    EXPECT_EQ(shown, "-");
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    bus.SendEvent(CutsceneShowEvent::Alloc(false), true);
    bus.SendEvent(CutsceneShowEvent::Alloc(true), true);
    EXPECT_EQ(shown, "-+-");

    switcher.SetEnabled(false);
    bus.SendEvent(CutsceneShowEvent::Alloc(false), true);
    switcher.SetEnabled(true);
    EXPECT_EQ(shown, "-+-") << "it waits for the next change";
    switcher.SetEnabled(false);
    // With this flag set, enabling reports at once, a further minus, though no event came in
    // between.
    switcher.invokeWhenEnable = true;
    switcher.SetEnabled(true);
    EXPECT_EQ(shown, "-+--");
}

}  // namespace
