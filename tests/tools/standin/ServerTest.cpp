#include "tools/standin/Server.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include "core/sockets/TcpSocket.h"
#include "engine/FullDisk.h"
#include "engine/TestWorld.h"
#include "engine/device/Files.h"
#include "net/ConnectionController.h"
#include "net/TestListener.h"
#include "net/TestServers.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "tables/ContentTables.h"
#include "tools/standin/rules/social/Replays.h"

namespace Standin {
namespace {

using NetSystem::GoogleProtocolBufMessage;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using Accept = Wire::MSG_CL2GS_UPDATE_PRIVACY_POLICY_VERSION_REQUEST;
using Ask = Wire::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST;
using Accepted = Wire::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE;

/// The client's connections without the game.
struct BareClient {
    BareClient() { controller.SetConnectionListener(&heard); }

    // Declared before the controller, so it is destroyed after it, and the pointer handed to the
    // controller stays valid as long as the controller lives.
    NetSystem::TestListener heard;
    NetSystem::ConnectionController controller;
};

class ServerTest : public testing::Test {
protected:
    ServerTest() { Start(); }

    // Also restarts: emplace destroys a running server before it builds the next, so the two never
    // compete for the state file. If the constructor throws, the optional is left empty. Account
    // 77 has to show "key of 77".
    void Start() {
        server.emplace(Server::Options{.stateFile = stateFile, .isAccessKey = [](auto account, const auto& key) {
                                           return key == "key of " + std::to_string(account);
                                       }});
    }
    // The server goes first, so the controllers can pick up in the same frame what it has just
    // sent. False means that the condition did not come true in the time PumpUntil allows.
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
        // Old events would end the wait below at once. A refused login must raise an event too,
        // since any event ends the wait and the connection's state then decides the result. The
        // second clearing lets a test see only what happens after its login.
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
        // An answer left from an earlier question would satisfy the wait before the new one
        // arrives. The result is -1 if none comes, which no test uses as a version.
        first.heard.messages.clear();
        Send<Ask>();
        const auto& messages = first.heard.messages;
        if (!Until([&] { return !messages.empty() && messages.back()->MessageId == Accepted::Schema.messageId; }))
            return -1;
        return messages.back()->GetData<Accepted>()->versionNum;
    }

    // The order of these members matters. The state file's path is taken from the world's folder,
    // and at the end the clients go first, then the server, and only then the world and the
    // tables.
    TableManager::ContentTables tables;
    Engine::TestWorld world;
    const std::filesystem::path stateFile = world.folder.path / "state";
    std::optional<Server> server;
    BareClient first, second;
};

// A key for another account is refused, and without a key the login counts as a developer's. Two
// accounts must also get two different players.
TEST_F(ServerTest, WantsTheAccountsKeyFromAllButDevelopers) {
    EXPECT_FALSE(LogIn(first, "77", "key of 78"));
    EXPECT_EQ(first.controller.ConnectionInfo().LastErrorCode, EErrorCode::eEC_Login_AccessTokenIllegal);
    EXPECT_TRUE(LogIn(first, "77", "key of 77"));
    EXPECT_TRUE(LogIn(second, "78"));
    EXPECT_NE(first.controller.ConnectionInfo().PlayerId, second.controller.ConnectionInfo().PlayerId);
}

// The login of the second clears only its own events, so the first's notice is kept even if it
// arrives while the second is still logging in.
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
    // Set directly on the server, not by a request. The question after it makes the server answer
    // once more before the restart, and the number is negative to show that the sign survives the
    // file.
    server->PlayerOf(77).Number("luck") = -3;
    AskVersion();
    first.controller.Disconnect(true);
    Start();
    ASSERT_TRUE(LogIn(first, "77"));
    EXPECT_EQ(AskVersion(), 4);
    EXPECT_EQ(server->PlayerOf(77).Number("luck"), -3);
}

