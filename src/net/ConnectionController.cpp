/*
 * Takes the client from an account to a running game session over two connections, then passes on
 * what arrives. The login server's answer supplies the player id, the game server's address and a
 * session string; the game server is entered with these, or by quick login where a reconnect token
 * is held. The first good server time response finishes the login. Each connection reports through
 * its own listener, and what is learnt is kept in _connectionInfo for the next attempt. A refused
 * token leads back to the login server, within counted limits. Update has to run regularly, as it
 * drives both connections and the login deadline.
 */
#include "net/ConnectionController.h"

#include "core/log/Debug.h"
#include "core/text/HiResDateTime.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "net/ErrorCodeConverter.h"
#include "net/connection/HostAddressHelper.h"
#include "net/connection/ServerConnection.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/MessageFactory.h"
#include "net/messages/MessageUtility.h"
#include "net/messages/TransportMessages.h"
#include "net/processors/BigPackageProcessor.h"
#include "net/processors/ErrorCodeDisplayProcessor.h"
#include "net/processors/KeepAliveProcessor.h"
#include "net/processors/NetMessageFlowMonitor.h"
#include "net/processors/RegisterProcessor.h"
#include "net/processors/TimeoutMessageMonitor.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "services/settings/GameConfig.h"
#include "services/settings/QualitySettingDB.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace NetSystem {

namespace {

constexpr int KeepAliveInterval = 30, KeepAliveTimeOut = 10;  // seconds

// Where a login that does not come to an end is given up.
constexpr std::chrono::seconds LongestHandshake(60);
constexpr int MostRefusedTokens = 3;
// Eight connects are let through and the ninth is hung up. Login and Relogin start the count anew,
// as does a finished login that has lasted at least ShortestStay.
constexpr int MostGameServerCalls = 8;
/// A server that lets the client in and hangs up sooner than this has not taken its call.
constexpr std::chrono::seconds ShortestStay(5);

void LogInfo(const std::string& line) {
    Debug::Log(line, LogTag::Network);
}
void LogWarning(const std::string& line) {
    Debug::LogWarning(line, LogTag::Network);
}
void LogError(const std::string& line) {
    Debug::LogError(line, LogTag::Network);
}

/// Whether the server has forgotten the token, so that the client needs a new one.
bool IsTokenRefused(EErrorCode result) {
    return result == EErrorCode::eEC_Login_InvalidLoginToken || result == EErrorCode::eEC_Login_InvalidReconnectToken;
}

// Answers that belong to the game server alone; on the login connection they are stray.
bool IsForGameServerToSay(EMsgType id) {
    return id == EMsgType::MSG_GS2CL_ENTER_GAME_RESPONSE || id == EMsgType::MSG_GS2CL_USERINFO_RESPONSE ||
           id == EMsgType::MSG_GS2CL_QUICK_LOGIN_RESPONSE || id == EMsgType::MSG_GS2CL_SERVER_TIME_RESPONSE ||
           id == EMsgType::MSG_GS2CL_DISCONNECT_NOTIFY;
}

// A domain name wins over the number, and a failed lookup does not fall back to it. The number
// carries the first part of the address in its lowest byte: 0x0100007F gives the parts 127, 0, 0
// and 1.
std::optional<IPAddress> FindGameServer(const Wire::NetAddress& address) {
    if (!address.domainName.empty()) return HostAddressHelper::GetServerIP(address.domainName);
    const std::uint32_t ip = address.uIp;
    return IPAddress(std::uint8_t(ip), std::uint8_t(ip >> 8), std::uint8_t(ip >> 16), std::uint8_t(ip >> 24));
}

}  // namespace

/// Leads what happens on one connection to the controller.
class ConnectionController::ServerListener final : public IConnectionListener {
public:
    ServerListener(ConnectionController& controller, std::string name, std::unique_ptr<ServerConnection>& connection,
                   void (ConnectionController::*connected)(),
                   void (ConnectionController::*disconnected)(DisconnectReason))
        : _controller(controller),
          _name(std::move(name)),
          _connection(connection),
          _connected(connected),
          _disconnected(disconnected) {}

