/*
 * Passes events and messages between a NetConnection and one listener, through a chain of
 * preprocessors. The constructor makes this object the listener of the inner connection, so its
 * events arrive here first. A preprocessor can stop a message in either direction, but each of
 * them hears of connecting and disconnecting.
 */
#include "net/connection/ServerConnection.h"

#include <ranges>

namespace NetSystem {

ServerConnection::ServerConnection(ConnectionSettings settings) : _netConnection(std::move(settings)) {
    _netConnection.SetConnectionListener(this);
}

void ServerConnection::Disconnect(DisconnectReason reason) {
    _netConnection.Disconnect(reason);
    _netConnection.SetTag({});
}

void ServerConnection::Update() {
    // The first update has no earlier moment to measure from, so it reports 0 seconds.
    const std::chrono::duration<float> dt = _lastUpdateTime ? _lastUpdateTime->Elapsed() : std::chrono::nanoseconds(0);
    _lastUpdateTime.emplace();
    _netConnection.Update();
    for (const auto& preprocessor : _preprocessors) preprocessor->Update(*this, _connectionListener, dt.count());
}

void ServerConnection::Send(MessagePtr message) {
    // A preprocessor that answers true ends the way here, and the message never reaches the
    // connection.
    for (const auto& preprocessor : _preprocessors | std::views::reverse)
        if (preprocessor->PreprocessSendMessage(*this, *message)) return;
    _netConnection.Send(std::move(message));
}

void ServerConnection::OnConnected() {
    for (const auto& preprocessor : _preprocessors) preprocessor->OnConnected(*this);
    if (_connectionListener) _connectionListener->OnConnected();
}

void ServerConnection::OnReceiveMessage(Message& msg) {
    for (const auto& preprocessor : _preprocessors)
        if (preprocessor->PreprocessReceivedMessage(*this, msg, _connectionListener)) return;
    if (_connectionListener) _connectionListener->OnReceiveMessage(msg);
}

void ServerConnection::OnDisconnected(DisconnectReason reason) {
    for (const auto& preprocessor : _preprocessors) preprocessor->OnDisconnected(*this, reason);
    if (_connectionListener) _connectionListener->OnDisconnected(reason);
}

}  // namespace NetSystem