TEST_F(ServerTest, ACrashLosesNothingThatWasAnswered) {
    ASSERT_TRUE(LogIn(first, "77"));
    for (int version = 1; version < 40; ++version) {
        AcceptVersion(version);
        ASSERT_EQ(AskVersion(), version);
    }
    // Read while the server is still running, so it holds nothing that an orderly shutdown might
    // add. The last answered version is 39.
    const std::string atCrash = Engine::ReadFile(stateFile);
    // The last change may have reached the disk in part.
    for (const std::string& rest : {std::string(), std::string(3, '\0'), std::string(40, '\1')}) {
        // The old server must be gone before its file is replaced under it.
        server.reset();
        Engine::ReplaceFile(stateFile, atCrash + rest);
        // The second start reads the file as the first one left it, so an incomplete end must not
        // spoil what is written after it.
        for (int start = 0; start < 2; ++start) Start();
        EXPECT_EQ(server->PlayerOf(77).Kept<Accepted>().versionNum, 39) << rest.size();
    }
}

TEST_F(ServerTest, ReadsOlderFilesAndGoesOnFromTheirLatestTime) {
    server.reset();
    const std::int64_t later = 2'000'000'000'000;
    std::string file = "Bowsprit stand-in 1\n";
    // Writes eight bytes, the lowest first: 77 becomes the byte 4D and seven zero bytes.
    const auto put = [&file](std::uint64_t number) {
        for (int shift = 0; shift < 64; shift += 8) file += char(number >> shift);
    };
    constexpr std::string_view name = "grown until";
    // The length, 11 here, stands before the name's characters, and the value follows them.
    for (const std::uint64_t number : {77, 1001, 0, 1, int(name.size())}) put(number);
    file += name;
    put(later);
    // The checksum covers everything before it, the heading line included, so it has to be put in
    // last.
    put(crc32_z(0, reinterpret_cast<const Bytef*>(file.data()), file.size()));
    Engine::ReplaceFile(stateFile, file);
    // The time is in milliseconds and ahead of the world's clock, so the server must take it from
    // the file. The second start shows that it is still there after the first has opened the file.
    for (int start = 0; start < 2; ++start) {
        Start();
        EXPECT_EQ(server->Now(), later);
        EXPECT_EQ(server->PlayerOf(77).Number(name), later);
    }
}

// A change that can't be written is held in memory and its answer is kept back, while later
// requests are refused at once. When there is room again, the held answer goes out and the refused
// changes leave no trace.
TEST_F(ServerTest, AFullDiskHoldsBackAnAnswerAndRefusesTheNextRequests) {
    ASSERT_TRUE(LogIn(first, "77"));
    AcceptVersion(1);
    ASSERT_EQ(AskVersion(), 1);
    first.heard.messages.clear();
    const auto& answers = first.heard.messages;
    const auto resultOf = [](const NetSystem::MessagePtr& answer) {
        return answer->GetData<Wire::MSG_GS2CL_UPDATE_PRIVACY_POLICY_VERSION_RESPONSE>()->nResult.As<EErrorCode>();
    };
    {
        // The limit lies ten bytes above the present size, so the next change does not fit in
        // whole.
        const Engine::FullDisk full(std::filesystem::file_size(stateFile) + 10);
        AcceptVersion(2);
        // Asks the server directly, because the client must not have an answer yet.
        ASSERT_TRUE(Until([&] { return server->PlayerOf(77).Kept<Accepted>().versionNum == 2; }));
        for (std::size_t refused = 1; refused < 4; ++refused) {
            world.GetClock().Advance(std::chrono::seconds(20));
            AcceptVersion(3);
            // The count equals the number of refusals, so the answer to version 2 is not among
            // them. Each round comes 20 seconds after the last, and still the complaint is made
            // once.
            ASSERT_TRUE(Until([&] { return answers.size() == refused; }));
            EXPECT_EQ(resultOf(answers.back()), EErrorCode::eEC_General_ServerIsBusy);
        }
        EXPECT_THAT(world.complaints, Contains(HasSubstr("requests are refused")).Times(1));
    }
    world.GetClock().Advance(std::chrono::seconds(1));
    // Three refusals and then the held answer make four. It reports success for version 2, and
    // version 3 was never taken over.
    ASSERT_TRUE(Until([&] { return answers.size() == 4; }));
    EXPECT_EQ(resultOf(answers.back()), EErrorCode::eEC_Success);
    EXPECT_EQ(AskVersion(), 2);
}