    void OnConnected() override {
        LogInfo(_name + " OnConnected");
        // Both listeners restart the same clock, and do so before the handler runs, so the login
        // deadline and the length of a stay count from the latest connect.
        _controller._sinceConnected.Restart();
        (_controller.*_connected)();
    }
    void OnReceiveMessage(Message& msg) override { _controller.OnReceiveMessage(msg, *_connection); }
    void OnDisconnected(DisconnectReason reason) override {
        LogInfo(_name + " OnDisconnected reason: " + Core::EnumText(reason));
        (_controller.*_disconnected)(reason);
    }

private:
    ConnectionController& _controller;
    const std::string _name;
    // Refers to the owning pointer rather than to the connection, which does not exist yet while
    // the listener is built. It is followed only when a message arrives.
    const std::unique_ptr<ServerConnection>& _connection;  ///< made after its listener
    void (ConnectionController::*const _connected)();
    void (ConnectionController::*const _disconnected)(DisconnectReason);
};

ConnectionController::ConnectionController()
    : _loginServerListener(std::make_unique<ServerListener>(*this, "LoginServerConnectionListener", _loginConnection,
                                                            &ConnectionController::OnLoginServerConnect,
                                                            &ConnectionController::OnLoginServerDisconnect)),
      _gameServerListener(std::make_unique<ServerListener>(*this, "GameServerConnectionListener", _gameConnection,
                                                           &ConnectionController::OnGameServerConnect,
                                                           &ConnectionController::OnGameServerDisconnected)),
      _loginConnection(std::make_unique<ServerConnection>(ConnectionSettings{.Name = "LoginConnection"})),
      _gameConnection(
          std::make_unique<ServerConnection>(ConnectionSettings{.Name = "GameConnection", .RetryCount = 3})) {
    const auto& version = Wire::ClientProtocolTag::Option;
    _clientProtocolVersion = {.HashCode = std::string(version.client_protocol_tag),
                              .CommonHashCode = std::string(version.client_common_protocol_tag),
                              .CreatedTime = std::string(version.client_protocol_date)};

    _loginConnection->AddMessagePreprocessor(std::make_unique<BigPackageProcessor>());
    _loginConnection->AddMessagePreprocessor(std::make_unique<KeepAliveProcessor>(KeepAliveInterval, KeepAliveTimeOut));
    _loginConnection->AddMessagePreprocessor(std::make_unique<RegisterProcessor>());
    _loginConnection->AddMessagePreprocessor(std::make_unique<ErrorCodeDisplayProcessor>());
    _loginConnection->SetConnectionListener(_loginServerListener.get());

    auto& joiner = _gameConnection->AddMessagePreprocessor(std::make_unique<BigPackageProcessor>());
    // The connection owns the processor. This plain pointer serves the keep-alive methods below
    // and must not be used after _gameConnection is gone.
    _gameConnectionKeepAliveProcessor = &_gameConnection->AddMessagePreprocessor(
        std::make_unique<KeepAliveProcessor>(KeepAliveInterval, KeepAliveTimeOut));
    auto& timeouts =
        _gameConnection->AddMessagePreprocessor(std::make_unique<TimeoutMessageMonitor>(REQUEST_MESSAGE_TIMEOUT_MS));
    // A response that came in pieces is reported to the timeout monitor from here once it is
    // joined, so that its request does not count as unanswered. Both processors belong to the same
    // connection, which is why a reference will do.
    joiner.onJoined = [&timeouts](const Message& response) { timeouts.Settle(response); };
    _gameConnection->AddMessagePreprocessor(std::make_unique<RegisterProcessor>());
    _gameConnection->AddMessagePreprocessor(std::make_unique<ErrorCodeDisplayProcessor>());
    _gameConnection->SetConnectionListener(_gameServerListener.get());

    RegisterMessage();
}

