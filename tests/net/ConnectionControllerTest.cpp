#include "net/ConnectionController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/LogLines.h"
#include "engine/TestWorld.h"
#include "net/TestListener.h"
#include "net/TestServers.h"
#include "net/messages/CustomerClassMessage.h"
#include "protocol/messages/Store.h"
#include "tables/TestTables.h"

namespace NetSystem {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

/// A client between a login server and a game server, both played by the test.
struct ConnectionControllerTest : testing::Test {
    ConnectionControllerTest() {
        controller.SetConnectionListener(&listener);
        parameter.account = "77";
        parameter.accessKey = "secret key";
        parameter.host = "127.0.0.1";
        parameter.port = servers.login.Port();
        parameter.gameId = 5;
        parameter.kingdomId = 3;
        parameter.clientVersion = std::make_shared<Wire::ClientVersion>();
        parameter.clientVersion->major = 2;
    }

    void Until(const std::function<bool()>& condition) { ASSERT_TRUE(Pump(condition)); }
    bool Pump(const std::function<bool()>& condition) {
        return world.PumpUntil([&] {
            controller.Update();
            return condition();
        });
    }

    // The steps of a login.
    void LoginAtLoginServer() {
        const auto request = servers.TakeLogin();
        ASSERT_TRUE(request);
        EXPECT_EQ(request->strLoginSession, "secret key");
        servers.SendToGame({});  // which also means success
        servers.login.HangUp();
    }
    void EnterGame() {
        const auto enter = servers.TakePlayer();
        ASSERT_TRUE(enter);
        EXPECT_EQ(enter->un64PlayerId, TestServers::PlayerId);
        EXPECT_EQ(enter->strToken, "login token");
        EXPECT_EQ(enter->unProtocolVersion, 1u);
        EXPECT_EQ(enter->clientVersion->major, 2u);
        EXPECT_EQ(enter->wantKingdomId, 3);
        const auto player = servers.TellPlayer();
        ASSERT_TRUE(player);
        EXPECT_EQ(player->gameId, 5u);
        ASSERT_TRUE(servers.TellTime(123, 0));
    }
    void Login() {
        ASSERT_TRUE(controller.Login(parameter));
        LoginAtLoginServer();
        EnterGame();
        const auto device = servers.Expect<Wire::MSG_CL2GS_UTILITY_DEVICE_REGISTER_NOTIFY>(servers.game);
        ASSERT_TRUE(device);
        EXPECT_EQ(device->ram, 8192);
        Until([&] { return controller.IsGameConnected(); });
    }

    Engine::TestWorld world;
    TableManager::TestTables tables;
    TestServers servers{[this](const auto& condition) { return Pump(condition); }};
    TestListener listener;
    LoginParameter parameter;
    ConnectionController controller;
    const Engine::LogLines log{world.GetLog()};
};

MessagePtr Chat() {
    return GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_Test3),
                                              std::make_shared<Wire::MSG_CL2GS_Test3>());
}

TEST_F(ConnectionControllerTest, LeadsThroughTheLoginServerIntoTheGame) {
    controller.Send(Chat());
    EXPECT_THAT(world.complaints.back(),
                HasSubstr("should not send message when disconnected, messageId: MSG_CL2GS_T"));
    Login();
    EXPECT_THAT(listener.events, ElementsAre("connected", "10110"));

    const ConnectionInfo& info = controller.ConnectionInfo();
    EXPECT_EQ(info.PlayerId, TestServers::PlayerId);
    EXPECT_EQ(info.ServerBuildVersion, 12);
    EXPECT_EQ(info.ServerOperatingTime, 123);
    EXPECT_TRUE(info.IsTokenAvailable());

    controller.Send(Chat());
    EXPECT_TRUE(servers.Expect<Wire::MSG_CL2GS_Test3>(servers.game));
    EXPECT_FALSE(controller.Login(parameter));  // first disconnect

    // Other parts of the client ask for the time as well.
    world.Skip(20);
    bool isSent = false;
    const MessagePtr request = GoogleProtocolBufMessage::Allocate(
        int(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST), std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>());
    request->OnSend = {&controller, [&](Message&) { isSent = true; }};
    controller.Send(request);
    ASSERT_TRUE(servers.TellTime(123, 0));
    Until([&] { return listener.events.size() == 3; });
    EXPECT_TRUE(isSent);
    EXPECT_LT(info.MessageRouteTime, Core::TimeSpan::FromSeconds(10));
    EXPECT_THAT(listener.events, ElementsAre("connected", "10110", "10110"));

    controller.Disconnect(true);
    EXPECT_THAT(listener.events.back(), "disconnected User");
    EXPECT_FALSE(info.IsTokenAvailable());
    for (const char* const secret : {"secret key", "login token", "reconnect token"})
        EXPECT_THAT(log.Text(), Not(HasSubstr(secret)));
}

