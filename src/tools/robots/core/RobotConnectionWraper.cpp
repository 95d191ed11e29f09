#include "tools/robots/core/RobotConnectionWraper.h"

#include "account/sdk/OrvGameId.h"
#include "app/CommonNames.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/SubsystemEvents.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "core/types/TypeName.h"
#include "engine/loop/Runtime.h"
#include "net/processors/ErrorCodeDisplayProcessor.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"

using Subsystems::NetworkSubsystemBase;
using Subsystems::SubsystemBase;
using Utility::MemoryManagement::Counted;
using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

namespace {

constexpr int RobotLanguage = 2;
constexpr std::chrono::seconds InitPatience(10);

struct RobotAccounts {
    bool useOrvId = false;
};

}  // namespace

bool& RobotConnectionWraper::s_UseOrvID() {
    return Engine::Service<RobotAccounts>().useOrvId;
}

// Its life.

Counted<RobotConnectionWraper> RobotConnectionWraper::Allocate(const std::string& ip, const std::string& port,
                                                               const std::string& account) {
    auto wrapper = RefCountedObject::Allocate();
    wrapper->ReLocate(ip, port, account);
    return wrapper;
}

RobotConnectionWraper::~RobotConnectionWraper() = default;

void RobotConnectionWraper::ReLocate(const std::string& ip, const std::string& port, const std::string& account) {
    _connectionController.SetConnectionListener(this);
    RobotBaseComponent::RegisterUpdate(*this);
    _lastConnectIP = ip;
    if (const auto number = Core::ParseInteger<int>(port))
        _lastConnectPort = *number;
    else
        Debug::LogError("_lastConnectPort = int.Parse(port); " + port);
    _lastConnectAccount = account;
}

void RobotConnectionWraper::SetUsedEventSystem(std::shared_ptr<EventSystem> bus) {
    if (_usedEventSystem) _usedEventSystem->SetExecuteEntry(nullptr);
    _usedEventSystem = std::move(bus);
    if (_usedEventSystem) _usedEventSystem->SetExecuteEntry(this);
}

void RobotConnectionWraper::Dispose() {
    onDisconnect = nullptr;
    // They still find each other while they end.
    ForEachSubsystem([](SubsystemBase& subsystem) { subsystem.DetachFromSystemManager(); });
    _idTosubsystemDic.clear();
    _messageIdToSubsystemIdDic.clear();
    _subsystemIdToMessageIdsDic.clear();
    _readySystems.clear();
    _initSystemState.Transit(InitSystemState::None);
    _initSystemState.Tick();
    SetUsedEventSystem(nullptr);
    RobotBaseComponent::UnRegisterUpdate(*this);
}

void RobotConnectionWraper::OnRelease() {
    if (UseCount() == 0) {
        Dispose();
        _attachOrder.clear();
        _connectionController.ClearConnectionListener();
        _connectionController.Disconnect(true);
    }
    RefCountedObject::OnRelease();
}

// Subsystems.

template <class Visit>
void RobotConnectionWraper::ForEachSubsystem(Visit visit) {
    for (std::size_t index = 0; index < _attachOrder.size(); ++index)
        if (_attachOrder[index]->IsAttached()) visit(*_attachOrder[index]);
}

void RobotConnectionWraper::Attach(Subsystem subsystem) {
    if (!_idTosubsystemDic.try_emplace(subsystem->SubsystemId(), subsystem).second)
        return Debug::LogWarning("A duplicated subsystem is trying to added to the system manager.", LogTag::System);
    _attachOrder.push_back(subsystem);
    subsystem->AttachToSystemManager();
    Debug::LogFormat("Attach Subsystem: {0}", Core::SimpleName(typeid(*subsystem)), LogTag::System);
}

void RobotConnectionWraper::Detach(SubsystemType subsystemId) {
    if (SubsystemBase* const subsystem = GetSubsystem(subsystemId)) {
        _idTosubsystemDic.erase(subsystemId);
        subsystem->DetachFromSystemManager();
        Debug::LogFormat("Detach Subsystem: {0}", Core::SimpleName(typeid(*subsystem)), LogTag::System);
    }
    for (const EMsgType messageId : std::exchange(_subsystemIdToMessageIdsDic[subsystemId], {}))
        _messageIdToSubsystemIdDic.erase(messageId);
    _readySystems.erase(subsystemId);
}

