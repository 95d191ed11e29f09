/*
 * Joins the main thread's view of a connection to a NetworkThread that owns the socket. The states
 * run from None through Connecting and Connected to Disconnecting and Disconnected, and from there
 * back to Connecting by a retry or a new Connect. Name, keep-alive and state are touched by both
 * threads; the listener is called on the main thread.
 */
#pragma once

#include "core/state/FiniteState.h"
#include "core/types/EnumNames.h"
#include "net/connection/NetworkThread.h"

namespace NetSystem {

/// One TCP connection to one server.
class NetConnection final : public INetConnection {
public:
    explicit NetConnection(ConnectionSettings settings);

    const ConnectionSettings& Settings() const override { return _settings; }
    std::string NameID() const override { return _networkThread.nameID.Get(); }
    const std::string& Tag() const override { return _tag; }
    void SetTag(const std::string& value) override;

    SentKeepAlive LastKeepAlive() const override { return _networkThread.lastKeepAlive.Get(); }
    void SetLastKeepAlive(const SentKeepAlive& sent) override { _networkThread.lastKeepAlive.Set(sent); }

    const std::optional<IPAddress>& Ip() const override { return _ip; }
    int Port() const override { return _port; }
    // Changes only within Update and Disconnect, so it stays true for a lost socket until the next
    // Update.
    bool IsConnected() const override { return _state.Current() == State::Connected; }

    void SetConnectionListener(IConnectionListener* listener) override { _connectionListener = listener; }
    bool Connect(const IPAddress& ip, int port) override;
    void Disconnect(DisconnectReason reason = DisconnectReason::User) override;
    void Update() override;
    void Send(MessagePtr message) override;

private:
    NESTED_NAMED_ENUM(State, None = 0, Connecting = 1, Connected = 2, Disconnecting = 3, Disconnected = 4);

    void DoConnect();
    void DoDisconnect();
    void GoToDisconnect(DisconnectReason reason);
    void RetryOrGiveUp();
    void Dispatch();
    void UpdateNameID();

    const ConnectionSettings _settings;
    IConnectionListener* _connectionListener = nullptr;
    std::optional<IPAddress> _ip;
    int _port = 0;
    std::string _tag;
    // Taken anew for each attempt, so that the log tells the sockets of one connection apart.
    std::optional<int> _socketId;
    int _retriedCount = 0;  ///< since the last frame that arrived, or the last Connect

    /// The network thread may ask for another state; only the main thread changes it.
    Utility::FiniteState<State> _state{State::None};
    // Also written from the network thread, just before it asks for Disconnecting.
    DisconnectReason _disconnectReason = DisconnectReason::User;
    // Declared last because it is built from the settings and its events use the state; members
    // are destroyed in reverse order, so it goes first.
    NetworkThread _networkThread;
};

}  // namespace NetSystem