// Defined here because ServerListener is a complete type only in this file, and a unique_ptr can
// delete only a complete type.
ConnectionController::~ConnectionController() = default;

// The three transport messages are registered as classes of their own and with the factory alone.
// Each message from the schema table is registered twice under one id, with the factory and with
// MessageUtility. All this must be done before the first connect, hence the call from the
// constructor.
void ConnectionController::RegisterMessage() {
    MessageFactory::RegisterCustomerClassMessge<Wire::MSG_SERVER_KEEP_ALIVE>(int(EMsgType::MSG_SERVER_KEEP_ALIVE));
    MessageFactory::RegisterCustomerClassMessge<Wire::MSG_BIG_PACKAGE>(int(EMsgType::MSG_BIG_PACKAGE));
    MessageFactory::RegisterCustomerClassMessge<Wire::MSG_CL2GS_REGIST>(int(EMsgType::MSG_CL2GS_REGIST));
    for (const Protocol::RecordSchema* const type : Protocol::Messages) {
        MessageFactory::RegisterProtocolBufferMessage(type->messageId, *type);
        MessageUtility::RegistRequestResponseMessage(type->messageId, type->ShortName(), *type);
    }
}

void ConnectionController::Update() {
    _loginConnection->Update();
    _gameConnection->Update();
    // The deadline comes last, so that whatever the two updates settle counts before it is tested.
    EndOverdueLogin();
}

/// A server may answer every keep-alive and still never let the client in.
void ConnectionController::EndOverdueLogin() {
    // The flag is also false while nothing is connected, so each connection is asked below. The
    // clock restarts at every connect, which gives each stage its own 60 seconds: if the game
    // server is reached 20 seconds after the login server, the login may last until second 80.
    if (_enterGameServerFinish || _sinceConnected.Elapsed() < LongestHandshake) return;
    for (ServerConnection* const connection : {_loginConnection.get(), _gameConnection.get()}) {
        if (!connection->IsConnected()) continue;
        LogError(connection->NameID() + " does not finish the login");
        connection->Disconnect(DisconnectReason::TimeOut);
    }
}

// Begins from an account, so any reconnect token is dropped and both counters return to zero.
// Unusable parameters are refused before anything is changed. True means that the connect was
// accepted, not that the login succeeded; the outcome comes through the listener.
bool ConnectionController::Login(const NetSystem::LoginParameter& parameter) {
    if (!MayConnect()) return false;
    if (!parameter.Account()) {
        LogWarning("loginAccount is invalid !");
        return false;
    }
    const auto address = parameter.IpAddress();
    if (!address) {
        LogWarning("ip address is invalid !");
        return false;
    }
    _connectionInfo.SetReconnectToken({});
    _connectionInfo.LastErrorCode = {};
    _refusedTokens = _gameServerCalls = 0;
    if (!_loginConnection->Connect(*address, parameter.port)) return false;
    // Kept only once the connect was accepted, so a refused one leaves the former parameters for
    // Relogin, though the token is gone by then.
    _loginParam = parameter;
    return true;
}

bool ConnectionController::Relogin() {
    if (!MayConnect()) return false;
    _connectionInfo.LastErrorCode = {};
    _refusedTokens = _gameServerCalls = 0;
    // With a known server and a token the login server is skipped. If this connect is refused, the
    // method returns false and does not try the login server instead.
    if (const auto& server = _connectionInfo.GameServerInfo; server && _connectionInfo.IsTokenAvailable())
        return _gameConnection->Connect(server->ipAddress, server->port);
    if (!_loginParam.IsValid()) {
        LogWarning("you should call login before");
        return false;
    }
    return ConnectLoginServer();
}

// Both connections must be down before a new attempt. The 2 in the second warning tells that it
// was the game connection.
bool ConnectionController::MayConnect() const {
    if (_loginConnection->IsConnected()) {
        LogWarning("you should call disconnect first");
        return false;
    }
    if (_gameConnection->IsConnected()) {
        LogWarning("you should call disconnect first 2");
        return false;
    }
    return true;
}

