#include "net/ConnectionController.h"

#include "core/log/Debug.h"

namespace NetSystem {

ConnectionController::ConnectionController() = default;
ConnectionController::~ConnectionController() = default;

void ConnectionController::Update() {}

bool ConnectionController::Login(const NetSystem::LoginParameter&) {
    return false;
}

bool ConnectionController::Relogin() {
    return false;
}

void ConnectionController::Disconnect(bool clearToken) {
    if (clearToken) _connectionInfo.SetReconnectToken({});
}

void ConnectionController::Send(MessagePtr msg) {
    CommonUtility::Debug::LogWarningFormat("should not send message when disconnected, messageId: {0}", msg->MessageId,
                                           CommonUtility::LogTag::Network);
}

bool ConnectionController::IsLoginConnected() const {
    return false;
}

bool ConnectionController::IsGameConnected() const {
    return false;
}

void ConnectionController::ClearLoginAccount() {
    _loginParam.account.clear();
    _loginParam.accessKey.clear();
}

std::uint32_t ConnectionController::KeepAliveSequence() const {
    return 0;
}

bool ConnectionController::ReSendGameConnectionKeepAlive() {
    return false;
}

}  // namespace NetSystem
