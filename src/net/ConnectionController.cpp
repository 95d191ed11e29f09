#include "net/ConnectionController.h"

#include "core/log/Debug.h"
#include "net/messages/MessageFactory.h"
#include "net/messages/MessageUtility.h"
#include "net/messages/TransportMessages.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {

ConnectionController::ConnectionController() {
    const auto& version = ProtocolDefine::ClientProtocolTag::Option;
    _clientProtocolVersion = {.HashCode = std::string(version.client_protocol_tag),
                              .CommonHashCode = std::string(version.client_common_protocol_tag),
                              .CreatedTime = std::string(version.client_protocol_date)};
    RegisterMessage();
}

void ConnectionController::RegisterMessage() {
    using namespace ProtocolDefine;
    MessageFactory::RegisterCustomerClassMessge<MSG_SERVER_KEEP_ALIVE>(int(EMsgType::MSG_SERVER_KEEP_ALIVE));
    MessageFactory::RegisterCustomerClassMessge<MSG_BIG_PACKAGE>(int(EMsgType::MSG_BIG_PACKAGE));
    MessageFactory::RegisterCustomerClassMessge<MSG_CL2GS_REGIST>(int(EMsgType::MSG_CL2GS_REGIST));
    for (const Protocol::RecordSchema* const type : Protocol::Messages) {
        MessageFactory::RegisterProtocolBufferMessage(type->messageId, *type);
        MessageUtility::RegistRequestResponseMessage(type->messageId, type->ShortName(), *type);
    }
}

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
