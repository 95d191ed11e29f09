/*
 * Forwards the calls of a subsystem to the manager it uses, and falls back to default values or
 * does nothing when there is none. An outgoing protocol object gets its message id from the
 * manager, is wrapped into a network message and sent. Where an answer is awaited, a loading mask
 * is then queued under the id of that answer. Player orders are noted after that, because the note
 * is attached to the newest queued entry.
 */
#include "app/subsystems/SystemManagerWrap.h"

#include <algorithm>
#include <array>
#include <optional>

#include "account/sdk/OrvSdkCross.h"
#include "app/GameApp.h"
#include "app/subsystems/SystemManager.h"
#include "core/config/GameSetting.h"
#include "core/log/Debug.h"
#include "net/ConnectionInfo.h"
#include "net/LoginParameter.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/MessageUtility.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/MessageIds.h"

namespace Subsystems {

using NetSystem::MessageUtility;

namespace {

bool IsOrder(const Protocol::Object& request) {
    using enum EMsgType;
    // The player misses none of these: windows ask again, things are marked as seen the next time, and texts come back
    // to their fields.
    constexpr std::array Others{MSG_CL2GS_GUILD_VARIATION_DATA_REQUEST,
                                MSG_CL2GS_WONDER_LOAD_RANK_BOARD_REQUEST,
                                MSG_CL2GS_ACTIVITY_LOAD_RANK_REQUEST,
                                MSG_CL2GS_ACTIVITY_LOAD_MEMBER_RANK_REQUEST,
                                MSG_CL2GS_GUILD_GET_BOARD_REQUEST,
                                MSG_CL2GS_GET_GUILD_WAREHOUSE_LOG_REQUEST,
                                MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST,
                                MSG_CL2GS_SERVER_TIME_REQUEST,
                                MSG_CL2GS_MODIFY_POWER_TOWER_NEWFLAG_REQUEST,
                                MSG_CL2GS_PART_READ_INFO_REQUEST,
                                MSG_CL2GS_GUILD_SET_BOARD_READ_REQUEST,
                                MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST,
                                MSG_CL2GS_CASH_FLOW_POPUP_SAVE_REQUEST,
                                MSG_CL2GS_MAIL_NEW_REQUEST,
                                MSG_CL2GS_PLAYERCHAT_NEW_REQUEST,
                                MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST};
    // Whatever is not listed counts as an order. A new request that merely fetches data therefore
    // has to be added above, or the player is told of a loss that does not matter to him.
    return std::ranges::count(Others, EMsgType(request.Type().messageId)) == 0;
}

/// What the player waits for behind a mask.
std::optional<EMsgType> AwaitedAnswer(int messageId) {
    const auto* const pair = MessageUtility::GetRequestResponseByRequest(messageId);
    // Nothing is awaited when the request is unknown, has no answer or is marked as buggy. A mask
    // for such a request could stay until it is overdue.
    if (!pair || pair->responseId == MessageUtility::RequestMetaInfo::INVALID_ID || pair->buggyRequest) return {};
    return EMsgType(pair->responseId);
}

}  // namespace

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

// Classifies the host of the last login, and the first match wins: the login servers of the SDK
// configuration, then the list in the game settings. A host in both is ServerConfig, one in
// neither is Custom. Without settings or with an empty list the result is Public, whatever the
// host.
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
    // Without this check a missing host that is not in the configuration would be searched in the
    // list and could end up as Custom.
    if (host.empty()) return RemoteServerType::Public;
    // Held in a local variable so that the iterator found below stays valid until the type is
    // read.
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
    // The id has to be read before the message is moved into its wrapper in the next step.
    const int messageId = manager->GetCorrespondingMessageId(message->Type());
    const auto sent = NetSystem::GoogleProtocolBufMessage::Allocate(messageId, std::move(message));
    // Set before the manager gets the message, since it may go out during that call.
    sent->OnSend = std::move(onSendCallback);
    manager->Send(sent);
    // Unlike SendAndShowLoadingMask, this path does not note an order, so the player is not told
    // if the answer is lost.
    if (const auto answer = showLoadingMask ? AwaitedAnswer(messageId) : std::nullopt) ShowLoadingMask(*answer);
}

void SystemManagerWrap::SendAndShowLoadingMask(std::shared_ptr<Protocol::Object> message) {
    // The answer is looked up while the message is still owned here. Without one the request goes
    // out plainly, with neither a mask nor a note for the player.
    if (const auto answer = AwaitedAnswer(message->Type().messageId))
        SendAndShowLoadingMask(std::move(message), *answer);
    else
        Send(std::move(message), {}, false);
}

void SystemManagerWrap::SendAndShowLoadingMask(std::shared_ptr<Protocol::Object> message,
                                               EMsgType responseMessageType) {
    // Determined first, because the message is moved away by the next call.
    const bool isOrder = IsOrder(*message);
    // Sent without a mask, because the caller named the answer. Looking it up from the request
    // would queue a second entry.
    Send(std::move(message), {}, false);
    ShowLoadingMask(responseMessageType);
    // Other clients in this process are no players'.
    auto* const manager = dynamic_cast<SystemManager*>(UsedSystem());
    // Has to follow ShowLoadingMask, whose entry it marks. Without a connection no entry was
    // queued, and if none is open for this answer the order counts as lost at once.
    if (manager && isOrder) manager->NoteOrder(responseMessageType);
}

// A connected state implies that there is a manager, so the pointer needs no check of its own.
void SystemManagerWrap::ShowLoadingMask(EMsgType responseMessageType) {
    // Without a connection the message was dropped and no answer comes that could take the mask away.
    if (IsConnected()) UsedSystem()->ShowWaitingResponseMessageBox(responseMessageType);
}

int SystemManagerWrap::GetCorrespondingMessageId(const Protocol::RecordSchema& type) const {
    const ISystemManager* const manager = UsedSystem();
    return manager ? manager->GetCorrespondingMessageId(type) : -1;
}

void SystemManagerWrap::AddConcentratingMessage(EMsgType messageId) {
    // The claim is made under this subsystem's own id, which OnReceiveMessage later resolves to
    // the receiver.
    if (ISystemManager* const manager = UsedSystem()) manager->AddMessageToSubsystem(messageId, SubsystemId());
}

void SystemManagerWrap::Login(const NetSystem::LoginParameter& parameter) {
    if (ISystemManager* const manager = UsedSystem()) manager->Login(parameter);
}

void SystemManagerWrap::Disconnect(bool clearToken) {
    if (ISystemManager* const manager = UsedSystem()) manager->Disconnect(clearToken);
}

}  // namespace Subsystems
