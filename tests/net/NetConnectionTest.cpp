/*
 * Runs a real connection over loopback sockets against a peer that the test controls. The
 * connection has a network thread of its own, while the tests call Update to let it hand events
 * and messages to the listener. A test calls Make first, since that creates the connection, then
 * usually Connect, and afterwards acts on one end and checks the other. The listener's events, the
 * messages that arrived and the world's complaints show what happened.
 */
#include "net/connection/NetConnection.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "net/ConnectionController.h"
#include "net/TestListener.h"
#include "net/TestPeer.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int TestId = int(EMsgType::MSG_GS2CL_Test3Reply);

// The number tells messages apart, and size pads the body to make a message as large as a test
// needs.
MessagePtr TestMessage(int number, std::size_t size = 0) {
    auto body = std::make_shared<Wire::MSG_GS2CL_Test3Reply>();
    body->id1 = number;
    body->name1 = std::string(size, 'x');
    return GoogleProtocolBufMessage::Allocate(TestId, std::move(body));
}

int NumberOf(const Message& message) {
    return message.GetData<Wire::MSG_GS2CL_Test3Reply>()->id1;
}

struct NetConnectionTest : testing::Test {
    NetConnectionTest() { ConnectionController::RegisterMessage(); }

    /// Runs the connection until the condition holds.
    void Until(const std::function<bool()>& condition) {
        // Update comes before the condition, so each round judges the newest state. A failed
        // assertion leaves only this function, not the test that called it.
        ASSERT_TRUE(world.PumpUntil([&] {
            connection->Update();
            return condition();
        }));
        world.Step(0);  // brings what the connection's thread has complained of
    }
    // The fixed name is what complaints and NameID() begin with. Connecting is a separate step, so
    // a test can use the connection or set callbacks on the listener before it.
    void Make(ConnectionSettings settings) {
        settings.Name = "Test";
        connection.emplace(std::move(settings));
        connection->SetConnectionListener(&listener);
    }
    void Connect() {
        // The system can complete the handshake before the peer accepts, so the client may count
        // as connected first. Waiting for both sides lets the test use either end at once.
        ASSERT_TRUE(connection->Connect(Loopback, peer.Port()));
        Until([&] { return connection->IsConnected(); });
        ASSERT_TRUE(world.PumpUntil([&] { return peer.Accept(); }));
    }
    /// The numbers of the next messages that reach the server.
    std::vector<int> Arrived(std::size_t count) {
        std::vector<int> numbers;
        // The connection is updated between reads, so what it still has to send keeps moving. The
        // inner loop takes all that is there, so more than count numbers can come back.
        Until([&] {
            while (const MessagePtr message = peer.Receive()) numbers.push_back(NumberOf(*message));
            return numbers.size() >= count;
        });
        return numbers;
    }

    Engine::TestWorld world;
    TestPeer peer;
    TestListener listener;
    // Declared last and therefore destroyed first, while the listener it points to still exists.
    std::optional<NetConnection> connection;
};

TEST_F(NetConnectionTest, CarriesMessagesBothWaysInOrder) {
    Make({});
    connection->Send(TestMessage(0));  // nobody is there yet
    // Sends from within the connected event, so message 1 must go out ahead of message 2. Message
    // 0 is dropped with a complaint and not kept for later.
    listener.connected = [&] { connection->Send(TestMessage(1)); };
    Connect();
    connection->Send(TestMessage(2));
    EXPECT_THAT(Arrived(2), ElementsAre(1, 2));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("(Test:?)should not send message when disconnected! id: "
                                                        "MSG_GS2CL_Test3Reply")));

    peer.Send(TestMessage(3));
    // Two frames in one write must be told apart by the lengths in their headers.
    peer.SendBytes(TestPeer::FrameOf(*TestMessage(4)) + TestPeer::FrameOf(*TestMessage(5)));
    Until([&] { return listener.messages.size() == 3; });
    EXPECT_EQ(NumberOf(*listener.messages[0]), 3);
    EXPECT_EQ(NumberOf(*listener.messages[2]), 5);

    // A second Connect is refused and leaves a complaint.
    EXPECT_FALSE(connection->Connect(Loopback, peer.Port()));
    EXPECT_THAT(world.complaints.back(), HasSubstr("can't connect now, current state: Connected"));
}

