/*
 * Runs a connection as a state machine that Update steps once per frame on the main thread.
 * Connect only asks for a state; the next Update starts the network thread, which reports success
 * or loss by asking for a state in turn. Update then calls the listener and hands over the
 * messages received. A loss passes through Disconnecting and Disconnected, where it is decided
 * whether to try again, whereas Disconnect ends everything within the call.
 */
#include "net/connection/NetConnection.h"

#include <system_error>

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "net/IConnectionListener.h"
#include "protocol/messages/MessageIds.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace NetSystem {

namespace {

struct SocketIds {
    int next = 0;
};

}  // namespace

// Both events run on the network thread. They do no more than note a reason and ask for a state,
// which leaves the listener's calls to the main thread.
NetConnection::NetConnection(ConnectionSettings settings)
    : _settings(std::move(settings)),
      _networkThread(_settings, {.connected = [this] { _state.Transit(State::Connected); },
                                 .lost = [this](DisconnectReason reason) { GoToDisconnect(reason); }}) {
    UpdateNameID();
}

void NetConnection::SetTag(const std::string& value) {
    if (value == _tag) return;
    _tag = value;
    UpdateNameID();
}

// Must follow each change of the id or the tag. Without a socket and a tag the name reads
// "GameConnection:?".
void NetConnection::UpdateNameID() {
    const std::string id = _socketId ? std::to_string(*_socketId) : "?";
    _networkThread.nameID.Set(_settings.Name + ":" + id + (_tag.empty() ? "" : ":" + _tag));
}

bool NetConnection::Connect(const IPAddress& ip, int port) {
    const State state = _state.Current();
    if (state != State::None && state != State::Disconnected) {
        Debug::LogErrorFormat("({0})can't connect now, current state: {1}", NameID(), Core::EnumName(state),
                              LogTag::Network);
        return false;
    }
    _ip = ip;
    _port = port;
    _retriedCount = 0;
    _state.Transit(State::Connecting);
    return true;
}

void NetConnection::Disconnect(DisconnectReason reason) {
    // Asked before the thread stops. Without a running thread, as between two attempts, the
    // listener is not called.
    const bool hadSocket = _networkThread.IsRunning();
    // Stopping the thread first means that it can no longer ask for a state after the one set
    // below.
    DoDisconnect();
    _state.Transit(State::Disconnected);
    // Takes the step now instead of in the next Update, so that the listener already finds the
    // connection at rest and may connect again.
    _state.Tick();
    if (hadSocket && _connectionListener) _connectionListener->OnDisconnected(reason);
}

void NetConnection::Send(MessagePtr message) {
    if (!IsConnected()) {
        Debug::LogWarningFormat("({0})should not send message when disconnected! id: {1}", NameID(),
                                Core::EnumText(EMsgType(message->MessageId)), LogTag::Network);
        return;
    }
    // Throws std::length_error to the caller when the message exceeds BufferSize.
    _networkThread.Send(std::move(message));
}

void NetConnection::Update() {
    switch (_state.Tick()) {
        case State::None:
            break;
        case State::Connecting:
            if (_state.Entering()) DoConnect();
            break;
        case State::Connected:
            if (_state.Entering() && _connectionListener) _connectionListener->OnConnected();
            Dispatch();
            break;
        case State::Disconnecting:
            // A server that says why it hangs up must be heard.
            if (_state.Previous() == State::Connected) Dispatch();
            // The listener may have called Disconnect during Dispatch; then the state has moved on
            // and must not be overwritten.
            if (_state.Current() == State::Disconnecting) _state.Transit(State::Disconnected);
            break;
        case State::Disconnected:
            if (_state.Entering()) RetryOrGiveUp();
            break;
    }
}

void NetConnection::DoConnect() {
    _socketId = Engine::Service<SocketIds>().next++;
    UpdateNameID();
    try {
        _networkThread.Start(*_ip, _port);
    } catch (const std::system_error& error) {
        Debug::LogErrorFormat("({0})NetConnection DoConnect failed !!! e: {1}", NameID(), error.what(),
                              LogTag::Network);
        // Takes the same way as a loss on the network thread, so a socket that cannot be made also
        // counts against the retries.
        return GoToDisconnect(DisconnectReason::Network);
    }
    Debug::LogFormat("({0})NetConnection DoConnect, ip: {1}, port: {2}", NameID(), _ip->ToString(), _port,
                     LogTag::Network);
}

void NetConnection::DoDisconnect() {
    if (!_networkThread.IsRunning()) return;
    Debug::LogFormat("({0})NetConnection DoDisconnect", NameID(), LogTag::Network);
    _networkThread.Stop();
    // The name is not rebuilt here, so the line below still shows the id of the socket that ended.
    _socketId.reset();
    Debug::LogFormat("({0})NetConnection DoDisconnect End", NameID(), LogTag::Network);
}

void NetConnection::GoToDisconnect(DisconnectReason reason) {
    // Set before the state is asked for, because RetryOrGiveUp reads it once that state has been
    // reached.
    _disconnectReason = reason;
    _state.Transit(State::Disconnecting);
}

void NetConnection::RetryOrGiveUp() {
    DoDisconnect();
    DisconnectReason reason = _disconnectReason;
    // With a RetryCount of 2, two losses in a row are told as RetryConnection and the third with
    // its real reason.
    if (_retriedCount < _settings.RetryCount) {
        ++_retriedCount;
        _state.Transit(State::Connecting);
        reason = DisconnectReason::RetryConnection;
    }
    if (_connectionListener) _connectionListener->OnDisconnected(reason);
}

void NetConnection::Dispatch() {
    // What arrives from now on waits for the next frame. Counted first, so that nobody hears the answer to a message
    // before OnSend.
    std::size_t count = _networkThread.received.Size();
    // Only a frame that arrived renews the retries. A server that accepts connections and drops
    // them at once still uses them up.
    if (count > 0) _retriedCount = 0;
    while (const MessagePtr message = _networkThread.sent.Take()) message->OnSend(*message);
    for (; count > 0; --count) {
        const MessagePtr message = _networkThread.received.Take();
        // Stopping the thread clears the list, so it can run out before the count does.
        if (!message) return;  // the listener has disconnected
        if (!_connectionListener) continue;
        try {
            _connectionListener->OnReceiveMessage(*message);
        } catch (const std::exception& error) {
            Debug::LogErrorFormat("({0})handle message failed !!! e: {1}", NameID(), error.what(), LogTag::Network);
            // The failed message has already left the list; those behind it wait for a later
            // Update.
            throw;
        }
    }
}

}  // namespace NetSystem
