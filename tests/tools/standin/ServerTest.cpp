#include "tools/standin/Server.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include "core/sockets/TcpSocket.h"
#include "engine/TestWorld.h"
#include "engine/device/Files.h"
#include "net/ConnectionController.h"
#include "net/TestListener.h"
#include "net/TestServers.h"
#include "tables/ContentTables.h"

namespace Standin {
namespace {

using NetSystem::GoogleProtocolBufMessage;
using testing::ElementsAre;
using testing::HasSubstr;
using Accept = Wire::MSG_CL2GS_UPDATE_PRIVACY_POLICY_VERSION_REQUEST;
using Ask = Wire::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST;
using Accepted = Wire::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE;

/// The client's connections without the game.
struct BareClient {
    BareClient() { controller.SetConnectionListener(&heard); }

    NetSystem::TestListener heard;
    NetSystem::ConnectionController controller;
};

class ServerTest : public testing::Test {
protected:
    ServerTest() { Start(); }

    void Start() {
        server.emplace(Server::Options{.stateFile = stateFile, .isAccessKey = [](auto account, const auto& key) {
                                           return key == "key of " + std::to_string(account);
                                       }});
    }
    bool Until(const std::function<bool()>& condition) {
        return world.PumpUntil([&] {
            server->Step();
            first.controller.Update();
            second.controller.Update();
            return condition();
        });
    }
    /// Without a key as a developer.
    bool LogIn(BareClient& client, const std::string& account, const char* key = nullptr) {
        client.heard.events.clear();
        client.controller.Login({.account = account,
                                 .isForDev = !key,
                                 .accessKey = key ? key : "",
                                 .host = "127.0.0.1",
                                 .port = server->PortNumber()});
        EXPECT_TRUE(Until([&] { return !client.heard.events.empty(); }));
        client.heard.events.clear();
        return client.controller.IsGameConnected();
    }
    template <class Request>
    void Send(const std::shared_ptr<Request>& request = std::make_shared<Request>()) {
        first.controller.Send(GoogleProtocolBufMessage::Allocate(Request::Schema.messageId, request));
    }
    void AcceptVersion(int version) {
        const auto request = std::make_shared<Accept>();
        request->newVersionNum = version;
        Send(request);
    }
    /// Answers come in order, so all earlier ones are there afterwards.
    int AskVersion() {
        first.heard.messages.clear();
        Send<Ask>();
        const auto& messages = first.heard.messages;
        if (!Until([&] { return !messages.empty() && messages.back()->MessageId == Accepted::Schema.messageId; }))
            return -1;
        return messages.back()->GetData<Accepted>()->versionNum;
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
    const std::filesystem::path stateFile = world.folder.path / "state";
    std::optional<Server> server;
    BareClient first, second;
};

TEST_F(ServerTest, WantsTheAccountsKeyFromAllButDevelopers) {
    EXPECT_FALSE(LogIn(first, "77", "key of 78"));
    EXPECT_EQ(first.controller.ConnectionInfo().LastErrorCode, EErrorCode::eEC_Login_AccessTokenIllegal);
    EXPECT_TRUE(LogIn(first, "77", "key of 77"));
    EXPECT_TRUE(LogIn(second, "78"));
    EXPECT_NE(first.controller.ConnectionInfo().PlayerId, second.controller.ConnectionInfo().PlayerId);
}

TEST_F(ServerTest, ASecondLoginKicksTheFirst) {
    ASSERT_TRUE(LogIn(first, "77"));
    ASSERT_TRUE(LogIn(second, "77"));
    ASSERT_TRUE(Until([&] { return !first.heard.events.empty(); }));
    EXPECT_THAT(first.heard.events, ElementsAre("disconnected KickedByOthers"));
}

TEST_F(ServerTest, WhatWasAnsweredOutlivesTheServer) {
    ASSERT_TRUE(LogIn(first, "77"));
    AcceptVersion(4);
    ASSERT_EQ(AskVersion(), 4);
    server->PlayerOf(77).Number("luck") = -3;
    AskVersion();
    first.controller.Disconnect(true);
    Start();
    ASSERT_TRUE(LogIn(first, "77"));
    EXPECT_EQ(AskVersion(), 4);
    EXPECT_EQ(server->PlayerOf(77).Number("luck"), -3);
}

TEST_F(ServerTest, DoesNotStartOnADamagedFileOrAPortInUse) {
    ASSERT_TRUE(LogIn(first, "77"));
    EXPECT_THROW(Server({.port = server->PortNumber()}), std::runtime_error);
    std::string flipped = Engine::ReadFile(stateFile);
    flipped[flipped.size() / 2] ^= 1;
    for (const std::string& damaged : {flipped, flipped.substr(0, 5), std::string()}) {
        Engine::ReplaceFile(stateFile, damaged);
        EXPECT_THROW(Start(), std::runtime_error);
        EXPECT_EQ(Engine::ReadFile(stateFile), damaged);
    }
}

/// Whoever reads that it is damaged may throw it away.
TEST_F(ServerTest, TellsAFileOfAnotherVersionFromADamagedOne) {
    std::string later = "Bowsprit stand-in 2\n";
    const std::uint64_t checksum = crc32_z(0, reinterpret_cast<const Bytef*>(later.data()), later.size());
    for (int shift = 0; shift < 64; shift += 8) later += char(checksum >> shift);
    Engine::ReplaceFile(stateFile, later);
    try {
        Start();
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), HasSubstr("another version. If you move it away"));
    }
}

TEST_F(ServerTest, ARequestWithoutARuleIsNeverASuccess) {
    ASSERT_TRUE(LogIn(first, "77"));
    Send<Wire::MSG_CL2GS_UTILITY_FLOAT_REQUEST>();
    AskVersion();
    EXPECT_EQ(first.heard.messages.at(0)->GetData<Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE>()->nResult, 30);
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("no rule for MSG_CL2GS_UTILITY_FLOAT_REQUEST")));
}

