/*
 * Drives the login window through a simulated world and a scripted SDK, and checks where a login
 * goes, what the SDK is asked and which windows follow. A test calls Open, works the window's
 * parts by object name, lets simulated time pass and plays the SDK's answers. The outcome is read
 * from the login parameters, the SDK's call log and the windows on show. Reading that log also
 * empties it, so some tests read it only to forget what came before.
 */
#include "account/screens/login/LoginUI.h"
#include "engine/ObjectNamed.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/login/LoginSystem.h"
#include "account/sdk/TestSdk.h"
#include "app/loading/PatchView.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManager.h"
#include "core/config/GameSetting.h"
#include "core/types/DateTime.h"
#include "engine/StoredTexts.h"
#include "engine/device/StoredSettings.h"
#include "ui/Screen.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

using Subsystems::SystemManager;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class LoginUITest : public testing::Test {
protected:
    // The members are built before this body runs, so the world and the SDK already stand when the
    // login system is attached.
    LoginUITest() { SystemManager::Instance()->Attach(std::make_shared<LoginSystem>()); }

    void Open() {
        GameApp::SetGameSettings(std::make_shared<Utility::GameSetting>());
        // The servers differ in address and port, so Target() alone tells which one a login used.
        const Utility::ServerHost servers[] = {{"Mine", RemoteServerType::Inner, "127.0.0.1", 7001, "1"},
                                               {"All", RemoteServerType::Public, "127.0.0.2", 7002, "2"}};
        GameApp::GameSettings()->UpdateServerList(servers);
        world.windows.Show(UIName::LoginUI, false);
        ASSERT_TRUE(world.PumpUntil([this] { return world.windows.IsShow(UIName::LoginUI); }));
        window = dynamic_cast<LoginUI*>(world.windows.GetUI(UIName::LoginUI));
        // The form is switched on by hand, so that the tests can use its parts whether or not the
        // window shows it by itself.
        ObjectNamed(window->GetObject(), "loginCanvas").SetActive(true);
    }
    template <class T>
    T& Part(const std::string& name) {
        return *ObjectNamed(window->GetObject(), name).Get<T>();
    }
    // Sets the text before raising the event, so that a listener finds the new text in the field
    // as well as in the argument.
    void Type(const std::string& field, const std::string& text) {
        auto& input = Part<Engine::InputField>(field);
        input.SetText(text);
        input.onEndEdit.Raise(text);
    }
    const std::string& Typed(const std::string& field) { return Part<Engine::InputField>(field).GetText(); }
    /// Where the last login went.
    std::string Target() {
        const NetSystem::LoginParameter& login = SystemManager::Instance()->LoginParameter();
        return Core::Format("{0} at {1}:{2}", login.account, login.host, login.port);
    }

    Utility::UI::WindowWorld world;
    OrvSdk::TestSdk sdk{world};
    LoginUI* window = nullptr;
};

TEST_F(LoginUITest, SignsInByItselfAfterHalfASecond) {
    Open();
    // The clock stands at 0.4 s here and at 0.6 s after the next skip, which puts the automatic
    // login on either side of half a second.
    world.Skip(0.4);
    EXPECT_THAT(sdk.Calls(), Not(Contains(R"(["login"])")));
    world.Skip(0.2);
    EXPECT_THAT(sdk.Calls(), Contains(R"(["login"])"));
    sdk.SignIn("77");
    EXPECT_EQ(Target(), "77 at 127.0.0.1:7001");
}