TEST_F(NetConnectionTest, LeavesOutFramesThatItCannotRead) {
    Make({});
    Connect();
    std::string unknown, broken;
    Header(10000, 0).Serialize(unknown);
    // Announces one byte of content. The byte sent for it, 08, is a protobuf field tag whose value
    // is missing, so parsing fails. The lengths of both frames are right, so the connection can
    // find the next one.
    Header(TestId, 1).Serialize(broken);
    peer.SendBytes(unknown + broken + "\x08");
    peer.Send(TestMessage(1));
    Until([&] { return !listener.messages.empty(); });
    EXPECT_EQ(NumberOf(*listener.messages[0]), 1);
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("unknown message id: 10000"),
                            HasSubstr("Receive Content CreateMessage failed !!!! msgId: 10008, e: ")));
}

TEST_F(NetConnectionTest, EndsWhenAFrameCannotBe) {
    Make({});
    Connect();
    std::string frame;
    // With the 12 bytes of the header this gives a length of 11, shorter than a header alone.
    // Nothing then tells where the next frame starts, so the connection ends instead of skipping
    // it.
    Header(TestId, -1).Serialize(frame);
    peer.SendBytes(frame);
    Until([&] { return listener.events.size() == 2; });
    EXPECT_THAT(listener.events, ElementsAre("connected", "disconnected Network"));
}

