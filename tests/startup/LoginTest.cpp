// The way from the start of the client into the game.

#include <gmock/gmock.h>

#include "account/screens/login/LoginUI.h"
#include "account/sdk/TestSdk.h"
#include "app/GameApp.h"
#include "app/subsystems/SystemManager.h"
#include "core/config/GameSetting.h"
#include "engine/LogLines.h"
#include "engine/StoredTexts.h"
#include "engine/input/Hand.h"
#include "engine/ui/UiEvents.h"
#include "net/TestServers.h"
#include "services/time/TimeManager.h"
#include "startup/SceneText.h"
#include "startup/TestClient.h"
#include "ui/Screen.h"
#include "ui/loading/LoadingMask.h"

namespace {

using testing::HasSubstr;
using testing::Not;

class LoginTest : public TestClient {
protected:
    /// Starts the client, which signs the player in and calls at the login server.
    void StartUp(int port) {
        Open("InitialScene");
        sdk.Answer("OnInitializeFinish");
        ASSERT_TRUE(Until([] { return GameApp::GameSettings() != nullptr; }));
        // Puts a single local server in the list before OnConfigLoaded sends the client on to the
        // login scene, so that its call arrives at the test's port.
        const Utility::ServerHost server{"Test", RemoteServerType::Inner, "127.0.0.1", port, "7"};
        GameApp::GameSettings()->UpdateServerList({&server, 1});
        sdk.Answer("OnConfigLoaded", "{}");
        ASSERT_TRUE(UntilIn(SceneType::LoginScene));
        // The client must have asked for the login itself before it gets the answer below.
        ASSERT_TRUE(Until([this] {
            const auto calls = sdk.Calls();
            return std::ranges::count(calls, R"(["login"])") > 0;
        }));
        sdk.Answer("OnLogin", R"({"isValid": true, "ORVId": "77", "accessKey": "secret key", "loginType": 1})");
    }
    std::string Screen() { return DescribeScenes(world.GetScenes()); }
    // Lets the client run until the text turns up, and returns false if it does not in the time
    // PumpUntil allows.
    bool ShowsSoon(const std::string& text) {
        return world.PumpUntil([&] { return Screen().find(text) != std::string::npos; });
    }
    bool IsConnectedSoon() {
        return world.PumpUntil([] { return Subsystems::SystemManager::Instance()->IsGameConnected(); });
    }