bool ConnectionController::ConnectLoginServer() {
    // OnGameServerConnect prefers a token to a login session, so an old one has to go before the
    // login server hands out a new session.
    _connectionInfo.SetReconnectToken({});
    const auto address = _loginParam.IpAddress();
    return address && _loginConnection->Connect(*address, _loginParam.port);
}

// With clearToken false the token survives, and a later Relogin can go straight to the game
// server.
void ConnectionController::Disconnect(bool clearToken) {
    _connectionInfo.LastErrorCode = {};
    if (clearToken) _connectionInfo.SetReconnectToken({});
    _loginConnection->Disconnect();
    _gameConnection->Disconnect();
}

// What is sent before the login is finished is dropped with a warning, not kept for later. The
// handshake's own messages therefore use SendToGameServer and SendTimeRequest, which make no such
// test.
void ConnectionController::Send(MessagePtr msg) {
    const auto name = [&] { return Core::EnumText(EMsgType(msg->MessageId)); };
    if (!_gameConnection->IsConnected())
        LogWarning("should not send message when disconnected, messageId: " + name());
    else if (!_enterGameServerFinish)
        LogWarning("enter game not finished, should not send message, messageId: " + name());
    else if (EMsgType(msg->MessageId) == EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST)
        SendTimeRequest(std::move(msg));
    else
        _gameConnection->Send(std::move(msg));
}

void ConnectionController::SendTimeRequest(MessagePtr msg) {
    // The sender may have set a handler already, so it is copied into the new one and called after
    // the time is noted. _messageSendTime holds only the latest request's time.
    msg->OnSend = {this, [this, tellSender = msg->OnSend](Message& sent) {
                       _messageSendTime = sent.TimeStamp;
                       tellSender(sent);
                   }};
    _gameConnection->Send(std::move(msg));
}

bool ConnectionController::IsLoginConnected() const {
    return _loginConnection->IsConnected();
}

// Stricter than IsLoginConnected: an open connection does not count until the login on it is
// finished.
bool ConnectionController::IsGameConnected() const {
    return _gameConnection->IsConnected() && _enterGameServerFinish;
}

// Clears the account and its key only. A reconnect token stays, so Relogin may still work with it.
void ConnectionController::ClearLoginAccount() {
    _loginParam.account.clear();
    _loginParam.accessKey.clear();
}

std::uint32_t ConnectionController::KeepAliveSequence() const {
    return _gameConnection->LastKeepAlive().KeepAliveSequence;
}

// True tells that the keep-alive was passed on for sending, not that the server has answered.
bool ConnectionController::ReSendGameConnectionKeepAlive() {
    if (!IsGameConnected()) return false;
    _gameConnectionKeepAliveProcessor->SendKeepAliveMessage();
    return true;
}

bool ConnectionController::HasServerRead(std::chrono::nanoseconds ago) {
    // Without a finished login the answer is true, so false can only come from a connection in
    // full use.
    return !IsGameConnected() || _gameConnectionKeepAliveProcessor->HasServerRead(ago);
}

void ConnectionController::OnLoginServerConnect() {
    auto request = std::make_shared<Wire::MSG_CL2LG_LOGIN_REQUEST>();
    request->loginForDev = _loginParam.isForDev;
    request->strAccount = _loginParam.account;
    request->strLoginSession = _loginParam.accessKey;
    // The access key is deliberately absent from this line and should stay out of the log.
    Debug::LogFormat("login, account: {0}, for development: {1}", _loginParam.account, _loginParam.isForDev,
                     LogTag::Network);
    _loginConnection->Send(
        GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2LG_LOGIN_REQUEST), std::move(request)));
}

