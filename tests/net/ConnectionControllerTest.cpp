#include "net/ConnectionController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/TypeName.h"
#include "engine/TestWorld.h"
#include "net/TestListener.h"
#include "net/TestPeer.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/TransportMessages.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "tables/TestTables.h"

namespace NetSystem {
namespace {

using namespace ProtocolDefine;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr std::uint64_t PlayerId = 1001;

/// A client between a login server and a game server, both played by the test.
struct ConnectionControllerTest : testing::Test {
    ConnectionControllerTest() {
        controller.SetConnectionListener(&listener);
        parameter.account = "77";
        parameter.accessKey = "secret key";
        parameter.host = "127.0.0.1";
        parameter.port = loginServer.Port();
        parameter.gameId = 5;
        parameter.kingdomId = 3;
        parameter.clientVersion = std::make_shared<ClientVersion>();
        parameter.clientVersion->major = 2;
        world.GetLog().AddListener([this](Engine::LogLevel, std::string_view text) { log += text; });
    }

    void Until(const std::function<bool()>& condition) {
        ASSERT_TRUE(world.PumpUntil([&] {
            controller.Update();
            return condition();
        }));
    }
    /// The next message that the server gets; it must be a T.
    template <class T>
    std::shared_ptr<T> Expect(TestPeer& server) {
        MessagePtr message;
        Until([&] { return bool(message = server.Receive()); });
        if (!message) return nullptr;
        if (message->Data) return message->GetData<T>();
        EXPECT_EQ(Core::EnumText(EMsgType(message->MessageId)), Core::SimpleName<T>());
        return std::make_shared<T>();
    }
    void AcceptClient(TestPeer& server) {
        Until([&] { return server.Accept(); });
        ASSERT_TRUE(Expect<MSG_CL2GS_REGIST>(server));
    }
    template <class T>
    void Answer(
        TestPeer& server, const std::function<void(T&)>& fill = [](T&) {}) {
        auto body = std::make_shared<T>();
        if constexpr (requires { body->nResult; }) body->nResult = EErrorCode::eEC_Success;
        fill(*body);
        server.Send(GoogleProtocolBufMessage::Allocate(T::Schema.messageId, std::move(body)));
    }

    // The steps of a login.
    void LoginAtLoginServer(const std::string& loginToken = "login token") {
        AcceptClient(loginServer);
        ASSERT_EQ(Expect<MSG_CL2LG_LOGIN_REQUEST>(loginServer)->strLoginSession, "secret key");
        Answer<MSG_LG2CL_LOGIN_RESPONSE>(loginServer, [&](auto& response) {
            response.nResult.SetSpecified(false);
            response.un64PlayerId = PlayerId;
            response.strLoginSession = loginToken;
            response.NetAddress = std::make_shared<NetAddress>();
            response.NetAddress->uIp = 0x0100007f;
            response.NetAddress->uPort = std::uint32_t(gameServer.Port());
        });
        loginServer.HangUp();
    }
    void EnterGame() {
        AcceptClient(gameServer);
        const auto enter = Expect<MSG_CL2GS_ENTER_GAME_REQUEST>(gameServer);
        EXPECT_EQ(enter->un64PlayerId, PlayerId);
        EXPECT_EQ(enter->strToken, "login token");
        EXPECT_EQ(enter->unProtocolVersion, 1u);
        EXPECT_EQ(enter->clientVersion->major, 2u);
        EXPECT_EQ(enter->wantKingdomId, 3);
        Answer<MSG_GS2CL_ENTER_GAME_RESPONSE>(gameServer);
        EXPECT_EQ(Expect<MSG_CL2GS_USERINFO_REQUEST>(gameServer)->gameId, 5u);
        Answer<MSG_GS2CL_USERINFO_RESPONSE>(gameServer, [](auto& response) {
            response.strReconnectToken = "reconnect token";
            response.serverBuildVersion = 12;
        });
    }
    void TellTime() {
        ASSERT_TRUE(Expect<MSG_CL2GS_SERVER_TIME_REQUEST>(gameServer));
        Answer<MSG_GS2CL_SERVER_TIME_RESPONSE>(gameServer, [](auto& response) { response.operatingTime = 123; });
    }
    void Login() {
        ASSERT_TRUE(controller.Login(parameter));
        LoginAtLoginServer();
        EnterGame();
        TellTime();
        EXPECT_EQ(Expect<MSG_CL2GS_UTILITY_DEVICE_REGISTER_NOTIFY>(gameServer)->ram, 8192);
        Until([&] { return controller.IsGameConnected(); });
    }

    Engine::TestWorld world;
    TableManager::TestTables tables;
    TestPeer loginServer, gameServer;
    TestListener listener;
    LoginParameter parameter;
    ConnectionController controller;
    std::string log;
};

MessagePtr Chat() {
    return GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_Test3), std::make_shared<MSG_CL2GS_Test3>());
}