TEST_F(ServerTest, ReplaysWaitForRoomOnTheDiskAndGoAfterAWeek) {
    const std::filesystem::path folder = world.folder.path / "replays";
    // The iterator throws if the folder is missing, so the folder has to exist even while the disk
    // is full.
    const auto files = [&folder] {
        std::vector<std::filesystem::path> found;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) found.push_back(entry.path());
        return found;
    };
    KeepReplaysIn(*server, folder);
    Wire::BattleReport report;
    {
        const Engine::FullDisk full;
        // Two replays fail to reach the disk, but one complaint covers both. They are kept and
        // written a second later, once there is room.
        for (int battle = 0; battle < 2; ++battle) KeepReplay(*server, Wire::PlaybackPacket(), report);
        EXPECT_THAT(files(), IsEmpty());
        EXPECT_THAT(world.complaints, SizeIs(1));
    }
    server->Jump(std::chrono::seconds(1));
    server->Step();
    ASSERT_THAT(files(), SizeIs(2));

    const auto old = files()[0];
    // Dated back seven days, and the jump of an hour carries it past the week. The other replay is
    // about an hour old by then and must stay.
    last_write_time(old, last_write_time(old) - std::chrono::days(7));
    server->Jump(std::chrono::hours(1));
    server->Step();
    EXPECT_THAT(files(), AllOf(SizeIs(1), Not(Contains(old))));
}

/// Else fleets would come home in ten days because the clock was ahead once.
TEST_F(ServerTest, ItsClockFollowsTheMachinesButNeverGoesBack) {
    using namespace std::chrono_literals;
    constexpr std::chrono::seconds day = 24h, tenYears = std::chrono::years(10);
    struct Case {
        const char* name;
        // How far the machine's clock is set in this step, and how much the server's clock has
        // gained in total since the beginning, not in this step alone.
        struct {
            std::chrono::seconds setBy, passed;
        } steps[3];
    };
    // In the first case the clock goes a day ahead, so the server gains 24 hours. It is set back a
    // day and the server stays at 24, and 8 more hours then count in full, which makes 32. In the
    // last case the clock falls ten years back and returns, and neither counts.
    for (const Case& c : {Case{"ahead by a day", {{day, day}, {-day, day}, {8h, day + 8h}}},
                          Case{"ahead by years", {{tenYears, tenYears}, {-tenYears, tenYears}, {8h, tenYears + 8h}}},
                          Case{"behind until it was put right", {{-tenYears, 0s}, {tenYears, 0s}, {8h, 8h}}}})
        for (const bool isRestarted : {false, true}) {
            // A remembered time would carry over into the next case, so the file goes too, after
            // the server that uses it.
            server.reset();
            std::filesystem::remove(stateFile);
            Start();
            const std::int64_t begin = server->Now();
            for (const auto& [setBy, passed] : c.steps) {
                world.GetClock().SetToday(world.GetClock().Today() + setBy);
                // With a restart the server has to know from its file, not from memory, how far it
                // had come.
                if (isRestarted) Start();
                EXPECT_EQ(std::chrono::milliseconds(server->Now() - begin), passed) << c.name << isRestarted;
            }
        }
}

TEST_F(ServerTest, DoesNotStartOnADamagedFileOrAPortInUse) {
    ASSERT_TRUE(LogIn(first, "77"));
    EXPECT_THROW(Server({.port = server->PortNumber()}), std::runtime_error);
    // The size after the login but before the version is accepted, so more records follow this
    // place in the finished file.
    const std::size_t sizeBefore = std::filesystem::file_size(stateFile);
    AcceptVersion(1);
    ASSERT_EQ(AskVersion(), 1);
    server.reset();
    const std::string whole = Engine::ReadFile(stateFile);
    const auto flippedAt = [whole](std::size_t place) {
        std::string flipped = whole;
        flipped[place] ^= 1;
        return flipped;
    };
    // A changed bit at byte 100, one in the last byte before the later records, a heading cut
    // after 5 characters, and an empty file. Unlike an incomplete end after a crash, these must
    // stop the start.
    for (const std::string& damaged : {flippedAt(100), flippedAt(sizeBefore - 1), whole.substr(0, 5), std::string()}) {
        Engine::ReplaceFile(stateFile, damaged);
        EXPECT_THROW(Start(), std::runtime_error);
        // A failed start must leave the file untouched, so that what it holds can still be
        // recovered.
        EXPECT_EQ(Engine::ReadFile(stateFile), damaged);
    }
}