TEST_F(NetConnectionTest, SendsMoreThanFitsIntoItsBuffer) {
    // Room for one message of 30'000 characters but not for two, so the thousand must pass through
    // in turn, complete and in order.
    Make({.BufferSize = 40'000});
    Connect();
    std::vector<int> numbers;
    for (int i = 0; i < 1000; ++i) {
        numbers.push_back(i);
        connection->Send(TestMessage(i, 30'000));  // much more than the system buffers
    }
    EXPECT_EQ(Arrived(1000), numbers);
    // 40'000 characters and a header can never fit into the buffer, so Send throws.
    EXPECT_THROW(connection->Send(TestMessage(0, 40'000)), std::length_error);
}

TEST_F(NetConnectionTest, TellsTheSenderWhenAMessageHasGone) {
    Make({});
    Connect();
    std::vector<int> sent;
    for (int i = 0; i < 3; ++i) {
        MessagePtr message = TestMessage(i);
        // The callback gets the message itself and so can tell which one has gone.
        message->OnSend =
            Engine::Callback<void(Message&)>::Unowned([&](Message& gone) { sent.push_back(NumberOf(gone)); });
        connection->Send(std::move(message));
    }
    Until([&] { return sent.size() == 3; });
    EXPECT_THAT(sent, ElementsAre(0, 1, 2));
}

TEST_F(NetConnectionTest, DeliversWhatTheServerSaidBeforeItHungUp) {
    Make({});
    Connect();
    peer.Send(TestMessage(1));
    peer.Send(TestMessage(2));
    peer.HangUp();
    // The network thread meets the end before the client looks at what came.
    ASSERT_TRUE(world.PumpUntil([&] { return !world.complaints.empty(); }));
    EXPECT_THAT(world.complaints[0], HasSubstr("receivedSize is ZERO keep alive 0"));
    // Update has not run since the messages were sent, so both were still waiting when the end was
    // noticed. They must reach the listener before the disconnect does.
    Until([&] { return listener.events.size() == 4; });
    EXPECT_THAT(listener.events, ElementsAre("connected", "10008", "10008", "disconnected Network"));
}

TEST_F(NetConnectionTest, RetriesAsOftenAsItMayAndThenGivesUp) {
    int port = 0;
    {
        // Finds a port and gives it up again at the end of the block, so that nobody listens
        // there.
        const TestPeer gone;
        port = gone.Port();
    }
    // Two retries make three attempts. The first two failures announce another try, and the third
    // is final.
    Make({.RetryCount = 2});
    ASSERT_TRUE(connection->Connect(Loopback, port));
    Until([&] { return listener.events.size() == 3; });
    EXPECT_THAT(listener.events,
                ElementsAre("disconnected RetryConnection", "disconnected RetryConnection", "disconnected Network"));
}

TEST_F(NetConnectionTest, ConnectsAnewAfterALoss) {
    Make({.RetryCount = 1});
    Connect();
    peer.Break();
    // The peer waits inside Until because the client has to be updated to call again.
    Until([&] { return peer.Accept(); });
    Until([&] { return connection->IsConnected(); });
    connection->Send(TestMessage(1));
    EXPECT_THAT(Arrived(1), ElementsAre(1));
    EXPECT_THAT(listener.events, ElementsAre("connected", "disconnected RetryConnection", "connected"));
    // The number after the name counts connections: 0 for the first, 1 after the reconnect.
    EXPECT_EQ(connection->NameID(), "Test:1");
}

TEST_F(NetConnectionTest, OnlyAFrameShowsThatAConnectionHolds) {
    // The single retry is used up by the first loss. Message 1 then arrives and makes it available
    // again, so the second loss is followed by a reconnect as well. No frame comes after that, so
    // the third loss is final: connecting alone does not renew the retry.
    Make({.RetryCount = 1});
    Connect();
    const auto hangUpAndTakeTheNextCall = [&] {
        peer.HangUp();
        Until([&] { return peer.Accept(); });
        Until([&] { return connection->IsConnected(); });
    };
    hangUpAndTakeTheNextCall();
    peer.Send(TestMessage(1));
    hangUpAndTakeTheNextCall();
    peer.HangUp();
    Until([&] { return listener.events.size() == 7; });
    EXPECT_THAT(listener.events, ElementsAre("connected", "disconnected RetryConnection", "connected", "10008",
                                             "disconnected RetryConnection", "connected", "disconnected Network"));
}

TEST_F(NetConnectionTest, LetsAServerWaitThatSendsFasterThanTheGameTakes) {
    Make({});
    Connect();
    const std::string frame = TestPeer::FrameOf(*TestMessage(1, 500'000));
    constexpr std::size_t Flood = 100 << 20;
    // Nothing calls Update while the peer sends, so messages are not taken and the peer must get
    // stuck before 100 MiB are through.
    const std::size_t sent = peer.SendUntilBlocked(frame, Flood);
    EXPECT_LT(sent, Flood);
    // The last frame may have been cut off when the peer got stuck. The division drops it and
    // leaves the number of whole frames, which must all arrive.
    Until([&] { return listener.messages.size() == sent / frame.size(); });
}

TEST_F(NetConnectionTest, GivesUpOnAServerThatDoesNotAnswer) {
    // Nobody accepts, so after the first call the system leaves further ones without an answer.
    const TestPeer busy(0);
    TcpSocket first(AddressFamily::IPv4, false);
    first.BeginConnect(Loopback, busy.Port());
    // Makes sure that the first call holds its place before the second begins, or the second might
    // be the one that gets through.
    ASSERT_TRUE(first.Wait(true, std::chrono::minutes(1)).write);

    Make({.ConnectTimeout = 50});
    ASSERT_TRUE(connection->Connect(Loopback, busy.Port()));
    Until([&] { return !listener.events.empty(); });
    EXPECT_THAT(listener.events, ElementsAre("disconnected TimeOut"));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("NetworkThreadOnConnectingProcess Timeout 50 secs.")));
}

TEST_F(NetConnectionTest, DisconnectsInTheMiddleOfEverything) {
    Make({.RetryCount = 3});
    // Disconnects from inside the callback for message 1. Message 2 may already be waiting by then
    // and must not be delivered any more.
    listener.received = [&](Message&) { connection->Disconnect(DisconnectReason::KickedByOthers); };
    Connect();
    connection->SetTag("1001");
    EXPECT_EQ(connection->NameID(), "Test:0:1001");
    peer.Send(TestMessage(1));
    peer.Send(TestMessage(2));
    Until([&] { return listener.events.size() > 1; });
    // Further updates give a late message or a second disconnect the chance to show up.
    for (int i = 0; i < 5; ++i) connection->Update();
    EXPECT_THAT(listener.events, ElementsAre("connected", "10008", "disconnected KickedByOthers"));
    EXPECT_TRUE(world.PumpUntil([&] { return peer.IsDeserted(); }));

    // A connect that has not begun is taken back.
    ASSERT_TRUE(connection->Connect(Loopback, peer.Port()));
    // No Update lies between Connect and Disconnect, so the peer sees no call and the listener
    // hears of nothing: the number of events stays at 3.
    connection->Disconnect();
    for (int i = 0; i < 5; ++i) connection->Update();
    EXPECT_FALSE(peer.Accept());
    EXPECT_EQ(listener.events.size(), 3u);
}

TEST_F(NetConnectionTest, KeepsTheRestWhenAListenerFails) {
    Make({});
    Connect();
    listener.received = [&](Message& message) {
        if (NumberOf(message) == 1) throw std::runtime_error("no idea");
    };
    // Both frames come in one write, so the second can already be waiting when the callback throws
    // on the first.
    peer.SendBytes(TestPeer::FrameOf(*TestMessage(1)) + TestPeer::FrameOf(*TestMessage(2)));
    // The exception passes through Update to the caller. The condition never holds, so only the
    // exception can end this wait early.
    EXPECT_THROW(world.PumpUntil([&] {
        connection->Update();
        return false;
    }),
                 std::runtime_error);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("handle message failed !!! e: no idea")));
    // Later updates go on with message 2. The listener counts message 1 as well, although its
    // callback threw.
    Until([&] { return listener.messages.size() == 2; });
}

}  // namespace
}  // namespace NetSystem
