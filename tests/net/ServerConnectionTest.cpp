/*
 * Runs a real ServerConnection against a TestPeer on this machine and follows events and messages
 * through its chain of processors. Messages to the server pass the chain from back to front, those
 * from the server from front to back and then on to the listener, and any processor can stop them.
 * Nothing moves by itself: each test has to call Update on the connection while it pumps the
 * world.
 */
#include "net/connection/ServerConnection.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "net/ConnectionController.h"
#include "net/TestListener.h"
#include "net/TestPeer.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/processors/RegisterProcessor.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {
namespace {

using testing::ElementsAre;

/// Writes down what passes, and keeps messages with one id.
class Recorder : public IMessagePreprocessor {
public:
    Recorder(std::string name, int kept, std::vector<std::string>& events)
        : _name(std::move(name)), _kept(kept), _events(events) {}

    void OnConnected(INetConnection&) override { _events.push_back(_name + " connected"); }
    void OnDisconnected(INetConnection&, DisconnectReason) override { _events.push_back(_name + " disconnected"); }
    bool PreprocessReceivedMessage(INetConnection&, Message& message, IConnectionListener*) override {
        _events.push_back(_name + " received " + std::to_string(message.MessageId));
        // True stops the message here; the rest of the chain and the receiver never see it.
        return message.MessageId == _kept;
    }
    bool PreprocessSendMessage(INetConnection&, Message& message) override {
        _events.push_back(_name + " sent " + std::to_string(message.MessageId));
        return message.MessageId == _kept;
    }
    void Update(INetConnection&, IConnectionListener*, float dt) override { times.push_back(dt); }

    std::vector<float> times;

private:
    const std::string _name;
    const int _kept;
    // Shared with the other recorder and the listener, so that the order among them shows. The
    // list must outlive the recorder.
    std::vector<std::string>& _events;
};

// The body is the same for any id, as these tests look only at the id.
MessagePtr Request(int id) {
    return GoogleProtocolBufMessage::Allocate(id, std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>());
}

TEST(ServerConnection, LeadsEverythingThroughItsChain) {
    Engine::TestWorld world;
    ConnectionController::RegisterMessage();
    TestPeer peer;
    TestListener listener;
    std::vector<std::string>& events = listener.events;
    // Declared after the listener, so it is destroyed first and its recorders never write into a
    // list that is gone.
    ServerConnection connection({.Name = "Test"});
    connection.SetConnectionListener(&listener);
    Recorder& first = connection.AddMessagePreprocessor(std::make_unique<Recorder>("first", 10103, events));
    connection.AddMessagePreprocessor(std::make_unique<Recorder>("second", 10105, events));

    // The processors are updated even before there is a connection. The first frame has no
    // predecessor and gets 0, the second the two seconds skipped.
    connection.Update();
    world.Skip(2);
    connection.Update();
    EXPECT_THAT(first.times, ElementsAre(0, testing::FloatNear(2, 0.1f)));

    ASSERT_TRUE(connection.Connect(Loopback, peer.Port()));
    const auto until = [&](const std::function<bool()>& condition) {
        ASSERT_TRUE(world.PumpUntil([&] {
            connection.Update();
            return condition();
        }));
    };
    until([&] { return !events.empty(); });
    // The exchange empties the list, so each check sees only its own step. The listener hears of
    // the connection after the whole chain.
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("first connected", "second connected", "connected"));
    ASSERT_TRUE(peer.Accept());

    // The second recorder stops 10105 before the first sees it, the first stops 10103, and only
    // 10109 gets through to the peer.
    for (const int id : {10103, 10105, 10109}) connection.Send(Request(id));
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("second sent 10103", "first sent 10103", "second sent 10105",
                                                       "second sent 10109", "first sent 10109"));
    MessagePtr arrived;
    until([&] { return bool(arrived = peer.Receive()); });
    EXPECT_EQ(arrived->MessageId, 10109);

    for (const int id : {10103, 10105, 10109}) peer.Send(Request(id));
    // 10109 was sent last and the stream keeps the order, so the other two have been through the
    // chain when it arrives.
    until([&] { return !listener.messages.empty(); });
    EXPECT_THAT(std::exchange(events, {}),
                ElementsAre("first received 10103", "first received 10105", "second received 10105",
                            "first received 10109", "second received 10109", "10109"));

    connection.SetTag("1001");
    connection.Disconnect();
    // No Update is needed in between: Disconnect tells everyone before it returns, and the tag set
    // above is forgotten.
    EXPECT_THAT(events, ElementsAre("first disconnected", "second disconnected", "disconnected User"));
    EXPECT_EQ(connection.NameID(), "Test:?");
}

TEST(ServerConnection, IntroducesTheClientFirst) {
    Engine::TestWorld world;
    ConnectionController::RegisterMessage();
    TestPeer peer;
    TestListener listener;
    ServerConnection connection({});
    connection.SetConnectionListener(&listener);
    connection.AddMessagePreprocessor(std::make_unique<RegisterProcessor>());
    // The listener sends at the earliest moment it can. The introduction still comes first,
    // because the chain is told of the connection before the listener.
    listener.connected = [&] { connection.Send(Request(10109)); };
    ASSERT_TRUE(connection.Connect(Loopback, peer.Port()));
    const auto pump = [&](const std::function<bool()>& condition) {
        return world.PumpUntil([&] {
            connection.Update();
            return condition();
        });
    };
    ASSERT_TRUE(pump([&] { return connection.IsConnected(); }));
    ASSERT_TRUE(peer.Accept());
    std::vector<int> ids;
    EXPECT_TRUE(pump([&] {
        while (const MessagePtr message = peer.Receive()) ids.push_back(message->MessageId);
        // Counts over several rounds, since the two messages needn't arrive together.
        return ids.size() == 2;
    }));
    EXPECT_THAT(ids, ElementsAre(10001, 10109));
}

}  // namespace
}  // namespace NetSystem