/// Whoever reads that it is damaged may throw it away.
TEST_F(ServerTest, TellsAFileOfAnotherVersionFromADamagedOne) {
    server.reset();
    Engine::ReplaceFile(stateFile, "Bowsprit stand-in 3\n");
    try {
        Start();
        // Without this, a start that throws nothing would pass.
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), HasSubstr("another version. If you move it away"));
    }
}

TEST_F(ServerTest, ARequestWithoutARuleIsNeverASuccess) {
    ASSERT_TRUE(LogIn(first, "77"));
    Send<Wire::MSG_CL2GS_UTILITY_FLOAT_REQUEST>();
    // Nothing is pumped between the sending and the moment AskVersion clears the messages, so the
    // clearing can't lose the first answer. It arrives ahead of the version and is therefore at
    // index 0.
    AskVersion();
    EXPECT_EQ(first.heard.messages.at(0)->GetData<Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE>()->nResult, 30);
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("no rule for MSG_CL2GS_UTILITY_FLOAT_REQUEST")));
}

// After Refuse the version is not 1, after Twice it is 2, after Silent it is still 2, and after
// Cut it is 4 although no answer came.
TEST_F(ServerTest, SpoilsRequestsOnDemand) {
    struct Case {
        Fault fault;
        int answers;
        bool isCarriedOut;
    };
    ASSERT_TRUE(LogIn(first, "77"));
    // The listener notes a message by its number as text, and the response's number is one above
    // the request's.
    const std::string answer = std::to_string(Accept::Schema.messageId + 1);
    int version = 0;
    for (const Case& c :
         {Case{Fault::Refuse, 1, false}, {Fault::Twice, 2, true}, {Fault::Silent, 0, false}, {Fault::Cut, 0, true}}) {
        first.heard.events.clear();
        server->Spoil(Accept::Schema.messageId, c.fault);
        AcceptVersion(++version);
        if (c.fault == Fault::Cut) {
            // The question below needs a connection, so the client must have come back first.
            ASSERT_TRUE(Until([&] { return std::ranges::count(first.heard.events, "connected") > 0; }));
        }
        EXPECT_EQ(AskVersion() == version, c.isCarriedOut) << version;
        EXPECT_EQ(std::ranges::count(first.heard.events, answer), c.answers) << version;
    }

    server->Spoil(Ask::Schema.messageId, Fault::Late);
    const std::int64_t asked = server->Now();
    // Moves the clock by 50 milliseconds in each frame, so the delay passes while AskVersion
    // waits.
    world.AddStep(Engine::Stage::Clocks, [&] { world.GetClock().Advance(std::chrono::milliseconds(50)); });
    EXPECT_EQ(AskVersion(), version);
    EXPECT_GE(std::chrono::milliseconds(server->Now() - asked), Server::LateBy);
}

TEST_F(ServerTest, ClosesAConnectionThatSendsNonsenseOrAsksBeforeItsLogin) {
    // Builds a message by hand, with a header that fits the body, so that only the number or the
    // content is wrong.
    const auto frame = [](int id, const std::string& body) {
        std::string bytes;
        NetSystem::Header(id, int(body.size())).Serialize(bytes);
        return bytes + body;
    };
    const int login = Wire::MSG_CL2LG_LOGIN_REQUEST::Schema.messageId;
    // Bytes that are no header, a login whose body can't be read, the number 9999 with an empty
    // body, and a question before any login.
    for (const std::string& bytes :
         {std::string(12, '\xff'), frame(login, "\xff"), frame(9999, ""), frame(Ask::Schema.messageId, "")}) {
        NetSystem::TcpSocket socket(NetSystem::AddressFamily::IPv4, true);
        socket.BeginConnect(NetSystem::Loopback, server->PortNumber());
        ASSERT_TRUE(socket.Wait(true, std::chrono::minutes(1)).write);
        socket.Send(bytes);
        char byte;
        // Receiving 0 bytes means that the server has closed the connection.
        EXPECT_TRUE(Until([&] { return socket.Receive({&byte, 1}) == 0u; }));
    }
    // Bad connections must not keep the server from serving others.
    EXPECT_TRUE(LogIn(first, "77"));
}

}  // namespace
}  // namespace Standin
