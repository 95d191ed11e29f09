/*
 * Tests a single connection below the level of battles: its keep-alive, the limits of its queue,
 * the memory it shares with others and the ways in which it ends. The fixture connects a peer to a
 * bare socket, through which the tests write and read frames themselves. The peer sends and
 * receives without help from its owner, so tests change something at one end and poll the state or
 * the number of queued messages at the other. Where something must not happen, they sleep for a
 * while and look again.
 */
#include <sstream>

#include "battle/driver/hosting/BattleServerMessageSerializer.h"
#include "core/sockets/ListeningPort.h"
#include "core/sockets/TcpSocket.h"
#include "tools/battle_runner/link/RunnerLink.h"

namespace BattleRunnerModule {
namespace {

using State = TcpClientPeer::State;

/// A peer, and the bare other end of its connection.
class TcpClientPeerTest : public testing::Test {
protected:
    TcpClientPeerTest() {
        NetSystem::ListeningPort port(0, NetSystem::ListeningPort::Reach::ThisMachine);
        peer.BeginConnect("localhost", port.Number());
        // The port is needed no longer than this; the accepted connection lives on without it.
        other = std::make_unique<NetSystem::TcpSocket>(port.Await(Hang));
        AwaitState(State::Connected);
    }

    static void Wait(const std::function<bool()>& happened) {
        const Core::Stopwatch hang;
        while (!happened()) {
            ASSERT_LT(hang.Elapsed(), Hang);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    void AwaitState(State state) {
        Wait([&] { return peer.state.Tick() == state; });
    }
    void Send(const BattleServerMessage& message, int times = 1) { Send(message, times, *other); }
    static void Send(const BattleServerMessage& message, int times, NetSystem::TcpSocket& from) {
        std::ostringstream frame;
        BinaryBattleServerMessageSerializer().DoSerialize(frame, message);
        std::string bytes;
        while (times-- > 0) bytes += frame.str();
        // The socket may take fewer bytes than offered. Send tells how many it took, the rest
        // moves up by that, and the wait lasts until there is room to write again.
        for (std::string_view rest = bytes; !rest.empty(); rest.remove_prefix(from.Send(rest))) from.Wait(true, Hang);
    }
    MessageID Receive() {
        char frame[BattleServerMessage::HeaderInfo::SIZE];
        other->Wait(false, Hang);
        BattleServerMessage::HeaderInfo header;
        std::istringstream head(std::string(frame, other->Receive(frame).value()));
        header.ReadHeader(head);
        // Size counts the whole frame, so the header's own length comes off: a frame 4 bytes
        // longer than its header has a body of 4.
        std::string body(std::size_t(header.Size - header.SIZE), ' ');
        EXPECT_EQ(other->Receive(body), body.size());
        return MessageID(header.MessageId);
    }

    static constexpr std::chrono::minutes Hang{1};
    BattleMessageTcpClientPeer peer;
    std::unique_ptr<NetSystem::TcpSocket> other;
};

TEST_F(TcpClientPeerTest, AnswersWhileItsOwnerIsBusyAndGivesASilentLineUp) {
    Send(*ConstantMessage::KeepAlive);
    MessageID answer = Receive();
    while (answer == MessageID::KeepAlive) answer = Receive();  // the line was silent for a while
    EXPECT_EQ(answer, MessageID::KeepAliveAck);
    // Keep-alive messages are dealt with on the line itself and do not reach the owner's queue.
    EXPECT_EQ(peer.MessageReceived(), 0);
    EXPECT_EQ(Receive(), MessageID::KeepAlive);
    AwaitState(State::Timeout);
    EXPECT_GT(peer.CurrentTimeStamp(), 10000);
    // The line is still silent, so a later look at it could report Timeout again and overwrite
    // what the owner has set.
    peer.state.Transit(State::Disconnected);
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // for some looks at the silent line
    EXPECT_EQ(peer.state.Tick(), State::Disconnected) << "the owner's choice holds";
}

TEST_F(TcpClientPeerTest, AFloodWaitsUntilThereIsRoom) {
    const int many = int(TcpClientPeer::MostMessages) + 500;
    Send(BattleServerMessage(MessageID::MessageAck, MessageAck{1}), many);
    // The other 500 stay on the line until the owner takes messages out.
    Wait([&] { return peer.MessageReceived() == int(TcpClientPeer::MostMessages); });
    int received = 0;
    Wait([&] {
        EXPECT_LE(peer.MessageReceived(), int(TcpClientPeer::MostMessages));
        // ReceiveMessage gives null when nothing is queued, which adds 0. Reaching the full number
        // shows that none got lost.
        received += peer.ReceiveMessage() != nullptr;
        return received == many;
    });
}

TEST_F(TcpClientPeerTest, LongMessagesWaitTooOnceTheyFillTheQueue) {
    constexpr int many = 7, fitting = 6;
    const std::string army(TcpClientPeer::MostBytes / fitting, ' ');
    // Needs a thread of its own: the peer stops reading when its queue is full, and sending would
    // then block the test that is to empty it.
    std::thread sender(
        [&] { Send(BattleServerMessage(MessageID::ExecuteBundle, ExecuteBundleInput{.allArmy = army}), many); });
    Wait([&] { return peer.MessageReceived() == fitting; });
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // for some looks at the socket
    EXPECT_EQ(peer.MessageReceived(), fitting);
    int received = 0;
    Wait([&] { return (received += peer.ReceiveMessage() != nullptr) == many; });
    sender.join();
}

TEST_F(TcpClientPeerTest, ConnectionsShareTheirMemory) {
    const std::string army(1 << 20, ' ');
    // Room for one and a half armies. The first message fits, the second would need two and has to
    // wait, whichever peer it comes to.
    MessageBudget budget(army.size() * 3 / 2);
    BattleMessageTcpClientPeer peers[2];
    std::vector<std::unique_ptr<NetSystem::TcpSocket>> others;
    NetSystem::ListeningPort port(0, NetSystem::ListeningPort::Reach::ThisMachine);
    for (auto& sharing : peers) {
        sharing.budget = &budget;
        sharing.BeginConnect("127.0.0.1", port.Number());
        others.push_back(std::make_unique<NetSystem::TcpSocket>(port.Await(Hang)));
    }
    const auto received = [&] { return peers[0].MessageReceived() + peers[1].MessageReceived(); };
    std::vector<std::thread> senders;
    for (auto& each : others)
        senders.emplace_back([&] {
            Send(BattleServerMessage(MessageID::ExecuteBundle, ExecuteBundleInput{.allArmy = army}), 1, *each);
        });
    Wait([&] { return received() == 1; });
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // for some looks at the budget
    EXPECT_EQ(received(), 1);
    // Just one message is queued, so the count of the second peer, 0 or 1, is also the index of
    // the peer that has it.
    auto first = peers[peers[1].MessageReceived()].ReceiveMessage();
    EXPECT_EQ(received(), 0) << "somebody still has it";
    // The memory is given back when the message is destroyed, not when it leaves the queue. After
    // this the other peer can receive.
    first = nullptr;
    Wait([&] { return received() == 1; });
    for (std::thread& sender : senders) sender.join();
}

TEST_F(TcpClientPeerTest, OneThatHasNoRoomYetIsWaitedFor) {
    MessageBudget budget(64 << 20);
    // Leaves 63 MiB of the 64. The army below is that long by itself, so with the rest of its
    // frame the message does not fit until this piece is returned.
    auto rest = budget.Take(1 << 20);
    BattleMessageTcpClientPeer crowded, sender;
    crowded.budget = &budget;
    NetSystem::ListeningPort port(0, NetSystem::ListeningPort::Reach::ThisMachine);
    sender.BeginConnect("127.0.0.1", port.Number());
    crowded.StartThreadingIO(std::make_unique<NetSystem::TcpSocket>(port.Await(Hang)));
    sender.SendMessage(MessageOf(MessageID::ExecuteBundle, ExecuteBundleInput{.allArmy = std::string(63 << 20, ' ')}));
    std::this_thread::sleep_for(std::chrono::seconds(12));  // longer than any silence
    EXPECT_EQ(crowded.MessageReceived(), 0);
    rest = nullptr;
    Wait([&] { return crowded.MessageReceived() == 1; });
    // The long wait for room must not be taken for a silent line, on either side.
    EXPECT_EQ(sender.state.Tick(), State::Connected);
}

TEST_F(TcpClientPeerTest, OneThatReadsNothingIsLeft) {
    // Far more than the sockets buffer, and nobody reads the other end, so sending comes to a
    // halt.
    peer.SendMessage(MessageOf(MessageID::ExecuteBundle, ExecuteBundleInput{.allArmy = std::string(64 << 20, ' ')}));
    AwaitState(State::Disconnected);
}

TEST_F(TcpClientPeerTest, OneThatStopsWithinAMessageIsLeft) {
    // The length is given because the bytes contain zeros, at which a plain literal would end.
    // Nothing follows these six, so the message stays incomplete.
    other->Send(std::string("\x40\0\0\0\1\0", 6));
    AwaitState(State::Disconnected);
    EXPECT_EQ(peer.MessageReceived(), 0);
}

TEST_F(TcpClientPeerTest, NonsenseAndAHangUpEndTheConnection) {
    Send(BattleServerMessage(MessageID::MessageAck, MessageAck{1}));
    other->Send(std::string(100, '\xFF'));
    AwaitState(State::Error);
    EXPECT_FALSE(peer.IsConnected());
    EXPECT_EQ(peer.MessageReceived(), 1) << "what came before is good";

    NetSystem::ListeningPort port(0, NetSystem::ListeningPort::Reach::ThisMachine);
    // The same peer can be connected anew after an error.
    peer.BeginConnect("127.0.0.1", port.Number());
    other = std::make_unique<NetSystem::TcpSocket>(port.Await(Hang));
    AwaitState(State::Connected);
}

TEST_F(TcpClientPeerTest, WhereNobodyListensItFails) {
    peer.BeginConnect("127.0.0.1", 1);
    AwaitState(State::Error);

    // The temporary port closes at the end of this statement. Its number was free a moment ago,
    // and the peer now opens it itself.
    const int number = NetSystem::ListeningPort(0, NetSystem::ListeningPort::Reach::ThisMachine).Number();
    peer.BeginAccept(number);
    BattleMessageTcpClientPeer caller;
    caller.BeginConnect("127.0.0.1", number);
    // The caller may be faster than the accepting peer and be refused, so an error leads to
    // another attempt and not to a failure.
    Wait([&] {
        const State state = caller.state.Tick();
        if (state == State::Error) {  // the port is not open yet
            caller.state.Transit(State::Connecting);
            caller.BeginConnect("127.0.0.1", number);
        }
        return state == State::Connected;
    });
    AwaitState(State::Connected);
    caller.SendMessage(MessageOf(MessageID::MessageAck, MessageAck{7}));
    Wait([&] { return peer.MessageReceived() == 1; });
    EXPECT_EQ(peer.ReceiveMessage()->Data<MessageAck>()->ResultCode, 7);
    EXPECT_EQ(peer.lastReceiveHdr.MessageId, int(MessageID::MessageAck));
}

}  // namespace
}  // namespace BattleRunnerModule
