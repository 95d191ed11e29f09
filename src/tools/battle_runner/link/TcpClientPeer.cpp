/*
 * Carries messages between a socket and two queues. Begin gets the socket on a thread of its own,
 * by calling or by listening, and StartThreadingIO then starts a reading and a writing thread.
 * What is read goes through the serializer to Keep and waits for ReceiveMessage; what SendMessage
 * queues is taken in one swap and written frame by frame. The loops watch _isClosing, so the end
 * of either thread, or Close, stops the other.
 */
#include "tools/battle_runner/link/TcpClientPeer.h"

#include <future>
#include <istream>
#include <sstream>
#include <stdexcept>
#include <system_error>

#include "battle/driver/hosting/BattleServerMessageSerializer.h"
#include "core/log/Debug.h"
#include "core/sockets/ListeningPort.h"
#include "core/sockets/TcpSocket.h"
#include "tools/battle_runner/link/SocketReader.h"

namespace BattleRunnerModule {

using CommonUtility::Debug;
using NetSystem::TcpSocket;

namespace {

/// How long a thread waits before it looks around.
constexpr std::chrono::milliseconds Pass(50);

}  // namespace

TcpClientPeer::TcpClientPeer() = default;

TcpClientPeer::~TcpClientPeer() {
    Close();
}

void TcpClientPeer::BeginConnect(const std::string& host, int port) {
    Begin([=, this] { return Connect(host, port); });
}

void TcpClientPeer::BeginAccept(int port) {
    Begin([=, this] { return Accept(port); });
}

void TcpClientPeer::Begin(const std::function<std::unique_ptr<TcpSocket>()>& getClient) {
    // Joins the threads of an earlier connection first: assigning to a std::thread that is still
    // joinable ends the program. Not until then may _isClosing be false again.
    Close();
    _isClosing = false;
    RestartClock();
    _threadBegin = std::thread([=, this] {
        try {
            std::unique_ptr<TcpSocket> client = getClient();
            // Null means that closing cut the attempt short, which is no error and asks for no
            // state.
            if (!client) return;
            state.Transit(State::Connected);
            StartThreadingIO(std::move(client));
        } catch (const std::exception& error) {
            Debug::LogError(error.what());
            state.Transit(State::Error);
        }
    });
}

std::optional<NetSystem::IPAddress> TcpClientPeer::Resolve(const std::string& host) const {
    using NetSystem::IPAddress;
    if (auto address = IPAddress::Parse(host)) return address;
    // The system may take long to answer and cannot be interrupted, so nobody waits for the end of this thread.
    std::packaged_task<std::optional<IPAddress>()> ask(
        [host] { return IPAddress::OfHost(host, NetSystem::AddressFamily::IPv4); });
    // The task holds its own copy of the host and nothing of the peer, which may be gone before
    // the system answers. Leaving early is possible because the future of a packaged_task, unlike
    // one from std::async, does not block when it is destroyed.
    auto answer = ask.get_future();
    std::thread(std::move(ask)).detach();
    while (answer.wait_for(Pass) != std::future_status::ready)
        if (_isClosing) return {};
    return answer.get();
}

std::unique_ptr<TcpSocket> TcpClientPeer::Connect(const std::string& host, int port) const {
    const auto address = Resolve(host);
    // Resolve also answers nothing when the peer closes, and that must not be reported as an
    // unknown host.
    if (_isClosing) return nullptr;
    if (!address) throw std::runtime_error("There is no host " + host);
    auto client = std::make_unique<TcpSocket>(address->Family(), true);
    client->BeginConnect(*address, port);
    while (!client->Wait(true, Pass).write)
        if (_isClosing) return nullptr;
    client->EndConnect();
    return client;
}

std::unique_ptr<TcpSocket> TcpClientPeer::Accept(int port) const {
    NetSystem::ListeningPort listener(port, NetSystem::ListeningPort::Reach::AnyAddress);
    while (!_isClosing)
        if (const int caller = listener.Await(Pass); caller >= 0) return std::make_unique<TcpSocket>(caller);
    return nullptr;
}

// Leaves _isClosing as it is. If Close comes while Begin's thread is still here, the flag stays
// true and the new threads end at once.
void TcpClientPeer::StartThreadingIO(std::unique_ptr<TcpSocket> client) {
    Debug::Log("Start Peer Threading I/O");
    tcpClient = std::move(client);
    RestartClock();
    _lastTrafficTimeStamp = 0;
    _isBroken = false;
    OnPrepareIO();
    if (!messageSerializer) throw std::logic_error("A connection needs a serializer");
    messageSerializer->accepts = [this](int size) { return MakeRoom(size); };
    messageSerializer->expected = expected;
    // Set before the threads start. Afterwards it could overwrite the false of a thread that has
    // already ended.
    _isConnected = true;
    threadIORead = std::thread([this] { RunThread("Receiving", &TcpClientPeer::ReadMessages); });
    threadIOWrite = std::thread([this] { RunThread("Sending", &TcpClientPeer::WriteMessages); });
}

void TcpClientPeer::RunThread(const char* name, void (TcpClientPeer::*work)()) {
    try {
        (this->*work)();
    } catch (const std::exception& error) {
        if (!_isClosing) Debug::LogError(error.what());
    }
    EndIO();
    Debug::LogFormat("TCP {0} Thread is stopped.", name);
    state.Transit(_isBroken ? State::Error : State::Disconnected);
}

/// Ends the other thread too.
void TcpClientPeer::EndIO() {
    _isConnected = false;
    _isClosing = true;
    tcpClient->Shutdown();
    _sendWaits.notify_all();
}

void TcpClientPeer::Close() {
    _isClosing = true;
    // Comes before the look at tcpClient, which this thread may still be setting.
    if (_threadBegin.joinable()) _threadBegin.join();
    if (!tcpClient) return;
    EndIO();
    if (threadIORead.joinable()) threadIORead.join();
    if (threadIOWrite.joinable()) threadIOWrite.join();
    // Both threads use the socket until they are joined, so it goes last.
    tcpClient = nullptr;
}

std::string TcpClientPeer::LocalEndPoint() const {
    return IsConnected() ? tcpClient->LocalEndPoint() : "";
}

void TcpClientPeer::ReadMessages() {
    SocketReader reader(*tcpClient);
    std::istream stream(&reader);
    // A stream swallows what its buffer throws and just sets badbit. With this mask it throws the
    // exception on, so that a time-out in SocketReader reaches RunThread with its own text.
    stream.exceptions(std::ios::badbit);
    while (!_isClosing) {
        const bool isFull = QueueIsFull();
        if (isFull) {
            std::this_thread::sleep_for(Pass);
        } else if (reader.Await(Pass)) {
            // An end here lies between two messages and is an orderly one. Inside a message it
            // makes the stream fail, which is treated as nonsense below.
            if (stream.peek() == std::istream::traits_type::eof()) return;
            Message message = messageSerializer->DoDeserialize(stream);
            if (!stream) {
                // A read that fails because this end is closing is not the peer's fault and leads
                // to Disconnected, not Error.
                _isBroken = !_isClosing;
                throw std::runtime_error("Network Error?!");
            }
            if (message) Keep(std::move(message));
            _room = nullptr;  // of one that was dropped
        }
        OnUpdateReceive(isFull);
    }
}

bool TcpClientPeer::MakeRoom(int size) {
    if (size > std::min<int>(longestMessage, BattleServerMessageSerializer::MaxFrameSize)) return false;
    // Without a budget nothing is waited for and _room stays null. While it waits, the hook hears
    // isFull = true, so that this delay does not look like silence of the peer.
    while (budget && !(_room = budget->Take(std::size_t(size)))) {
        if (_isClosing) return false;
        OnUpdateReceive(true);
        std::this_thread::sleep_for(Pass);
    }
    return true;
}

void TcpClientPeer::Keep(Message message) {
    _lastTrafficTimeStamp = CurrentTimeStamp();
    if (OnMessage(*message)) return;
    const std::lock_guard guard(_receiveLock);
    _receivedBytes += std::size_t(message->Header.Size);
    // The room is taken for as long as anybody has the message.
    const BattleServerMessage* const content = message.get();
    // The deleter has an empty body but owns the original pointer and the room, so both are
    // released with the last copy. The raw pointer is taken beforehand because message is moved
    // away here.
    queueReceive.emplace_back(content, [message = std::move(message), room = std::move(_room)](const auto*) {});
}

bool TcpClientPeer::QueueIsFull() const {
    const std::lock_guard guard(_receiveLock);
    // With longestMessage at 16384 the limit is 16384 bytes, and at its default it is MostBytes.
    // The test comes before a message is read, so the queue can exceed the limit by one: 16383
    // bytes waiting and 16384 more make 32767.
    return queueReceive.size() >= MostMessages || _receivedBytes >= std::min(MostBytes, std::size_t(longestMessage));
}

void TcpClientPeer::WriteMessages() {
    while (!_isClosing) {
        std::deque<Message> messages;
        {
            std::unique_lock lock(_sendLock);
            // _isClosing is set without this lock, so its notice can fall between the test and the
            // wait and be missed. The bound of Pass ends the wait after 50 ms all the same.
            _sendWaits.wait_for(lock, Pass, [this] { return _isClosing || !queueSend.empty(); });
            messages.swap(queueSend);
        }
        // Without the lock: a peer that is slow to read must hold up nobody who sends.
        for (const Message& message : messages) Write(*message);
    }
}

void TcpClientPeer::Write(const BattleServerMessage& message) {
    Debug::LogFormat("Send Message {0}", message.Header.MessageId);
    std::ostringstream frame;
    message.DoSerialize(frame, messageSerializer.get());
    constexpr std::int64_t longestPause = 5000;
    // The pause counts from the later of this moment and the last traffic, which includes messages
    // that arrive meanwhile. With begin at 20000 and traffic at 23000, the peer is given up at
    // 28000.
    const std::int64_t begin = CurrentTimeStamp();
    for (std::string_view rest = frame.view(); !rest.empty();) {
        if (const std::size_t sent = tcpClient->Send(rest)) {
            rest.remove_prefix(sent);
        } else if (CurrentTimeStamp() - std::max(begin, LastTrafficTimeStamp()) < longestPause) {
            if (tcpClient->Wait(true, Pass).write)
                _lastTrafficTimeStamp = CurrentTimeStamp();
            else
                std::this_thread::sleep_for(Pass);  // messages that nobody reads yet end the wait at once
        } else {
            throw std::system_error(std::make_error_code(std::errc::timed_out), "The peer takes no more messages");
        }
    }
}

void TcpClientPeer::SendMessage(Message message) {
    const std::lock_guard guard(_sendLock);
    // With 1000 messages waiting the connection is given up rather than the caller held. The
    // exchange lets just one caller log it, and the loops end when they see the flag.
    if (queueSend.size() < MostMessages) {
        queueSend.push_back(std::move(message));
        _sendWaits.notify_all();
    } else if (!_isClosing.exchange(true)) {
        Debug::LogError("A peer does not read what it is sent");
    }
}

int TcpClientPeer::MessageReceived() const {
    const std::lock_guard guard(_receiveLock);
    return int(queueReceive.size());
}

TcpClientPeer::Message TcpClientPeer::ReceiveMessage() {
    const std::lock_guard guard(_receiveLock);
    if (queueReceive.empty()) return nullptr;
    Message message = std::move(queueReceive.front());
    queueReceive.pop_front();
    lastReceiveHdr = message->Header;
    _receivedBytes -= std::size_t(lastReceiveHdr.Size);
    return message;
}

std::int64_t TcpClientPeer::CurrentTimeStamp() const {
    // RestartClock adds the present result to _began, which brings it to zero: with 12000 ms
    // elapsed and _began at 5000 this gives 7000, and _began becomes 12000.
    return std::chrono::duration_cast<std::chrono::milliseconds>(_sinceMade.Elapsed()).count() - _began;
}

}  // namespace BattleRunnerModule