TEST_F(ConnectionControllerTest, HoldsMessagesBackUntilTheGameIsEntered) {
    ASSERT_TRUE(controller.Login(parameter));
    LoginAtLoginServer();
    ASSERT_TRUE(servers.Accept(servers.game));
    controller.Send(Chat());
    EXPECT_THAT(world.complaints.back(), HasSubstr("enter game not finished, should not send message"));
    EXPECT_THAT(listener.events, IsEmpty());
}

TEST_F(ConnectionControllerTest, ReturnsWithItsTokenWhileItIsFresh) {
    Login();
    controller.Disconnect(false);
    world.Skip(590);
    ASSERT_TRUE(controller.Relogin());
    ASSERT_TRUE(servers.Accept(servers.game));
    const auto request = servers.Expect<Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST>(servers.game);
    EXPECT_EQ(request->un64PlayerId, TestServers::PlayerId);
    EXPECT_EQ(request->strReconnectToken, "reconnect token");
    servers.Answer<Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE>(servers.game,
                                                         [](auto& response) { response.strReconnectToken = "next"; });
    ASSERT_TRUE(servers.TellTime(123, 0));
    Until([&] { return controller.IsGameConnected(); });
    EXPECT_EQ(controller.ConnectionInfo().ReconnectToken(), "next");

    controller.Disconnect(false);
    world.Skip(601);
    ASSERT_TRUE(controller.Relogin());
    LoginAtLoginServer();
}

TEST_F(ConnectionControllerTest, LogsInAnewWhenTheTokenIsRefused) {
    Login();
    controller.Disconnect(false);
    ASSERT_TRUE(controller.Relogin());
    ASSERT_TRUE(servers.Accept(servers.game));
    ASSERT_TRUE(servers.Expect<Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST>(servers.game));
    servers.Answer<Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE>(
        servers.game, [](auto& response) { response.nResult = EErrorCode::eEC_Login_InvalidReconnectToken; });
    LoginAtLoginServer();
    EnterGame();
    Until([&] { return controller.IsGameConnected(); });
}

TEST_F(ConnectionControllerTest, AnAnswerInPiecesSettlesItsRequest) {
    Login();
    controller.Send(GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_CASH_INFO_REQUEST),
                                                       std::make_shared<Wire::MSG_CL2GS_CASH_INFO_REQUEST>()));
    const auto answer = std::make_shared<Wire::MSG_GS2CL_CASH_INFO_RESPONSE>();
    answer->nResult = EErrorCode::eEC_Success;
    const auto piece = std::make_shared<Wire::MSG_BIG_PACKAGE>();
    piece->msgId = std::uint16_t(EMsgType::MSG_GS2CL_CASH_INFO_RESPONSE);
    piece->endFlag = true;
    piece->data = TestPeer::FrameOf(*GoogleProtocolBufMessage::Allocate(piece->msgId, answer));
    piece->totalSize = piece->size = int(piece->data.size());
    servers.game.Send(CustomerClassMessage::Allocate(int(EMsgType::MSG_BIG_PACKAGE), piece));
    Until([&] { return listener.messages.back()->MessageId == piece->msgId; });
    listener.events.clear();
    world.Skip(5);
    controller.Update();
    EXPECT_THAT(listener.events, IsEmpty());
}

TEST_F(ConnectionControllerTest, PassesOverALoginAnswerInTheMiddleOfTheGame) {
    Login();
    servers.Answer<Wire::MSG_LG2CL_LOGIN_RESPONSE>(servers.game);
    servers.Answer<Wire::MSG_GS2CL_Test3Reply>(servers.game);
    Until([&] { return listener.events.size() > 2; });
    EXPECT_THAT(listener.events, ElementsAre("connected", "10110", "10008"));
}