void ConnectionController::OnGameServerConnect() {
    _enterGameServerFinish = false;
    // Counted before anything is sent, so that a server which accepts and hangs up each time
    // cannot keep the client calling without end.
    if (++_gameServerCalls > MostGameServerCalls) {
        LogError("the game server keeps hanging up");
        return _gameConnection->Disconnect(DisconnectReason::Network);
    }
    // A token wins even if a login session is at hand. Login and ConnectLoginServer both clear it,
    // which is how a fresh login gets to the longer way below.
    if (_connectionInfo.IsTokenAvailable()) {
        LogInfo("quick login");
        auto request = std::make_shared<Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST>();
        request->un64PlayerId = _connectionInfo.PlayerId;
        request->strReconnectToken = _connectionInfo.ReconnectToken();
        return SendToGameServer(int(EMsgType::MSG_CL2GS_QUICK_LOGIN_REQUEST), std::move(request));
    }
    if (!_connectionInfo.GameServerInfo) {
        LogError("should not happend here !");
        return _gameConnection->Disconnect(DisconnectReason::LoginFailed);
    }
    auto request = std::make_shared<Wire::MSG_CL2GS_ENTER_GAME_REQUEST>();
    request->un64PlayerId = _connectionInfo.PlayerId;
    request->strToken = _connectionInfo.GameServerInfo->loginSession;
    request->unProtocolVersion = 1;
    request->clientVersion = _loginParam.clientVersion;
    request->wantKingdomId = _loginParam.kingdomId;
    // For the log line only: without a client version an empty one is printed, while the request
    // keeps its null.
    const auto version =
        _loginParam.clientVersion ? _loginParam.clientVersion : std::make_shared<Wire::ClientVersion>();
    Debug::LogFormat("enter game, player: {0}, language: {1}, version: {2}.{3}.{4}", _connectionInfo.PlayerId,
                     _loginParam.language, version->major.Value(), version->minor.Value(), version->patch.Value(),
                     LogTag::Network);
    SendToGameServer(int(EMsgType::MSG_CL2GS_ENTER_GAME_REQUEST), std::move(request));
}

// Goes round Send, which would drop the request, since it is the response to this very request
// that finishes the login.
void ConnectionController::RequestServerTimeSync() {
    SendTimeRequest(GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST),
                                                       std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>()));
}

void ConnectionController::NotifyServerDeviceInfo() {
    const Engine::SystemFacts& facts = Engine::Service<Engine::Device>().facts;
    const auto* const quality = QualitySettingDB::Instance();
    auto notify = std::make_shared<Wire::MSG_CL2GS_UTILITY_DEVICE_REGISTER_NOTIFY>();
    notify->device = facts.model;
    notify->qualitySuggest = GameConfig::SuggestionQuality();
    // Falls back on the level in GameConfig while there is no quality database.
    notify->qualityNow = quality ? quality->GetNowQualityLevel() : GameConfig::CurrentQuality();
    notify->cpu = facts.processor;
    notify->ram = facts.memory;
    notify->gpu = facts.graphicsName;
    notify->shaderLevel = facts.shaderLevel;
    SendToGameServer(int(EMsgType::MSG_CL2GS_UTILITY_DEVICE_REGISTER_NOTIFY), std::move(notify));
}

// Zero can also mean that there is no monitor.
int ConnectionController::GetMonitoringMessageCount() const {
    return _messageFlowMonitor ? int(_messageFlowMonitor->MonitoredNetworkState().size()) : 0;
}

void ConnectionController::DumpMonitoringMessageStates() {
    constexpr std::int64_t LateAfter = 5000;  // milliseconds
    if (_messageFlowMonitor) _messageFlowMonitor->DumpExpectedWaitingResponse(LateAfter);
}

void ConnectionController::SendToGameServer(int messageId, std::shared_ptr<Protocol::Object> body) {
    _gameConnection->Send(GoogleProtocolBufMessage::Allocate(messageId, std::move(body)));
}

