/*
 * Drives the developers' actions, by keys and by direct calls, and checks their effect on the
 * windows, the drawing, the web pages and the log. The keys need two things together, the demo
 * mode and Shift held for a while. The switches live in a service of the world and not in the
 * panel, so the end of the panel has to turn them off. The actions are reached through one shared
 * instance, which is there as long as the debug window is.
 */
#include "tools/console/panel/DebugUIExtension.h"

#include "app/GameApp.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/InputField.h"
#include "render/devtools/DemoSwitches.h"
#include "render/post/PostRenderManager.h"
#include "tools/console/ConsoleClient.h"
#include "tools/console/panel/DebugLogView.h"
#include "tools/console/panel/DebugUI.h"

namespace Standin {
namespace {

using Engine::Key;

class DebugUIExtensionTest : public ConsoleClient {
protected:
    DebugUIExtension& Actions() { return *DebugUIExtension::Instance(); }

    // Holds the key down for one frame, then runs three more so that a window it opens or closes
    // has changed before the check.
    void Strike(Key key) {
        auto& input = world.Service<Engine::Input>();
        input.KeyDown(key);
        world.Step();
        input.KeyUp(key);
        for (int frame = 0; frame < 3; ++frame) world.Step();
    }
    // Leaves Shift down, because the keys struck next depend on it. The caller ends the hold with
    // LetGoOfShift.
    void HoldShift(double seconds) {
        world.Service<Engine::Input>().KeyDown(Key::Shift);
        world.Skip(seconds);
    }
    void LetGoOfShift() {
        world.Service<Engine::Input>().KeyUp(Key::Shift);
        world.Step();
    }
};

TEST_F(DebugUIExtensionTest, KeysActInTheDemoModeWhileShiftIsHeld) {
    HoldShift(1);
    Strike(Key::P);
    EXPECT_FALSE(IsShown(UIName::PMUI)) << "without the demo mode";
    LetGoOfShift();

    Actions().ToggoleDemoMode();
    Strike(Key::P);
    EXPECT_FALSE(IsShown(UIName::PMUI)) << "without Shift";
    // 0.3 seconds are too few and 0.6 are enough. Shift is let go between the two holds, so that
    // the second is measured from its own start.
    HoldShift(0.3);
    Strike(Key::P);
    EXPECT_FALSE(IsShown(UIName::PMUI)) << "too early";
    LetGoOfShift();
    HoldShift(0.6);
    Strike(Key::P);
    EXPECT_TRUE(IsShown(UIName::PMUI));
    // H takes the console away and S brings it back, each with the same hold of Shift still going
    // on.
    Strike(Key::H);
    EXPECT_FALSE(IsShown(UIName::PMUI));
    Strike(Key::S);
    EXPECT_TRUE(IsShown(UIName::PMUI));
    Strike(Key::C);
    EXPECT_TRUE(world.Service<DemoSwitches>().FreeCam);
    const auto& panel = *AllWindows().GetUI(UIName::DebugUI)->Get<DebugUI>();
    // D hides the object of the panel's root canvas and the next D shows it again. The object's
    // own flag is read, so the state of its parents doesn't matter.
    Strike(Key::D);
    EXPECT_FALSE(panel.RootCanvas()->GetObject().IsActiveSelf());
    Strike(Key::D);
    EXPECT_TRUE(panel.RootCanvas()->GetObject().IsActiveSelf());
}

TEST_F(DebugUIExtensionTest, AConsoleThatCameWithTheOthersCanBeClosed) {
    ASSERT_FALSE(IsShown(UIName::PMUI));
    // Off and on again brings up the console although nobody had opened it by itself. It must
    // still be a window that can be closed in the usual way.
    Actions().DemoToggoleUI(false);
    Actions().DemoToggoleUI(true);
    EXPECT_TRUE(IsShown(UIName::PMUI));
    AllWindows().GetUI(UIName::PMUI)->DestroyUI();
    world.Step();
    EXPECT_FALSE(IsShown(UIName::PMUI));
}

TEST_F(DebugUIExtensionTest, ItsEndSwitchesAllOff) {
    // Both switches are on before the window goes, so that its end has something to turn off.
    Actions().SwitchDemoMode(true);
    Actions().SetFreeCam(true);
    EXPECT_TRUE(world.Service<DemoSwitches>().DemoMode);
    ASSERT_TRUE(world.GetScenes().FindFirst<DebugLogView>());
    // The panel's end takes the shared instance and the log view with it. Code that runs later
    // must expect Instance() to be null.
    AllWindows().DestroyUI(UIName::DebugUI, true, false);
    world.Step();
    EXPECT_FALSE(world.Service<DemoSwitches>().DemoMode || world.Service<DemoSwitches>().FreeCam);
    EXPECT_FALSE(DebugUIExtension::Instance());
    EXPECT_FALSE(world.GetScenes().FindFirst<DebugLogView>());
}

TEST_F(DebugUIExtensionTest, HidesEveryWindowButItsOwn) {
    const Engine::Canvas& console = *AllWindows().GetUI(UIName::PMUI)->Get<Engine::Canvas>();
    const Engine::Canvas& own = *AllWindows().GetUI(UIName::DebugUI)->Get<Engine::Canvas>();
    // Disables the canvases and leaves the windows themselves open. The debug window and the
    // developers' tools are spared, or there would be no way left to switch the others on again.
    Actions().DisableUI();
    EXPECT_FALSE(console.IsEnabled());
    EXPECT_TRUE(own.IsEnabled());
    EXPECT_TRUE(world.GetScenes().FindFirst<DeveloperTools>()->Get<Engine::Canvas>()->IsEnabled());
    // A window opened after the call is drawn as usual: DisableUI works on what is there when it
    // is called and sets no lasting rule.
    const Engine::Canvas& later = *Open(UIName::RatingUI).Get<Engine::Canvas>();
    EXPECT_TRUE(later.IsEnabled());
    Actions().EnableUI();
    EXPECT_TRUE(console.IsEnabled());
}

TEST_F(DebugUIExtensionTest, SetsHowTheGameIsDrawn) {
    auto& rendering = *PostRenderManager::Instance();
    // 100 x 100 is neither of the sizes expected below, so both checks prove that the quality
    // changed something.
    rendering.Initialize(100, 100);
    Actions().SetPostRenderQuality(4);
    EXPECT_EQ(rendering.Width(), 512);
    EXPECT_EQ(rendering.Height(), 512);
    // Quality 0 gives the size of the whole screen, 1280 x 720, where 4 gave a square of 512.
    Actions().SetPostRenderQuality(0);
    EXPECT_EQ(rendering.Width(), 1280);
    EXPECT_EQ(rendering.Height(), 720);
    Actions().SetTargetFrameRate(15);
    EXPECT_EQ(world.TargetFrameRate(), 15);
    Actions().EnableErrorCodeDisplay(true);
    EXPECT_TRUE(GameApp::EnableErroCodeDisplay());
}

TEST_F(DebugUIExtensionTest, OpensTheTypedPageOrATestPage) {
    auto& pages = world.Service<Engine::Device>().openedPages;
    // Called before an address is typed, it still has to open some page, so the first entry is not
    // empty. Once the field is filled, both ways of opening use the typed address.
    Actions().OpenWebURL();
    Find<Engine::InputField>(Actions(), "webviewUrl").SetText("http://bowsprit.example/");
    Actions().OpenWebURL();
    Actions().OpenWebView();
    ASSERT_EQ(pages.size(), 3u);
    EXPECT_NE(pages[0], "");
    EXPECT_EQ(pages[1], "http://bowsprit.example/");
    EXPECT_EQ(pages[2], "http://bowsprit.example/");
}

TEST_F(DebugUIExtensionTest, ShowsTheLog) {
    const Engine::Ref log = world.GetScenes().FindFirst<DebugLogView>();
    EXPECT_FALSE(log->IsLogWindowVisible());
    Actions().SetDebugConsole(true);
    const Engine::SceneObject& button = Engine::ObjectNamed(log->GetObject(), "popup");
    EXPECT_TRUE(button.IsActive());
    // The button opens the log window and hides itself, so one of the two is seen at a time.
    button.Get<Engine::Button>()->Press();
    EXPECT_TRUE(log->IsLogWindowVisible());
    EXPECT_FALSE(button.IsActive());
    world.GetLog().Write(Engine::LogLevel::Warning, "the first one");
    world.GetLog().Write(Engine::LogLevel::Info, "the last one");
    // The list is not filled at the moment of writing, so time has to pass. The newest line then
    // comes first.
    world.Skip(1.5);
    const std::vector<std::string> lines = Lines(Engine::ObjectNamed(log->GetObject(), "lineList"));
    ASSERT_GT(lines.size(), 1u);
    EXPECT_EQ(lines[0], "the last one");
    EXPECT_EQ(lines[1], "the first one");
    // Switching off closes the window that the button had opened and doesn't bring the button
    // back.
    Actions().SetDebugConsole(false);
    EXPECT_FALSE(log->IsLogWindowVisible() || button.IsActive());
}

}  // namespace
}  // namespace Standin
