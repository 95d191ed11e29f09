#pragma once

#include "net/ConnectionInfo.h"
#include "net/IConnectionListener.h"
#include "net/LoginParameter.h"
#include "net/ProtocolVersion.h"
#include "net/messages/Message.h"

namespace NetSystem {

/// The client's way to the servers. It logs in at the login server, enters the game server that this one names, and
/// only then tells its listener that the client is connected. Main thread only.
class ConnectionController {
public:
    ConnectionController();
    ~ConnectionController();

    /// Lets the client read and pair all messages that there are.
    static void RegisterMessage();

    /// Hears of the game server, of failed logins and of all messages that do not belong to the login itself.
    void SetConnectionListener(IConnectionListener* listener) { _connectionListener = listener; }
    void ClearConnectionListener() { _connectionListener = nullptr; }

    /// The per-frame step. The listener is called from inside.
    void Update();

    // They answer whether the login has started.
    bool Login(const NetSystem::LoginParameter& parameter);
    /// Logs in as before; straight at the game server when it still takes the reconnect token.
    bool Relogin();
    /// This way does not exist.
    bool LoginGameServerDirectly() { return false; }

    /// Without the token the next login goes through the login server.
    void Disconnect(bool clearToken);

    /// Sends a message to the game server. Before the client is connected messages are dropped with a warning.
    void Send(MessagePtr msg);

    bool IsLoginConnected() const;
    /// Whether the client has entered the game server.
    bool IsGameConnected() const;

    const NetSystem::ConnectionInfo& ConnectionInfo() const { return _connectionInfo; }
    const NetSystem::LoginParameter& LoginParameter() const { return _loginParam; }
    /// Forgets whose login it was.
    void ClearLoginAccount();
    const ProtocolVersion& ClientProtocolVersion() const { return _clientProtocolVersion; }

    std::uint32_t KeepAliveSequence() const;
    /// Asks the game server for a sign of life now. False when the client is not connected.
    bool ReSendGameConnectionKeepAlive();

private:
    IConnectionListener* _connectionListener = nullptr;
    ProtocolVersion _clientProtocolVersion;
    NetSystem::LoginParameter _loginParam;
    NetSystem::ConnectionInfo _connectionInfo;
};

}  // namespace NetSystem