void ConnectionController::OnReceiveMessage(Message& msg, ServerConnection& from) {
    const auto id = EMsgType(msg.MessageId);
    // Each server may give only its own answers. Otherwise a login response on the game
    // connection, for one, would replace the player id and the server in use. Ids that belong to
    // neither group pass on both connections.
    if (&from == _loginConnection.get() ? IsForGameServerToSay(id) : id == EMsgType::MSG_LG2CL_LOGIN_RESPONSE)
        return OnStrayAnswer(msg, from);
    switch (id) {
        case EMsgType::MSG_LG2CL_LOGIN_RESPONSE:
            // The handlers get a bare pointer that is good only until they return, and each has to
            // deal with null.
            return OnLoginResponse(msg.GetData<Wire::MSG_LG2CL_LOGIN_RESPONSE>().get());
        case EMsgType::MSG_GS2CL_ENTER_GAME_RESPONSE:
            return OnEnterGameResponse(msg.GetData<Wire::MSG_GS2CL_ENTER_GAME_RESPONSE>().get());
        case EMsgType::MSG_GS2CL_USERINFO_RESPONSE:
            return OnUserInfoResponse(msg.GetData<Wire::MSG_GS2CL_USERINFO_RESPONSE>().get());
        case EMsgType::MSG_GS2CL_QUICK_LOGIN_RESPONSE:
            return OnQuickLoginResponse(msg.GetData<Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE>().get());
        case EMsgType::MSG_GS2CL_SERVER_TIME_RESPONSE:
            return OnServerTimeResponse(msg);
        case EMsgType::MSG_GS2CL_DISCONNECT_NOTIFY:
            return OnDisconnectNotify(msg.GetData<Wire::MSG_GS2CL_DISCONNECT_NOTIFY>().get());
        default:
            // Whatever the login does not need goes to the listener, even while the login is still
            // under way.
            if (_connectionListener) _connectionListener->OnReceiveMessage(msg);
    }
}

void ConnectionController::OnStrayAnswer(const Message& msg, ServerConnection& from) {
    LogError(from.NameID() + " answers in place of the other server: " + Core::EnumText(EMsgType(msg.MessageId)));
    // Once a game login stands, the stray message is only logged. Before that, the connection it
    // came on is ended as a failed login.
    if (IsGameConnected()) return;
    _connectionInfo.LastErrorCode = {};
    from.Disconnect(DisconnectReason::LoginFailed);
}

void ConnectionController::OnLoginResponse(const Wire::MSG_LG2CL_LOGIN_RESPONSE* response) {
    // A response counts as successful with eEC_Success and with the zero code alike. A missing
    // response yields the zero code too, which is why it is tested separately.
    const auto result = response ? response->nResult.As<EErrorCode>() : EErrorCode{};
    if (!response || (result != EErrorCode::eEC_Success && result != EErrorCode{})) {
        _connectionInfo.LastErrorCode = result;
        return _loginConnection->Disconnect(result == EErrorCode::eEC_Login_AccountBannedAlready
                                                ? DisconnectReason::Banned
                                                : DisconnectReason::LoginFailed);
    }
    const auto address = response->NetAddress ? FindGameServer(*response->NetAddress) : std::nullopt;
    _connectionInfo.PlayerId = response->un64PlayerId;
    _connectionInfo.LastErrorCode = {};
    // An answer without a usable address must not leave an earlier server in place.
    _connectionInfo.GameServerInfo.reset();
    if (address)
        _connectionInfo.GameServerInfo = {
            .ipAddress = *address, .loginSession = response->strLoginSession, .port = int(response->NetAddress->uPort)};

    // This reason keeps OnLoginServerDisconnect from telling the listener of a loss, as the client
    // is only moving on to the next server.
    _loginConnection->Disconnect(DisconnectReason::ForGameServer);
    if (address && _gameConnection->Connect(*address, _connectionInfo.GameServerInfo->port)) return;
    LogError("login response connect game server failed");
    // The listener was not told that the login connection ended, so the failure is reported by
    // calling the handler directly.
    OnGameServerDisconnected(DisconnectReason::LoginFailed);
}

