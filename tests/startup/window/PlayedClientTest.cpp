// The client in its window, played by real events of a display.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "account/screens/login/LoginUI.h"
#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/loading/PatchView.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManager.h"
#include "core/config/GameSetting.h"
#include "engine/device/Device.h"
#include "engine/render/Graphics.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/view/Cameras.h"
#include "net/TestServers.h"
#include "opengl/Window.h"
#include "startup/TestClient.h"
#include "startup/window/TestDisplay.h"
#include "ui/Screen.h"
#include "ui/windows/UIManager.h"

namespace {

using Engine::Vector2;

// Goes before other commands of xdotool, which then act on the window found. --sync waits until
// there is one, and the title must be the one that SetUp gives.
const std::string TheWindow = "search --sync --name '^Played$' ";

/// Taps the splash in time, which brings up the developers' form for an account.
Engine::Routine OpenLoginForm(Engine::Runtime& runtime) {
    const Engine::Scenes& scenes = runtime.GetScenes();
    const auto isShown = [&scenes] {
        return scenes.FindFirst<LoginUI>() && UIManager::Instance()->IsShow(UIName::LoginUI);
    };
    co_await Engine::Until(isShown);
    const Engine::Ref<PatchView> splash = scenes.FindFirst<PatchView>();
    // The reference is asked again after each wait, since the splash may be gone by then.
    if (!splash) co_return;
    // The login screen hears of the tap at once, since on a slow machine its half second is over before the scene has
    // loaded. Until then the splash goes on covering it.
    splash->OnLoginUIClick();
    // Runs the login screen's frame by hand, so that it notices the tap before any more time
    // passes. The tap has hidden the splash, so the next line shows it again.
    scenes.FindFirst<LoginUI>()->OnFrame();
    splash->GetObject().SetActive(true);
    co_await Engine::Until([] { return !Utility::Scene::SceneManager::Instance()->IsChangingScene(); });
    // The second tap takes the splash away for good, now that no scene is changing any more.
    if (splash) splash->OnLoginUIClick();
}

/// The display outlasts the world.
class PlayedClientTest : protected TestDisplay, public TestClient {
protected:
    void SetUp() override {
        // The title has to be set before the search for it, which would otherwise wait in vain.
        world.Service<Engine::Window>().SetTitle("Played");
        // Without a window manager nobody else places the window or gives it the keyboard. At 0, 0
        // a point of the window is the same point of the display, which DoAt and
        // DisplayShowsTheFrame rely on.
        ASSERT_TRUE(Do(TheWindow + "windowmove 0 0 windowfocus"));
        Open("InitialScene");
        Utility::StaticGameSetting::Instance()->DebugSetting().ShowDeveloperTools();
        world.StartRoutine(OpenLoginForm(world));
        ASSERT_TRUE(Until([] { return GameApp::GameSettings() != nullptr; }));
        // The settings must exist before the list can be replaced. Its one entry leads the login
        // to the test's own server.
        const Utility::ServerHost server{"Test", RemoteServerType::Inner, "127.0.0.1", servers.login.Port(), "7"};
        GameApp::GameSettings()->UpdateServerList({&server, 1});
        // Frames so slow that the login screen's half second is over before its scene has loaded.
        for (int frame = 0; frame < 500 && !IsIn(SceneType::LoginScene); ++frame) world.Step(0.3);
        // The splash covers the login form, so a test that clicks before it is gone would hit the
        // splash.
        ASSERT_TRUE(Soon([&] { return !world.GetScenes().FindFirst<PatchView>(); }));
        EXPECT_THAT(world.complaints, testing::Each(testing::Not(testing::HasSubstr("PatchView"))));
    }

    bool Soon(const std::function<bool()>& condition) { return world.PumpUntil(condition); }

    /// Moves the mouse to the middle of a widget, and does something there.
    void DoAt(const Engine::Component& widget, const std::string& commands) {
        // The engine counts y from the bottom and xdotool from the top. In a window 720 high, a
        // middle at (640, 100) becomes "mousemove 640 620".
        const Engine::RectTransform& rect = *widget.GetTransform().AsRect();
        const Vector2 point = Engine::Canvas::Of(rect)->ToScreen(rect.ToWorld(rect.LocalRect().Center()));
        ASSERT_TRUE(Do(fmt::format("mousemove {} {} {}", int(point.x), screen.height - int(point.y), commands)));
    }

    void Click(std::string_view label) {
        ASSERT_TRUE(Soon([&] { return FindButton(world, label); })) << label;
        world.Skip(0.5, 0.25);  // windows fade in
        // Looked up again, since the windows have run on for half a second since the first search.
        DoAt(*FindButton(world, label), "click 1");
    }

    /// Over everything else.
    static Engine::ScrollRect& AddLongList() {
        auto& canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();
        canvas.sortingOrder = 30000;
        // Lets the pointer find what lies on this canvas. The high sorting order puts it before
        // the game's windows, and the content of 2000 leaves room to scroll.
        canvas.GetObject().Add<Engine::GraphicRaycaster>();
        auto& list = Engine::SceneObject::Create("list", &canvas.GetObject()).Add<Engine::ScrollRect>();
        list.content = Engine::SceneObject::Create("content", &list.GetObject()).Add<Engine::Image>().GetRect();
        list.content->SetSize({100, 2000});
        return list;
    }

