#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <limits>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "battle/driver/hosting/BattleServerMessage.h"
#include "core/state/FiniteState.h"
#include "core/types/EnumNames.h"
#include "core/types/Stopwatch.h"
#include "tools/battle_runner/link/MessageBudget.h"

namespace NetSystem {
class IPAddress;
class TcpSocket;
}  // namespace NetSystem

namespace BattleRunnerModule {

class BattleServerMessageSerializer;

/// One end of a connection that carries messages. Two threads of its own move them between the socket and two queues,
/// which any thread may use. Everything else belongs to the owner's thread.
///
/// The threads ask for states; the owner's state.Tick() enters them. They end by themselves when the connection does,
/// with Disconnected, or with Error after nonsense.
/// A class that overrides their hooks calls Close in its destructor.
class TcpClientPeer {
public:
    NESTED_NAMED_ENUM(State, None = 0, Connecting = 1, Connected = 2, Disconnected = 3, Timeout = 4, Error = 5);
    using Message = std::shared_ptr<const BattleServerMessage>;

    /// More messages wait in no queue: a peer that is slower has to wait, and one that neither takes any nor speaks is
    /// left.
    static constexpr std::size_t MostMessages = 1000;
    static constexpr std::size_t MostBytes = 64 << 20;

    TcpClientPeer();
    virtual ~TcpClientPeer();
    TcpClientPeer(const TcpClientPeer&) = delete;
    TcpClientPeer& operator=(const TcpClientPeer&) = delete;

    int ID = 0;  ///< given by the server
    BattleServerMessage::HeaderInfo lastReceiveHdr;
    Utility::FiniteState<State> state{State::None};
    std::function<void(const BattleServerMessage&, TcpClientPeer&)> messageProcessor;
    // For an end that strangers call.
    /// In bytes; a longer message ends the connection, and no more of them wait in the queue.
    std::atomic<int> longestMessage = std::numeric_limits<int>::max();
    // Set these before the connection begins.
    /// Messages wait until it has room for them.
    MessageBudget* budget = nullptr;
    /// What may come besides keep-alives; others are dropped. Empty for all.
    std::vector<MessageID> expected;

    // Both return at once and lead to Connected or, with a line in the log, to Error.
    void BeginConnect(const std::string& host, int port);
    void BeginAccept(int port);
    /// Carries messages over a connection from now on.
    void StartThreadingIO(std::unique_ptr<NetSystem::TcpSocket> client);
    /// Ends the connection, or the attempt to get one, and waits for the threads.
    void Close();

    /// From the first message to the last one: false as soon as one of the two threads has ended.
    bool IsConnected() const { return _isConnected; }
    /// "203.0.113.7:7777"; only while connected.
    std::string LocalEndPoint() const;

    void SendMessage(Message message);
    int MessageReceived() const;
    /// The oldest one, whose header is remembered; null when there is none.
    Message ReceiveMessage();

    /// Milliseconds since the connection, or the attempt, began.
    std::int64_t CurrentTimeStamp() const;
    /// When the last message came, or the other end took more of a long one.
    std::int64_t LastTrafficTimeStamp() const { return _lastTrafficTimeStamp; }

protected:
    /// Before the threads start: the place to make the serializer, without which nothing can be carried.
    virtual void OnPrepareIO() {}
    // On the reading thread.
    /// Sees each message first and may keep it from the owner by answering true.
    virtual bool OnMessage(const BattleServerMessage&) { return false; }
    /// After every look at the socket. Messages that wait there for room are no silence.
    virtual void OnUpdateReceive([[maybe_unused]] bool isFull) {}

    std::unique_ptr<BattleServerMessageSerializer> messageSerializer;

private:
    void RestartClock() { _began += CurrentTimeStamp(); }
    void Begin(const std::function<std::unique_ptr<NetSystem::TcpSocket>()>& getClient);
    /// Nothing for an unknown host, and as soon as the peer closes.
    std::optional<NetSystem::IPAddress> Resolve(const std::string& host) const;
    std::unique_ptr<NetSystem::TcpSocket> Connect(const std::string& host, int port) const;
    std::unique_ptr<NetSystem::TcpSocket> Accept(int port) const;
    void RunThread(const char* name, void (TcpClientPeer::*work)());
    void ReadMessages();
    void WriteMessages();
    void Write(const BattleServerMessage& message);
    bool MakeRoom(int size);
    void Keep(Message message);
    bool QueueIsFull() const;
    void EndIO();

    std::unique_ptr<NetSystem::TcpSocket> tcpClient;
    std::thread _threadBegin, threadIORead, threadIOWrite;
    std::atomic<bool> _isClosing = false, _isConnected = false;
    std::atomic<bool> _isBroken = false;  ///< what came was no message
    std::shared_ptr<void> _room;          ///< of the message that is being read
    std::atomic<std::int64_t> _lastTrafficTimeStamp = 0;
    const Core::Stopwatch _sinceMade;
    std::atomic<std::int64_t> _began = 0;  ///< milliseconds after the peer was made

    mutable std::mutex _sendLock, _receiveLock;
    std::condition_variable _sendWaits;
    std::deque<Message> queueSend, queueReceive;
    std::size_t _receivedBytes = 0;  ///< of the frames in the queue
};

}  // namespace BattleRunnerModule