void ConnectionController::OnEnterGameResponse(const Wire::MSG_GS2CL_ENTER_GAME_RESPONSE* response) {
    if (!response) {
        LogError(_gameConnection->Tag() + " enter game respond is null");
        return FailLogin({});
    }
    const auto result = response->nResult.As<EErrorCode>();
    if (result == EErrorCode::eEC_Success) {
        auto request = std::make_shared<Wire::MSG_CL2GS_USERINFO_REQUEST>();
        request->un64PlayerId = _connectionInfo.PlayerId;
        request->gameId = _loginParam.gameId;
        return SendToGameServer(int(EMsgType::MSG_CL2GS_USERINFO_REQUEST), std::move(request));
    }
    LogError(_gameConnection->Tag() + " enter game failed !! result: " + ErrorCodeConverter::Convert(result));
    // Only a forgotten token is worth another login; any other refusal ends the attempt.
    if (!IsTokenRefused(result)) return FailLogin(result);

    _connectionInfo.SetReconnectToken({});
    // The first two refusals lead to a new login and the third gives up. The count returns to zero
    // in Login, Relogin and FinishLogin.
    if (++_refusedTokens >= MostRefusedTokens) return FailLogin(result);
    if (_loginParam.IsValid()) return LoginAnew("enter game response connect login server failed");
    LogError("should not happend here 1");
    FailLogin(result);
}

void ConnectionController::OnUserInfoResponse(const Wire::MSG_GS2CL_USERINFO_RESPONSE* response) {
    if (!response) {
        LogError("should not happend here 2");
        return FailLogin({});
    }
    LogInfo("user information has arrived");
    _connectionInfo.EnterGameType = response->unEnterGameType;
    // From here on a lost connection can be taken up again by quick login, without the login
    // server.
    _connectionInfo.SetReconnectToken(response->strReconnectToken);
    _connectionInfo.ServerBuildTimeOffset = response->serverBuildTimeOffset;
    _connectionInfo.ServerBuildVersion = response->serverBuildVersion;
    // The login is not finished yet; the response to this request does that.
    RequestServerTimeSync();
    NotifyServerDeviceInfo();
    _gameConnection->SetTag(std::to_string(_connectionInfo.PlayerId));
}

void ConnectionController::OnQuickLoginResponse(const Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE* response) {
    const auto result = response ? response->nResult.As<EErrorCode>() : EErrorCode{};
    if (result == EErrorCode::eEC_Success) {
        LogInfo("quick login succeeded");
        _connectionInfo.SetReconnectToken(response->strReconnectToken);
        RequestServerTimeSync();
        return _gameConnection->SetTag(std::to_string(_connectionInfo.PlayerId));
    }
    if (response)
        LogError("quick login failed !!, result: " + ErrorCodeConverter::Convert(result) +
                 ", relogin from login server");
    // After any other refusal the token is kept at first. LoginAnew drops it anyway, but if the
    // parameters do not allow a new login it remains for a later Relogin.
    if (!response || IsTokenRefused(result)) _connectionInfo.SetReconnectToken({});
    if (!_loginParam.IsValid()) return FailLogin(result);
    LoginAnew("quick login response connect login server failed");
}

void ConnectionController::OnServerTimeResponse(Message& msg) {
    const auto response = msg.GetData<Wire::MSG_GS2CL_SERVER_TIME_RESPONSE>();
    if (!response || response->nResult != EErrorCode::eEC_Success) {
        LogError("should not happend here 3");
        // Without a response there is no new code to report, so the last one is kept.
        return FailLogin(response ? response->nResult.As<EErrorCode>() : _connectionInfo.LastErrorCode);
    }
    if (!msg.TimeStamp) {
        LogError("msg.TimeStamp == null");
    } else if (!_messageSendTime) {
        LogError("serverSyncTimeStart == null " + _gameConnection->NameID());
    } else {
        // The latency ends at the stamp on the response, the route time at its handling here. If
        // the request left at 1000 ms, the stamp says 1080 and it is now 1100, they are 80 and
        // 100. When either time is missing, the former values stay and the login goes on.
        _connectionInfo.NetworkLatency = *msg.TimeStamp - *_messageSendTime;
        _connectionInfo.MessageRouteTime = ORVUtility::HiResDateTime::UtcNow() - *_messageSendTime;
    }
    _connectionInfo.ServerOperatingTime = response->operatingTime;
    _connectionInfo.ServerOperatingTimeZone = response->operatingTimeZone;

    // Only the first good response finishes the login, and only if there is a listener to hear of
    // it.
    if (!_enterGameServerFinish && _connectionListener && _gameConnection->IsConnected()) FinishLogin();
    // Asked anew because FinishLogin may have ended in a disconnect. The response that finished
    // the login is passed on as well, after OnConnected.
    if (IsGameConnected() && _connectionListener) _connectionListener->OnReceiveMessage(msg);
}