SubsystemBase* RobotConnectionWraper::GetSubsystem(SubsystemType subsystemId) const {
    const auto found = _idTosubsystemDic.find(subsystemId);
    return found == _idTosubsystemDic.end() ? nullptr : found->second.get();
}

void RobotConnectionWraper::TransferToInGame() {
    if (_initSystemState.Current() != InitSystemState::Initializing)
        _initSystemState.Transit(InitSystemState::Initializing);
}

void RobotConnectionWraper::OnUpdate(float) {
    const Counted<RobotConnectionWraper> self(this);
    std::erase_if(_attachOrder, [](const Subsystem& subsystem) { return !subsystem->IsAttached(); });
    _connectionController.Update();
    if (_usedEventSystem) _usedEventSystem->ExecuteProcess();
    if (std::exchange(_needProcessEvent, false) && _usedEventSystem) _usedEventSystem->ExecuteProcess();
    InitSubSystemProcess();
    ForEachSubsystem([](SubsystemBase& subsystem) { subsystem.Update(); });
}

void RobotConnectionWraper::InitSubSystemProcess() {
    if (_initSystemState.Tick() != InitSystemState::Initializing) return;
    if (_initSystemState.Entering()) _initTimer.Restart();
    const auto isReady = [this](SubsystemType id) { return _readySystems.contains(id); };
    ForEachSubsystem([&](SubsystemBase& subsystem) {
        const SubsystemType id = subsystem.SubsystemId();
        if (isReady(id)) return;
        const auto& needed = subsystem.DependencySystems();
        if (std::all_of(needed.begin(), needed.end(), isReady) && subsystem.InitProcess() && subsystem.IsAttached()) {
            _initTimer.Restart();
            _readySystems.insert(id);
            Debug::LogFormat("Subsystem( {0} ) is ready !!!!!", Core::EnumText(id), LogTag::System);
        } else if (_initTimer.Elapsed() >= InitPatience) {
            Debug::LogErrorFormat("{0} Subsystem( {1} ) initialize too long!!!!!", _lastConnectAccount,
                                  Core::EnumText(id), LogTag::System);
        }
    });
    if (_initTimer.Elapsed() >= InitPatience) _initTimer.Restart();
    if (!IsAllSystemReady() || _initSystemState.Current() != InitSystemState::Initializing) return;
    _initSystemState.Transit(InitSystemState::Finish);
    const double seconds = std::chrono::duration<double>(_loginStartTime.Elapsed()).count();
    if (_usedEventSystem) _usedEventSystem->SendEvent(Subsystems::OnAllSysteManagerReadyEvent::Allocate(seconds));
}

// The connection.

void RobotConnectionWraper::TryLogin() {
    Login({.account = _lastConnectAccount,
           .isForDev = !s_UseOrvID(),
           .host = _lastConnectIP,
           .port = _lastConnectPort,
           .language = RobotLanguage,
           .gameId = OrvSdk::OrvGameId::GetGameId(RobotLanguage, true),
           .clientVersion =
               std::make_shared<Wire::ClientVersion>(ORVUtility::GetApplicationVersion<Wire::ClientVersion>())});
}

void RobotConnectionWraper::Login(const NetSystem::LoginParameter& parameter) {
    const Counted<RobotConnectionWraper> self(this);
    _connectionController.Login(parameter);
    _loginStartTime.Restart();
}

void RobotConnectionWraper::Disconnect(bool clearToken) {
    const Counted<RobotConnectionWraper> self(this);
    _connectionController.Disconnect(clearToken);
}

const ProtocolVersion& RobotConnectionWraper::ClientProtocolVersion() const {
    return _connectionController.ClientProtocolVersion();
}

std::optional<EErrorCode> RobotConnectionWraper::lastError() const {
    const EErrorCode error = ConnectionInfo().LastErrorCode;
    return error == EErrorCode{} ? std::nullopt : std::optional(error);
}