    OrvSdk::TestSdk sdk{world};
    // While a server waits for something, the client has to go on running, so the servers wait by
    // pumping the world.
    NetSystem::TestServers servers{[this](const auto& isOver) { return world.PumpUntil(isOver); }};
    const Engine::LogLines log{world.GetLog()};
};

TEST_F(LoginTest, LeadsFromTheStartIntoTheGame) {
    StartUp(servers.login.Port());
    const auto request = servers.TakeLogin();
    ASSERT_TRUE(request);
    EXPECT_EQ(request->strAccount, "77");
    EXPECT_EQ(request->strLoginSession, "secret key");
    EXPECT_FALSE(request->loginForDev);
    // The time is in milliseconds and the zone in hours: 1'700'000'000'000 becomes 1.7e9 seconds
    // below, and 8 becomes 28800.
    ASSERT_TRUE(servers.LetIn(1'700'000'000'000, 8));
    ASSERT_TRUE(IsConnectedSoon());

    const auto& time = *Utility::Time::TimeManager::Instance();
    EXPECT_NEAR(time.ServerTime().TotalSeconds(), 1.7e9, 1);
    EXPECT_EQ(time.ServerUTCTimeOffset(), Core::TimeSpan::FromSeconds(8 * 3600));
    EXPECT_LT(time.LoginPassTime(), Core::TimeSpan::FromSeconds(10));
    EXPECT_EQ(GameApp::Instance()->ServerBuildID.Value(), 12);
    EXPECT_THAT(sdk.Calls(), testing::Contains(R"(["setServerId","1"])"));
    // Both give access to the account, so neither may turn up in the log or among the stored
    // texts.
    for (const char* secret : {"secret key", "reconnect token"}) {
        EXPECT_THAT(log.Text(), Not(HasSubstr(secret)));
        EXPECT_THAT(StoredTexts(world), Not(HasSubstr(secret)));
    }
}

TEST_F(LoginTest, SaysWhyAnAccountIsRefused) {
    StartUp(servers.login.Port());
    struct Case {
        EErrorCode result;
        const char *message, *wayOn;
    };
    // The cases form one chain: the button pressed at the end of one brings the login request that
    // the next one takes.
    for (const auto& [result, message, wayOn] :
         {Case{EErrorCode::eEC_Login_NotFindPlayer, "The login failed (71). Please try again.", "Try again"},
          Case{EErrorCode::eEC_Login_AccountBannedAlready, "This account is locked.", "Other accounts"},
          Case{EErrorCode::eEC_Login_AccessTokenIllegal, "Guest", nullptr}}) {
        ASSERT_TRUE(servers.TakeLogin()) << message;
        servers.RefuseLogin(result);
        EXPECT_TRUE(ShowsSoon(message)) << Screen();
        // The last refusal leads back to the choice of accounts, where Guest is itself the text
        // looked for, so there is nothing more to press.
        if (!wayOn) break;
        if (result == EErrorCode::eEC_Login_AccountBannedAlready) {  // his other account may open a window of its own
            // Leaves the client and comes back, then reports the configuration again. Neither may
            // start another login with the locked account, and the fifty steps below give it time
            // to try.
            for (const bool isAway : {true, false}) world.SetPaused(isAway);
            sdk.Answer("OnConfigLoaded", "{}");
            for (int step = 0; step < 50; ++step) world.Step();
            EXPECT_FALSE(servers.login.Accept()) << "the locked account is not tried again";
        }
        ASSERT_TRUE(PressButton(world, wayOn));
        if (result == EErrorCode::eEC_Login_AccountBannedAlready) {
            ASSERT_TRUE(ShowsSoon("Guest"));
            ASSERT_TRUE(PressButton(world, "Guest"));
            // The guest login has two steps. The first names the account, and the second comes
            // after the player has agreed to it. The request of account 78 is then taken by the
            // next case.
            sdk.Answer("OnLoginGuestStep1", "78");
            ASSERT_TRUE(ShowsSoon("Do you want to play with the account 78?"));
            ASSERT_TRUE(PressButton(world, "OK"));
            sdk.Answer("OnLoginGuestStep2", R"({"isValid": true, "ORVId": "78", "accessKey": "other"})");
        }
    }
}

TEST_F(LoginTest, SaysWhenAServerMisbehavesAndGetsInOnceItBehaves) {
    constexpr const char* NoAnswer = "The game server does not answer.";
    // Goes the whole way through the login server to the game server and stops before the game
    // server has said anything.
    const auto reachGameServer = [&] {
        ASSERT_TRUE(servers.TakeLogin());
        servers.SendToGame();
        ASSERT_TRUE(servers.TakePlayer());
    };
    // The first call is the one reachGameServer has already taken, so 4 calls mean three more are
    // accepted here. With `saysAWord` the server sends a message before it hangs up, which must
    // not keep the client trying for ever.
    const auto keepHangingUp = [&](int calls, bool saysAWord) {
        reachGameServer();
        for (int call = 1; call <= calls; ++call) {
            ASSERT_TRUE(call == 1 || servers.Accept(servers.game)) << call;
            if (saysAWord) servers.Answer<Wire::MSG_GS2CL_Test3Reply>(servers.game);
            servers.game.HangUp();
        }
    };
    struct Case {
        const char* message;
        std::function<void()> misbehave;
    };
    const Case cases[] = {{NoAnswer, [&] { keepHangingUp(4, false); }},
                          {NoAnswer, [&] { keepHangingUp(8, true); }},
                          {"The login failed (64). Please try again.",
                           [&] {
                               // No button is pressed between the rounds, so after a refused token
                               // the client has to go back to the login server by itself.
                               for (int refusal = 0; refusal < 3; ++refusal) {
                                   reachGameServer();
                                   servers.Answer<Wire::MSG_GS2CL_ENTER_GAME_RESPONSE>(servers.game, [](auto& answer) {
                                       answer.nResult = EErrorCode::eEC_Login_InvalidLoginToken;
                                   });
                               }
                           }},
                          {"The login failed (0). Please try again.",
                           [&] {
                               reachGameServer();
                               // This answer belongs to the login server and is out of place on a
                               // connection to the game server.
                               servers.Answer<Wire::MSG_LG2CL_LOGIN_RESPONSE>(servers.game);
                           }},
                          {"The login failed (0). Please try again.", [&] {
                               reachGameServer();
                               ASSERT_TRUE(servers.TellPlayer());
                               // Read as milliseconds, this is a thousand times too late, and the
                               // client must turn it down.
                               ASSERT_TRUE(servers.TellTime(1'700'000'000'000'000, 8));  // in microseconds
                           }}};
    StartUp(servers.login.Port());
    for (const auto& [message, misbehave] : cases) {
        SCOPED_TRACE(message);
        // An ASSERT inside the lambda leaves just the lambda, so its failure is passed on here.
        ASSERT_NO_FATAL_FAILURE(misbehave());
        ASSERT_TRUE(ShowsSoon(message)) << Screen();
        while (servers.game.Accept()) continue;  // calls that were given up
        ASSERT_TRUE(PressButton(world, "Try again"));
        // The old message must be gone before the next case, as neighbouring cases expect the same
        // text and would otherwise be content with the old one.
        ASSERT_TRUE(world.PumpUntil([&] { return Screen().find(message) == std::string::npos; }));
    }
    // The last case told the client who the player is, so this time it calls the game server
    // directly with a quick login and does not pass the login server.
    ASSERT_TRUE(servers.Accept(servers.game));
    ASSERT_TRUE(servers.Expect<Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST>(servers.game));
    servers.Answer<Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE>(servers.game);
    ASSERT_TRUE(servers.TellTime(1'700'000'000'000, 8));
    EXPECT_TRUE(IsConnectedSoon());
}

TEST_F(LoginTest, TheBackKeyOffersToLeaveAndKeepsTheLoginScreen) {
    StartUp(servers.login.Port());
    world.Service<Engine::Input>().KeyDown(Engine::Key::Back);
    EXPECT_TRUE(ShowsSoon("Do you want to leave the game?")) << Screen();
    // The question opens over the login scene, whose own text must still be there.
    EXPECT_THAT(Screen(), HasSubstr("Bowsprit"));
}

TEST_F(LoginTest, ShowsThatASilentServerKeepsHimWaiting) {
    StartUp(servers.login.Port());
    // The request is taken but not answered, which keeps the client waiting.
    ASSERT_TRUE(servers.TakeLogin());
    // The condition is never true, so this just lets 1.5 seconds pass.
    Until([] { return false; }, 1.5);
    const auto& picture = *world.GetScenes().FindObject("LoadingMask/_root/_image");
    EXPECT_TRUE(picture.IsActive());
    // The picture must not only be active: the mask has to be the first thing hit in the middle of
    // the screen, so that it catches the taps meant for what lies below.
    const auto& hits = world.Service<Engine::UiEvents>().HitsAt(Engine::MiddleOf(picture));
    ASSERT_FALSE(hits.empty());
    EXPECT_TRUE(hits.front().object->GetInParents<Utility::LoadingMask>()) << hits.front().object->Name();
}

TEST_F(LoginTest, SaysWhenNoServerAnswers) {
    // The temporary peer lives to the end of this statement, so its port closes when StartUp has
    // returned and before ShowsSoon lets the client run on.
    StartUp(NetSystem::TestPeer().Port());  // a port that is closed by now
    EXPECT_TRUE(ShowsSoon("The game server does not answer."));
}

}  // namespace