TEST_F(ConnectionControllerTest, GivesUpOnAServerThatLetsItInAndHangsUpAtOnce) {
    const auto comeBack = [&] {
        servers.game.HangUp();
        ASSERT_TRUE(servers.Accept(servers.game));
        ASSERT_TRUE(servers.Expect<Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST>(servers.game));
        servers.Answer<Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE>(servers.game,
                                                             [](auto& answer) { answer.strReconnectToken = "next"; });
        ASSERT_TRUE(servers.TellTime(123, 0));
        Until([&] { return controller.IsGameConnected(); });
    };
    Login();
    // A bad line may break as often as it likes.
    for (int stay = 0; stay < 10; ++stay) {
        world.Skip(6);
        ASSERT_NO_FATAL_FAILURE(comeBack());
    }
    for (int call = 2; call <= 8; ++call) ASSERT_NO_FATAL_FAILURE(comeBack());
    servers.game.HangUp();
    Until([&] { return listener.events.back() == "disconnected Network"; });
}

TEST_F(ConnectionControllerTest, GivesUpOnAServerThatTalksButNeverLetsItIn) {
    ASSERT_TRUE(controller.Login(parameter));
    ASSERT_TRUE(servers.TakeLogin());
    world.Skip(61);
    controller.Update();
    EXPECT_THAT(listener.events, ElementsAre("disconnected TimeOut"));
}

TEST_F(ConnectionControllerTest, TellsWhyALoginFailed) {
    for (const auto& [result, reason] : {std::pair{EErrorCode::eEC_Login_AccountBannedAlready, "disconnected Banned"},
                                         {EErrorCode::eEC_Login_AccessTokenIllegal, "disconnected LoginFailed"}}) {
        listener.events.clear();
        ASSERT_TRUE(controller.Login(parameter));
        ASSERT_TRUE(servers.Accept(servers.login));
        servers.Answer<Wire::MSG_LG2CL_LOGIN_RESPONSE>(servers.login,
                                                       [&](auto& response) { response.nResult = result; });
        Until([&] { return !listener.events.empty(); });
        EXPECT_THAT(listener.events, ElementsAre(reason));
        EXPECT_EQ(controller.ConnectionInfo().LastErrorCode, result);
    }

    listener.events.clear();
    ASSERT_TRUE(controller.Login(parameter));
    LoginAtLoginServer();
    ASSERT_TRUE(servers.Accept(servers.game));
    servers.Answer<Wire::MSG_GS2CL_ENTER_GAME_RESPONSE>(
        servers.game, [](auto& response) { response.nResult = EErrorCode::eEC_Login_WaitReadyForUseTimeOut; });
    Until([&] { return !listener.events.empty(); });
    EXPECT_THAT(listener.events, ElementsAre("disconnected LoginFailed"));
    EXPECT_EQ(controller.ConnectionInfo().LastErrorCode, EErrorCode::eEC_Login_WaitReadyForUseTimeOut);
}

TEST_F(ConnectionControllerTest, HearsWhyTheGameServerHangsUp) {
    struct Case {
        EDisconnectType type;
        const char* event;
        bool keepsToken;
    };
    for (const Case& c : {Case{EDisconnectType::eOTHER_LOGIN, "disconnected KickedByOthers", false},
                          Case{EDisconnectType::eSERVER_SHUTDOWN, "disconnected ServerShutdown", false},
                          Case{EDisconnectType::eKICK_OUT_BY_BAN, "disconnected Banned", false},
                          Case{EDisconnectType::eNONE, "disconnected Network", true}}) {
        Login();
        servers.Answer<Wire::MSG_GS2CL_DISCONNECT_NOTIFY>(servers.game, [&](auto& notify) { notify.type = c.type; });
        servers.game.HangUp();
        Until([&] { return !controller.IsGameConnected(); });
        for (int i = 0; i < 5; ++i) controller.Update();
        EXPECT_EQ(listener.events.back(), c.event);
        EXPECT_EQ(controller.ConnectionInfo().IsTokenAvailable(), c.keepsToken) << c.event;
        EXPECT_FALSE(servers.game.Accept()) << c.event;
    }
}

TEST_F(ConnectionControllerTest, RefusesALoginThatLeadsNowhere) {
    EXPECT_FALSE(controller.Relogin());
    parameter.account = "nobody";
    EXPECT_FALSE(controller.Login(parameter));
    parameter.account = "77";
    parameter.host.clear();
    EXPECT_FALSE(controller.Login(parameter));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("you should call login before")));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("loginAccount is invalid !")));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("ip address is invalid !")));
}

}  // namespace
}  // namespace NetSystem