void RobotConnectionWraper::OnConnected() {
    ForEachSubsystem([](SubsystemBase& subsystem) {
        if (auto* const networked = dynamic_cast<NetworkSubsystemBase*>(&subsystem)) networked->NotifyConnected();
    });
    _readySystems.clear();
}

void RobotConnectionWraper::OnDisconnected(NetSystem::DisconnectReason reason) {
    Debug::LogWarningFormat("OnDisconnected {0} {1}", Core::EnumText(reason), _lastConnectAccount);
    if (const auto tellOwner = onDisconnect) tellOwner(reason);
}

// Messages.

void RobotConnectionWraper::AddMessageToSubsystem(EMsgType messageId, SubsystemType subsystemId) {
    if (!_messageIdToSubsystemIdDic.try_emplace(messageId, subsystemId).second)
        Debug::LogErrorFormat("messageId {0} has be register !!!", int(messageId), LogTag::System);
    _subsystemIdToMessageIdsDic[subsystemId].push_back(messageId);
}

int RobotConnectionWraper::GetCorrespondingMessageId(const Protocol::RecordSchema& type) const {
    if (type.messageId > int(EMsgType::MSG_CL2GS_REGIST)) return type.messageId;
    Debug::LogError("sending unknown message type", LogTag::System);
    return -1;
}

void RobotConnectionWraper::OnReceiveMessage(NetSystem::Message& message) {
    const auto messageId = EMsgType(message.MessageId);
    const auto claim = _messageIdToSubsystemIdDic.find(messageId);
    SubsystemBase* const subsystem = claim == _messageIdToSubsystemIdDic.end() ? nullptr : GetSubsystem(claim->second);
    if (!subsystem)
        Debug::LogFormat("OnReceiveMessage:{0} , {1}", Core::EnumText(messageId), _lastConnectAccount);
    else if (auto* const networked = dynamic_cast<NetworkSubsystemBase*>(subsystem))
        networked->DispatchMessage(message);
    if (_usedEventSystem && message.Data) SendRobotNotice(message);
}

void RobotConnectionWraper::SendRobotNotice(const NetSystem::Message& message) {
    if (EMsgType(message.MessageId) == EMsgType::MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE) {
        const auto response = message.GetData<Wire::MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE>();
        if (response->nResult != EErrorCode::eEC_General_ServerIsBusy) return;
        Debug::LogErrorFormat("MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE {0}", int(EErrorCode::eEC_General_ServerIsBusy));
        _usedEventSystem->SendEvent(OnRequestWorldMapPositionFailNotify::AllocateSelf());
    } else if (EMsgType(message.MessageId) == EMsgType::MSG_GS2CL_ATTRIBUTE_NOTIFY) {
        const auto attribute = message.GetData<Wire::MSG_GS2CL_ATTRIBUTE_NOTIFY>()->attribute;
        if (attribute && (attribute->CaptialPositionX.Specified() || attribute->CaptialPositionY.Specified()))
            _usedEventSystem->SendEvent(OnPlayerCapitalNotify::AllocateSelf());
    }
}

const TableManager::ExpectedErrorSetting* RobotConnectionWraper::GetExceptedErrorSetting(EMsgType messageType,
                                                                                         EErrorCode errorCode) {
    return NetSystem::ErrorCodeDisplayProcessor::GetExceptedErrorSetting(messageType, errorCode);
}

// Scenes.

Utility::Scene::PrepareState RobotConnectionWraper::PrepareProcess(SceneType, SceneType, const SceneBundle&) {
    return Utility::Scene::PrepareState::Success;
}

Engine::Routine RobotConnectionWraper::LoadingProcess(SceneType, SceneType, SceneBundle) {
    co_return;
}

float RobotConnectionWraper::InitProcess(SceneType, SceneType, const SceneBundle&) {
    return 1;
}

void RobotConnectionWraper::OnSceneChangeStartSystem(const std::vector<SubsystemType>&) {
    throw std::logic_error("OnSceneChangeStartSystem");
}

void RobotConnectionWraper::OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) {
    throw std::logic_error("OnSceneChangeShutdownSystem");
}