TEST_F(ConnectionControllerTest, LeadsThroughTheLoginServerIntoTheGame) {
    controller.Send(Chat());
    EXPECT_THAT(world.complaints.back(),
                HasSubstr("should not send message when disconnected, messageId: MSG_CL2GS_T"));
    Login();
    EXPECT_THAT(listener.events, ElementsAre("connected", "10110"));

    const ConnectionInfo& info = controller.ConnectionInfo();
    EXPECT_EQ(info.PlayerId, PlayerId);
    EXPECT_EQ(info.ServerBuildVersion, 12);
    EXPECT_EQ(info.ServerOperatingTime, 123);
    EXPECT_TRUE(info.IsTokenAvailable());

    controller.Send(Chat());
    EXPECT_TRUE(Expect<MSG_CL2GS_Test3>(gameServer));
    EXPECT_FALSE(controller.Login(parameter));  // first disconnect

    // Other parts of the client ask for the time as well.
    world.Skip(20);
    bool isSent = false;
    const MessagePtr request = GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST),
                                                                  std::make_shared<MSG_CL2GS_SERVER_TIME_REQUEST>());
    request->OnSend = {&controller, [&](Message&) { isSent = true; }};
    controller.Send(request);
    TellTime();
    Until([&] { return listener.events.size() == 3; });
    EXPECT_TRUE(isSent);
    EXPECT_LT(info.MessageRouteTime, Core::TimeSpan::FromSeconds(10));
    EXPECT_THAT(listener.events, ElementsAre("connected", "10110", "10110"));

    controller.Disconnect(true);
    EXPECT_THAT(listener.events.back(), "disconnected User");
    EXPECT_FALSE(info.IsTokenAvailable());
    for (const char* const secret : {"secret key", "login token", "reconnect token"})
        EXPECT_THAT(log, Not(HasSubstr(secret)));
}

TEST_F(ConnectionControllerTest, HoldsMessagesBackUntilTheGameIsEntered) {
    ASSERT_TRUE(controller.Login(parameter));
    LoginAtLoginServer();
    AcceptClient(gameServer);
    controller.Send(Chat());
    EXPECT_THAT(world.complaints.back(), HasSubstr("enter game not finished, should not send message"));
    EXPECT_THAT(listener.events, IsEmpty());
}

TEST_F(ConnectionControllerTest, ReturnsWithItsTokenWhileItIsFresh) {
    Login();
    controller.Disconnect(false);
    world.Skip(590);
    ASSERT_TRUE(controller.Relogin());
    AcceptClient(gameServer);
    const auto request = Expect<MSG_CL2GS_QUICK_LOGIN_REQUEST>(gameServer);
    EXPECT_EQ(request->un64PlayerId, PlayerId);
    EXPECT_EQ(request->strReconnectToken, "reconnect token");
    Answer<MSG_GS2CL_QUICK_LOGIN_RESPONSE>(gameServer, [](auto& response) { response.strReconnectToken = "next"; });
    TellTime();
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
    AcceptClient(gameServer);
    ASSERT_TRUE(Expect<MSG_CL2GS_QUICK_LOGIN_REQUEST>(gameServer));
    Answer<MSG_GS2CL_QUICK_LOGIN_RESPONSE>(
        gameServer, [](auto& response) { response.nResult = EErrorCode::eEC_Login_InvalidReconnectToken; });
    LoginAtLoginServer();
    EnterGame();
    TellTime();
    Until([&] { return controller.IsGameConnected(); });
}

TEST_F(ConnectionControllerTest, TellsWhyALoginFailed) {
    for (const auto& [result, reason] : {std::pair{EErrorCode::eEC_Login_AccountBannedAlready, "disconnected Banned"},
                                         {EErrorCode::eEC_Login_AccessTokenIllegal, "disconnected LoginFailed"}}) {
        listener.events.clear();
        ASSERT_TRUE(controller.Login(parameter));
        AcceptClient(loginServer);
        Answer<MSG_LG2CL_LOGIN_RESPONSE>(loginServer, [&](auto& response) { response.nResult = result; });
        Until([&] { return !listener.events.empty(); });
        EXPECT_THAT(listener.events, ElementsAre(reason));
        EXPECT_EQ(controller.ConnectionInfo().LastErrorCode, result);
    }

    listener.events.clear();
    ASSERT_TRUE(controller.Login(parameter));
    LoginAtLoginServer();
    AcceptClient(gameServer);
    Answer<MSG_GS2CL_ENTER_GAME_RESPONSE>(
        gameServer, [](auto& response) { response.nResult = EErrorCode::eEC_Login_WaitReadyForUseTimeOut; });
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
        Answer<MSG_GS2CL_DISCONNECT_NOTIFY>(gameServer, [&](auto& notify) { notify.type = c.type; });
        gameServer.HangUp();
        Until([&] { return !controller.IsGameConnected(); });
        for (int i = 0; i < 5; ++i) controller.Update();
        EXPECT_EQ(listener.events.back(), c.event);
        EXPECT_EQ(controller.ConnectionInfo().IsTokenAvailable(), c.keepsToken) << c.event;
        EXPECT_FALSE(gameServer.Accept()) << c.event;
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
