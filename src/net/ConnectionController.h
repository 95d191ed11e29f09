#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "core/types/Stopwatch.h"
#include "engine/object/Tracked.h"
#include "net/ConnectionInfo.h"
#include "net/IConnectionListener.h"
#include "net/LoginParameter.h"
#include "net/ProtocolVersion.h"
#include "net/messages/Message.h"
#include "protocol/messages/Forward.h"

namespace Protocol {
class Object;
}

namespace NetSystem {

class KeepAliveProcessor;
class NetMessageFlowMonitor;
class ServerConnection;

/// The client's way to the servers. It logs in at the login server, enters the game server that this one names, and
/// only then tells its listener that the client is connected. Main thread only.
class ConnectionController : public Engine::Tracked {
public:
    /// How long a request of the game waits for its response.
    static constexpr std::int64_t REQUEST_MESSAGE_TIMEOUT_MS = 3000;

    ConnectionController();
    ~ConnectionController() override;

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
    /// Whether the game server has read all that was sent so long ago. If that is not known, it is asked. Without a
    /// connection nothing waits to be read.
    bool HasServerRead(std::chrono::nanoseconds ago);

    // They ask the game server for its time, and tell it what device this is.
    void RequestServerTimeSync();
    void NotifyServerDeviceInfo();

    // For developers who add a flow monitor; without one they answer 0 and do nothing.
    int GetMonitoringMessageCount() const;
    void DumpMonitoringMessageStates();

private:
    class ServerListener;

    bool MayConnect() const;
    bool ConnectLoginServer();

    // The steps of the login.
    void OnLoginServerConnect();
    void OnGameServerConnect();
    void OnReceiveMessage(Message& msg, ServerConnection& from);
    void OnLoginResponse(const Wire::MSG_LG2CL_LOGIN_RESPONSE* response);
    void OnEnterGameResponse(const Wire::MSG_GS2CL_ENTER_GAME_RESPONSE* response);
    void OnUserInfoResponse(const Wire::MSG_GS2CL_USERINFO_RESPONSE* response);
    void OnQuickLoginResponse(const Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE* response);
    void OnServerTimeResponse(Message& msg);
    void OnDisconnectNotify(const Wire::MSG_GS2CL_DISCONNECT_NOTIFY* notify);

    void FinishLogin();
    void OnStrayAnswer(const Message& msg, ServerConnection& from);
    void EndOverdueLogin();
    void FailLogin(EErrorCode errorCode);
    void LoginAnew(const std::string& complaint);
    /// Notes when it goes out, whoever asks, since the answer tells how long messages take.
    void SendTimeRequest(MessagePtr msg);
    void SendToGameServer(int messageId, std::shared_ptr<Protocol::Object> body);

    void OnLoginServerDisconnect(DisconnectReason reason);
    void OnGameServerDisconnected(DisconnectReason reason);

    IConnectionListener* _connectionListener = nullptr;
    ProtocolVersion _clientProtocolVersion;
    NetSystem::LoginParameter _loginParam;
    NetSystem::ConnectionInfo _connectionInfo;
    bool _enterGameServerFinish = false;
    // Since the client was told to log in, or:
    int _refusedTokens = 0;                          ///< last entered the game server
    int _gameServerCalls = 0;                        ///< last stayed there for a while
    Core::Stopwatch _sinceConnected;                 ///< with either server
    std::optional<Core::DateTime> _messageSendTime;  ///< of the last time request

    // The connections know their listeners until they end.
    std::unique_ptr<ServerListener> _loginServerListener, _gameServerListener;
    std::unique_ptr<ServerConnection> _loginConnection, _gameConnection;
    KeepAliveProcessor* _gameConnectionKeepAliveProcessor = nullptr;  ///< belongs to the game connection
    NetMessageFlowMonitor* _messageFlowMonitor = nullptr;             ///< likewise, if there is one
};

}  // namespace NetSystem
