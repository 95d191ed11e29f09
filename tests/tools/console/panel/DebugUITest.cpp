/*
 * Opens and hides the debug panel in the ways a developer can, by a long press, by repeated
 * presses and by events, and reads the facts written on it. The long press is measured in the time
 * of the world, so the tests step the clock while a finger is down. Requests to open name a window
 * and act for the developers' own windows. The panel counts as seen when its window is shown and
 * its root canvas is active too.
 */
#include "tools/console/panel/DebugUI.h"

#include "app/tables/TableEvents.h"
#include "engine/input/Input.h"
#include "player/debug/DebugEvents.h"
#include "tools/console/ConsoleClient.h"

namespace Standin {
namespace {

class DebugUITest : public ConsoleClient {
protected:
    DebugUI& Panel() { return *AllWindows().GetUI(UIName::DebugUI)->Get<DebugUI>(); }
    bool IsSeen() { return IsShown(UIName::DebugUI) && Panel().RootCanvas()->GetObject().IsActive(); }
    std::string Fact(std::string_view name) { return Text(Panel().GetObject(), name); }

    void Hold(Engine::Vector2 place, double seconds) {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, place);
        // A quarter of a second has an exact binary value, so the steps add up without rounding:
        // 4.5 seconds are 18 steps.
        for (double held = 0; held < seconds; held += 0.25) world.Step(0.25);
        input.TouchUp(0, place);
        for (int frame = 0; frame < 3; ++frame) world.Step();
    }
};

TEST_F(DebugUITest, OpensAndClosesAtALongPressBelowTheCorner) {
    const Engine::Vector2 corner{1250, 560};
    EXPECT_FALSE(IsSeen());
    Hold(corner, 4.5);
    EXPECT_FALSE(IsSeen()) << "too short";
    Hold({600, 360}, 6);
    EXPECT_FALSE(IsSeen()) << "another place";
    // Twelve seconds are twice the hold that is enough, yet the panel must open and not close
    // again. A new touch is needed for the next change.
    Hold(corner, 12);
    EXPECT_TRUE(IsSeen()) << "once for each finger";
    Hold(corner, 6);
    EXPECT_FALSE(IsSeen());
    Hold(corner, 6);
    EXPECT_TRUE(IsSeen());
}

TEST_F(DebugUITest, HidesAtTheFifthPress) {
    Open(UIName::DebugUI);
    // A negative amount must not leave a debt: if the count stood at -3, the panel would hide at
    // the eighth press and not at the fifth.
    Panel().TriggerHideCheck(-3);
    // Odd presses are direct calls and even ones are events, and both feed one count. The panel is
    // seen for presses 1 to 4, hidden for 5 to 9 and back at 10.
    for (int press = 1; press <= 10; ++press) {
        if (press % 2)
            Panel().TriggerHideCheck(1);
        else
            Bus().SendEvent(EventDebugModeRequest::Alloc(UIName::DebugUI), true);
        EXPECT_EQ(IsSeen(), press < 5 || press == 10) << press;
    }
    // Five requests that name another window would hide the panel if they were counted.
    for (int press = 0; press < 5; ++press) Bus().SendEvent(EventDebugModeRequest::Alloc(UIName::PMUI), true);
    EXPECT_TRUE(IsSeen());
}

TEST_F(DebugUITest, OpensTheDevelopersWindowsOnRequest) {
    using enum EventUIOpenRequest::Mode;
    // In Normal mode the window ends up as the state says. In Toggle mode a true state flips it,
    // so a shown window is hidden, and a false state leaves it as it was.
    struct Case {
        EventUIOpenRequest::Mode mode;
        bool state, wasShown, isShown;
    };
    const auto ask = [](UIName name, bool state, EventUIOpenRequest::Mode mode) {
        Bus().SendEvent(EventUIOpenRequest::Alloc(state, mode, name), true);
    };
    for (const UIName name : {UIName::DebugUI, UIName::PMUI})
        for (const auto& [mode, state, wasShown, isShown] :
             {Case{Normal, true, true, true}, Case{Normal, true, false, true}, Case{Normal, false, true, false},
              Case{Normal, false, false, false}, Case{Toggle, true, true, false}, Case{Toggle, true, false, true},
              Case{Toggle, false, true, true}, Case{Toggle, false, false, false}}) {
            // Sets the starting state anew, so that no case depends on the one before it.
            if (wasShown)
                AllWindows().Show(name, false);
            else
                AllWindows().Hide(name);
            ask(name, state, mode);
            EXPECT_EQ(IsShown(name), isShown) << int(mode) << state << wasShown;
        }
    // The chat is not a developers' window, so the request is passed over and not even its setting
    // is loaded.
    ask(UIName::ChatUI, true, Normal);
    world.Step();
    EXPECT_FALSE(AllWindows().IsSettingExist(UIName::ChatUI));
}

TEST_F(DebugUITest, TellsTheFacts) {
    Open(UIName::DebugUI);
    // 130 frames of 16.67 ms are about 2.17 seconds, enough for the rate to be measured and
    // written: 1 / 0.01667 rounds to 60.
    for (int frame = 0; frame < 130; ++frame) world.Step(0.01667);
    EXPECT_EQ(Fact("fpsText"), "FPS: 60 (16.67 ms)");
    EXPECT_EQ(Fact("resolutionText"), "1280 x 720(DPI 326) (1280x720)");
    EXPECT_THAT(Fact("versionField"), testing::StartsWith("Version: 1.0.1 Inner ("));
    EXPECT_THAT(Fact("gameidField"), testing::StartsWith("GameID: 1"));
    Bus().SendEvent(EventDataChecksumUpdate::Alloc(false, "12ab", nullptr, nullptr), true);
    EXPECT_EQ(Fact("dataMD5Check"), "Data MD5: (FAIL):12ab");
}

}  // namespace
}  // namespace Standin