TEST_F(LoginUITest, OnlyADeveloperComesFromTheSplashToHisPartOfTheWindow) {
    for (const bool isDeveloper : {false, true}) {
        SCOPED_TRACE(isDeveloper);
        // Nothing in this test switches the developer tools off again, so the pass without them
        // has to come first.
        if (isDeveloper) Utility::StaticGameSetting::Instance()->DebugSetting().ShowDeveloperTools();
        world.windows.Show(UIName::PatchView, false);
        ASSERT_TRUE(world.PumpUntil([this] { return world.windows.IsShow(UIName::PatchView); }));
        sdk.Calls();
        Open();
        Engine::SceneObject& form = ObjectNamed(window->GetObject(), "loginCanvas");
        // Open switched the form on. It goes off again so that only the click on the splash can
        // account for its being active later.
        form.SetActive(false);
        dynamic_cast<PatchView*>(world.windows.GetUI(UIName::PatchView))->OnLoginUIClick();
        // One second is longer than the half second after which the window signs in by itself, so
        // a count of 0 means that the developer is really left to choose.
        world.Skip(1);
        EXPECT_EQ(form.IsActive(), isDeveloper);
        EXPECT_EQ(std::ranges::count(sdk.Calls(), R"(["login"])"), isDeveloper ? 0 : 1);
        for (const UIName name : {UIName::LoginUI, UIName::PatchView}) world.windows.DestroyUI(name, true, false);
        world.Step();
    }
}

TEST_F(LoginUITest, ShowsTheNoticeFirstWhileItHolds) {
    const auto inHours = [](double hours) {
        return Core::DateTime::UtcNow().AddHours(hours).ToString("yyyy-MM-dd HH:mm:ss");
    };
    struct Case {
        std::string end;  // written as a time 5 hours behind UTC
        bool isShown;
    };
    // The end is read as a time 5 hours behind UTC. Six hours ago in UTC digits is thus one hour
    // ago, and the notice is over; four hours ago is still one hour ahead. The last case, moved to
    // UTC, would fall into the year 10000 and must still count as the future.
    for (const Case& c : {Case{inHours(-6), false}, Case{inHours(-4), true}, Case{"9999-12-31 23:59:59", true}}) {
        // The configuration is JSON text inside a JSON string, which is why its inner quotes are
        // escaped.
        sdk.Answer("OnConfigLoaded",
                   R"({"rawString": "{\"LoginBox\": {\"showLoginPop\": \"1\", \"endTime\": \")" + c.end + R"(\"}}"})");
        sdk.Calls();
        Open();
        world.Skip(1);
        EXPECT_EQ(world.windows.IsSettingExist(UIName::MaintainanceMessageBoxUI), c.isShown) << c.end;
        EXPECT_EQ(std::ranges::count(sdk.Calls(), R"(["login"])"), c.isShown ? 0 : 1) << c.end;
        for (const UIName window : {UIName::LoginUI, UIName::MaintainanceMessageBoxUI})
            world.windows.DestroyUI(window, true, false);
        world.Step();
    }
}

TEST_F(LoginUITest, AnAddressBelongsToAServerOrIsRemembered) {
    Open();
    EXPECT_EQ(window->GetServerType(), RemoteServerType::Inner);
    Part<Engine::Toggle>("publicToggle").SetOn(true);
    EXPECT_EQ(Typed("ipInputField") + ":" + Typed("portInputField"), "127.0.0.2:7002");
    // No configured server has this address, so the type turns to Custom, while the port stays at
    // the 7002 that the public server filled in.
    Type("ipInputField", "127.0.0.3");
    EXPECT_EQ(window->GetServerType(), RemoteServerType::Custom);
    EXPECT_EQ(Typed("ipInputField") + ":" + Typed("portInputField"), "127.0.0.3:7002");
    // Going to another server and back must bring the typed address again, not that of the server
    // visited in between.
    Part<Engine::Toggle>("innerToggle").SetOn(true);
    Part<Engine::Toggle>("customToggle").SetOn(true);
    EXPECT_EQ(Typed("ipInputField") + ":" + Typed("portInputField"), "127.0.0.3:7002");

    Type("loginAccountInput", "12");
    window->OnLoginButtonClicked();
    EXPECT_EQ(Target(), "12 at 127.0.0.3:7002");
    EXPECT_TRUE(SystemManager::Instance()->LoginParameter().isForDev);
}