TEST_F(ServerTest, SpoilsRequestsOnDemand) {
    struct Case {
        Fault fault;
        int answers;
        bool isCarriedOut;
    };
    ASSERT_TRUE(LogIn(first, "77"));
    const std::string answer = std::to_string(Accept::Schema.messageId + 1);
    int version = 0;
    for (const Case& c :
         {Case{Fault::Refuse, 1, false}, {Fault::Twice, 2, true}, {Fault::Silent, 0, false}, {Fault::Cut, 0, true}}) {
        first.heard.events.clear();
        server->Spoil(Accept::Schema.messageId, c.fault);
        AcceptVersion(++version);
        if (c.fault == Fault::Cut) {
            ASSERT_TRUE(Until([&] { return std::ranges::count(first.heard.events, "connected") > 0; }));
        }
        EXPECT_EQ(AskVersion() == version, c.isCarriedOut) << version;
        EXPECT_EQ(std::ranges::count(first.heard.events, answer), c.answers) << version;
    }

    server->Spoil(Ask::Schema.messageId, Fault::Late);
    const std::int64_t asked = server->Now();
    world.AddStep(Engine::Stage::Clocks, [&] { world.GetClock().Advance(std::chrono::milliseconds(50)); });
    EXPECT_EQ(AskVersion(), version);
    EXPECT_GE(std::chrono::milliseconds(server->Now() - asked), Server::LateBy);
}

TEST_F(ServerTest, ClosesAConnectionThatSendsNonsenseOrAsksBeforeItsLogin) {
    const auto frame = [](int id, const std::string& body) {
        std::string bytes;
        NetSystem::Header(id, int(body.size())).Serialize(bytes);
        return bytes + body;
    };
    const int login = Wire::MSG_CL2LG_LOGIN_REQUEST::Schema.messageId;
    for (const std::string& bytes :
         {std::string(12, '\xff'), frame(login, "\xff"), frame(9999, ""), frame(Ask::Schema.messageId, "")}) {
        NetSystem::TcpSocket socket(NetSystem::AddressFamily::IPv4, true);
        socket.BeginConnect(NetSystem::Loopback, server->PortNumber());
        ASSERT_TRUE(socket.Wait(true, std::chrono::minutes(1)).write);
        socket.Send(bytes);
        char byte;
        EXPECT_TRUE(Until([&] { return socket.Receive({&byte, 1}) == 0u; }));
    }
    EXPECT_TRUE(LogIn(first, "77"));
}

}  // namespace
}  // namespace Standin