void ConnectionController::FinishLogin() {
    // Set before the listener is called, so that it can already send messages from OnConnected.
    _enterGameServerFinish = true;
    _refusedTokens = 0;
    try {
        _connectionListener->OnConnected();
    } catch (const std::exception& error) {
        // The game cannot work with what the server told, such as a time that is no date.
        LogError("the login cannot be finished: " + std::string(error.what()));
        FailLogin({});
    }
}

void ConnectionController::OnDisconnectNotify(const Wire::MSG_GS2CL_DISCONNECT_NOTIFY* notify) {
    const auto type = notify ? notify->type.As<EDisconnectType>() : EDisconnectType::eNONE;
    // For endings after which the old session must not be resumed: without the token, the next
    // attempt has to go through the login server.
    const auto end = [this](DisconnectReason reason) {
        _connectionInfo.SetReconnectToken({});
        _connectionInfo.LastErrorCode = {};
        _gameConnection->Disconnect(reason);
    };
    switch (type) {
        case EDisconnectType::eOTHER_LOGIN:
            return end(DisconnectReason::KickedByOthers);
        case EDisconnectType::eSERVER_SHUTDOWN:
            return end(DisconnectReason::ServerShutdown);
        case EDisconnectType::eKICK_OUT_BY_BAN:
            return end(DisconnectReason::Banned);
        default:
            // A missing notice lands here too, as eNONE. The token is kept, so a quick login
            // remains possible.
            LogError("received disconnect notify, reason: " + Core::EnumText(type));
            _gameConnection->Disconnect(DisconnectReason::Network);
    }
}

void ConnectionController::FailLogin(EErrorCode errorCode) {
    // Stored before the disconnect, so that whoever is told of the end finds the code in place.
    _connectionInfo.LastErrorCode = errorCode;
    _gameConnection->Disconnect(DisconnectReason::LoginFailed);
}

void ConnectionController::LoginAnew(const std::string& complaint) {
    _gameConnection->Disconnect();
    if (ConnectLoginServer()) return;
    LogError(complaint);
    _connectionInfo.LastErrorCode = {};
    // The login connection was never opened, so its handler is called directly to tell the
    // listener.
    OnLoginServerDisconnect(DisconnectReason::LoginFailed);
}

void ConnectionController::OnLoginServerDisconnect(DisconnectReason reason) {
    // The game login has yet to begin or has failed, so the flag is cleared even when the client
    // is only moving on to the game server.
    _enterGameServerFinish = false;
    _connectionInfo.LastDisconnectReason = reason;
    if (reason != DisconnectReason::ForGameServer && _connectionListener) _connectionListener->OnDisconnected(reason);
}

void ConnectionController::OnGameServerDisconnected(DisconnectReason reason) {
    // Has to come before the flag is cleared below. The stay is measured from the connect, not
    // from the end of the login: one of 3 seconds leaves the count as it is, one of 5 or more
    // resets it.
    if (_enterGameServerFinish && _sinceConnected.Elapsed() >= ShortestStay) _gameServerCalls = 0;
    _connectionInfo.LastDisconnectReason = reason;
    _enterGameServerFinish = false;
    if (_connectionListener) _connectionListener->OnDisconnected(reason);
}

}  // namespace NetSystem