TEST_F(LoginUITest, TakesOneOfTheConfiguredLoginServers) {
    const auto configure = [this](const std::string& servers) {
        sdk.Answer("OnConfigLoaded", R"({"rawString": "{\"LoginServer\": [)" + servers + R"(]}"})");
    };
    Open();
    Part<Engine::Toggle>("userLoginServerConfigToggle").SetOn(true);
    // The first server has no number for a port and is passed over, so the choice can only fall on
    // the second.
    configure(R"({\"host\": \"127.0.0.8\", \"port\": \"none\"}, {\"host\": \"127.0.0.9\", \"port\": \"7009\"})");
    window->OnSdkDefaultLoginClick();
    sdk.SignIn("77");
    EXPECT_EQ(Target(), "77 at 127.0.0.9:7009");
    SystemManager::Instance()->Disconnect(true);

    // With no usable server left in the configuration, the login goes to the selected inner
    // server.
    configure(R"({\"host\": \"127.0.0.8\", \"port\": \"none\"})");
    window->OnSdkDefaultLoginClick();
    sdk.SignIn("77");
    EXPECT_EQ(Target(), "77 at 127.0.0.1:7001");
}

TEST_F(LoginUITest, KeepsTheEmailButNotThePassword) {
    Open();
    Type("email", "me@example.org");
    Type("password", "secret");
    window->OnClickLoginByEMail();
    EXPECT_THAT(sdk.Calls(), Contains(R"(["loginByEmail","me@example.org","secret"])"));
    const auto& stored = world.Service<Engine::StoredSettings>();
    EXPECT_EQ(stored.Text("EmailKey"), "me@example.org");
    world.Step();
    // The SDK did receive the password, so this search through all stored texts shows that it went
    // no further. The step before it gives the world a chance to write.
    EXPECT_THAT(StoredTexts(world), AllOf(HasSubstr("me@example.org"), Not(HasSubstr("secret"))));
}

TEST_F(LoginUITest, AFailureTellsTheCodeAndTheWaysOn) {
    struct Case {
        void (*click)(LoginUI&);
        const char *answer, *reason, *code, *method;
    };
    // The failure is shown in a message box, so the manager must have finished its start before
    // the first login fails.
    const auto start = world.StartRoutine(Utility::MessageBoxManager::Instance()->Initialize());
    ASSERT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
    Open();
    // The code shown is the SDK's reason followed by a number for the way of signing in: reason 12
    // gives 12-3, 12-4 or 12-7.
    for (const Case& c :
         {Case{[](LoginUI& ui) { ui.OnSdkDefaultLoginClick(); }, "OnLoginFailed", "12", "12-3", "login"},
          Case{[](LoginUI& ui) { ui.OnGoogleLoginClick(); }, "OnLoginGoogleFailed", "12", "12-4", "loginByGoogleStep1"},
          Case{[](LoginUI& ui) { ui.OnFacebookLoginClick(); }, "OnLoginFacebookFailed", "12", "12-7",
               "loginByFacebookStep1"}}) {
        c.click(*window);
        sdk.Answer(c.answer, c.reason);
        world.Skip(0.5);
        EXPECT_TRUE(ShowsText(world, Core::Format("The login failed ({0}). Please try again.", c.code))) << c.code;
        // Forgets the call made by the first click, so that the one found below can only come from
        // the second try.
        sdk.Calls();
        ASSERT_TRUE(PressButton(world, "Try again"));
        EXPECT_THAT(sdk.Calls(), Contains(HasSubstr(c.method)));
        // The second try has to fail as well, to bring back the box for its other button.
        sdk.Answer(c.answer, c.reason);
        world.Skip(0.5);
        ASSERT_TRUE(PressButton(world, "Other accounts"));
        EXPECT_TRUE(world.PumpUntil([this] { return world.windows.IsShow(UIName::ThirdPartyLoginUI); }));
        // Were this window left open, the wait in the next case would be over at once.
        world.windows.Hide(UIName::ThirdPartyLoginUI);
    }
    window->OnSdkDefaultLoginClick();
    // The SDK never answers this login. After 31 seconds the window has given up by itself, and
    // the further half second lets the box appear.
    world.Skip(31);
    world.Skip(0.5);
    EXPECT_TRUE(ShowsText(world, "The login failed (-3). Please try again.")) << "the SDK says nothing";
    // A sign-in that arrives after the window gave up still counts and takes the message away.
    sdk.SignIn("77");
    world.Skip(0.5);
    EXPECT_FALSE(ShowsText(world, "The login failed (-3). Please try again.")) << "it was late";
}

}  // namespace
