#include "app/subsystems/SystemManagerWrap.h"

#include <algorithm>

#include "account/sdk/OrvSdkCross.h"
#include "app/GameApp.h"
#include "core/config/GameSetting.h"
#include "core/log/Debug.h"
#include "net/ConnectionInfo.h"
#include "net/LoginParameter.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/MessageUtility.h"
#include "protocol/messages/MessageIds.h"

namespace Subsystems {

using NetSystem::MessageUtility;

bool SystemManagerWrap::IsConnected() const {
    const ISystemManager* const manager = UsedSystem();
    return manager && manager->IsGameConnected();
}

NetSystem::LoginParameter SystemManagerWrap::LastLoginParameter() const {
    const ISystemManager* const manager = UsedSystem();
    return manager ? manager->LoginParameter() : NetSystem::LoginParameter();
}

NetSystem::ConnectionInfo SystemManagerWrap::ConnectionInfo() const {
    const ISystemManager* const manager = UsedSystem();
    return manager ? manager->ConnectionInfo() : NetSystem::ConnectionInfo();
}

RemoteServerType SystemManagerWrap::LastLoginServerType() const {
    const std::shared_ptr<Utility::GameSetting> setting = GameApp::GameSettings();
    if (!setting || setting->ServerDataList().empty()) {
        CommonUtility::Debug::LogError("GameApp not ready, can't get server type !");
        return RemoteServerType::Public;
    }
    const std::string host = LastLoginParameter().host;
    if (const auto* const sdk = OrvSdk::OrvSdkCross::Instance()) {  // gone when the last connection ends with the game
        const OrvSdk::CustomConfig config = sdk->CurrentAppConfig().CustomConfig();
        if (std::ranges::count(config.LoginServer, host, &OrvSdk::LoginServerInfo::host) > 0)
            return RemoteServerType::ServerConfig;
    }
    if (host.empty()) return RemoteServerType::Public;
    const auto servers = setting->ServerDataList();
    const auto server = std::ranges::find(servers, host, &Utility::ServerHost::host);
    return server == servers.end() ? RemoteServerType::Custom : server->serverType;
}

void SystemManagerWrap::Send(const NetSystem::MessagePtr& message) {
    if (ISystemManager* const manager = UsedSystem()) manager->Send(message);
}

void SystemManagerWrap::Send(std::shared_ptr<Protocol::Object> message, OnSendCallback onSendCallback,
                             bool showLoadingMask) {
    ISystemManager* const manager = UsedSystem();
    if (!manager) return;
    const int messageId = manager->GetCorrespondingMessageId(message->Type());
    const auto sent = NetSystem::GoogleProtocolBufMessage::Allocate(messageId, std::move(message));
    sent->OnSend = std::move(onSendCallback);
    manager->Send(sent);
    if (!showLoadingMask) return;
    const auto* const pair = MessageUtility::GetRequestResponseByRequest(messageId);
    if (pair && pair->responseId != MessageUtility::RequestMetaInfo::INVALID_ID && !pair->buggyRequest)
        ShowLoadingMask(EMsgType(pair->responseId));
}

void SystemManagerWrap::SendAndShowLoadingMask(std::shared_ptr<Protocol::Object> message) {
    Send(std::move(message), {}, true);
}

void SystemManagerWrap::SendAndShowLoadingMask(std::shared_ptr<Protocol::Object> message,
                                               EMsgType responseMessageType) {
    Send(std::move(message), {}, false);
    ShowLoadingMask(responseMessageType);
}

void SystemManagerWrap::ShowLoadingMask(EMsgType responseMessageType) {
    // Without a connection the message was dropped and no answer comes that could take the mask away.
    if (IsConnected()) UsedSystem()->ShowWaitingResponseMessageBox(responseMessageType);
}

int SystemManagerWrap::GetCorrespondingMessageId(const Protocol::RecordSchema& type) const {
    const ISystemManager* const manager = UsedSystem();
    return manager ? manager->GetCorrespondingMessageId(type) : -1;
}

void SystemManagerWrap::AddConcentratingMessage(EMsgType messageId) {
    if (ISystemManager* const manager = UsedSystem()) manager->AddMessageToSubsystem(messageId, SubsystemId());
}

void SystemManagerWrap::Login(const NetSystem::LoginParameter& parameter) {
    if (ISystemManager* const manager = UsedSystem()) manager->Login(parameter);
}

void SystemManagerWrap::Disconnect(bool clearToken) {
    if (ISystemManager* const manager = UsedSystem()) manager->Disconnect(clearToken);
}

}  // namespace Subsystems