    /// Whether the display shows what was drawn, at some places all over the screen.
    bool DisplayShowsTheFrame() {
        // Reads back the drawn frame and compares single pixels with the display. At 1280 by 720
        // the steps are 182 and 144, which gives 8 columns and 5 rows. One difference is enough
        // for false, so callers ask repeatedly until the display has caught up.
        const Engine::Texture frame = world.Service<Engine::Graphics>().ReadScreen();
        std::set<unsigned long> colors;
        for (int x = 3; x < frame.width; x += frame.width / 7)
            for (int y = 3; y < frame.height; y += frame.height / 5) {
                const Engine::Pixel pixel = frame.pixels[std::size_t(y * frame.width + x)];
                // The rows of the frame run upwards and those of the display downwards: row 3 of
                // 720 is the display's row 716.
                const unsigned long color = ColorAt(x, frame.height - 1 - y);
                if (color != unsigned(pixel.r << 16 | pixel.g << 8 | pixel.b)) return false;
                colors.insert(color);
            }
        // A screen of one colour would match itself even if nothing had been drawn, so at least
        // two colours are required.
        return colors.size() > 1;
    }

    const Engine::Screen& screen = world.Service<Engine::Device>().screen;
    // The servers wait by pumping this client's world, as both sides run in one test and the
    // client must go on to answer.
    NetSystem::TestServers servers{[this](const auto& isOver) { return Soon(isOver); }};
};

TEST_F(PlayedClientTest, LogsInScrollsResizesAnswersABoxAndCloses) {
    const auto fields = world.GetScenes().FindAll<Engine::InputField>();
    const auto account =
        std::ranges::find(fields, "loginAccountInput", [](auto* field) { return field->GetObject().Name(); });
    ASSERT_NE(account, fields.end());
    DoAt(**account, "click 1 type 4719");
    // Editing by keys: 4719 loses its 9, Left goes before the 1, shift+Left selects the 7, which
    // is copied and pasted at the end of 471. That gives 4717, and shows that cursor, selection
    // and clipboard work together.
    ASSERT_TRUE(Do("key BackSpace Left shift+Left ctrl+c End ctrl+v"));
    ASSERT_TRUE(Soon([&] { return (*account)->GetText() == "4717"; })) << (*account)->GetText();
    EXPECT_TRUE(Soon([&] { return DisplayShowsTheFrame(); }));

    Click("Log in");
    ASSERT_TRUE(servers.TakeLogin());
    servers.RefuseLogin(EErrorCode::eEC_Login_NotFindPlayer);
    ASSERT_TRUE(Soon([&] { return ShowsText(world, "The login failed (71). Please try again."); }));

    ASSERT_TRUE(Do(TheWindow + "windowsize 1000 700"));
    ASSERT_TRUE(Soon([&] { return screen.width == 1000 && screen.height == 700; }));
    EXPECT_TRUE(Soon([&] { return DisplayShowsTheFrame(); }));

    Click("Try again");
    // The first request was taken above, so this one comes from the second try. It must still
    // carry the account that was typed.
    const auto request = servers.TakeLogin();
    ASSERT_TRUE(request);
    EXPECT_EQ(request->strAccount, "4717");

    int pictures = 0;
    auto& cameras = world.Service<Engine::Cameras>();
    cameras.moments.drawing.Add(
        Engine::CallbackList<Engine::Camera&>::Function::Unowned([&pictures](auto&) { ++pictures; }));
    ASSERT_TRUE(Do(TheWindow + "windowunmap"));
    ASSERT_TRUE(Soon([&] { return cameras.isResting; }));
    // Frames drawn before the cameras came to rest do not count, so the counter starts again here.
    // From now until the window is mapped it must stay at zero, while the login and the connection
    // go on behind the hidden window.
    pictures = 0;
    ASSERT_TRUE(servers.LetIn(1'700'000'000'000, 8));
    ASSERT_TRUE(Soon([] { return Subsystems::SystemManager::Instance()->IsGameConnected(); }));
    EXPECT_EQ(pictures, 0);
    ASSERT_TRUE(Do(TheWindow + "windowmap"));
    EXPECT_TRUE(Soon([&] { return pictures > 0 && DisplayShowsTheFrame(); }));

    Engine::ScrollRect& list = AddLongList();
    // Button 5 of an X mouse is the wheel turned down. Two notches must move the content up by
    // twice NotchWay; the rounding takes off small fractions.
    DoAt(list, "click --repeat 2 5");
    EXPECT_TRUE(Soon([&] { return std::round(list.content->AnchoredPosition().y) == 2 * list.NotchWay; }));

    CloseWindows();
    // Has to return because the window was asked to close; the test ends only if the client obeys.
    world.Run();
}

}  // namespace
