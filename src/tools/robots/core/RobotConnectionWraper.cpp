/*
 * Runs one robot's client from login to release. Allocate stores the address, listens to the
 * connection and joins the hub; TryLogin then logs in with what was stored. From there OnUpdate
 * drives the work: it updates the connection, runs the bus, brings the subsystems up and gives
 * them their steps. TransferToInGame only asks for the initialisation, which later steps carry out
 * until all subsystems are ready. Received messages go to the subsystem that claimed them, and a
 * few also become events on the bus.
 */
#include "tools/robots/core/RobotConnectionWraper.h"

#include "account/sdk/OrvGameId.h"
#include "app/CommonNames.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "engine/loop/Runtime.h"
#include "events/catalogue/SubsystemEvents.h"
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
    // The listener and the hub are set up here for each use, because OnRelease takes both away
    // before the object goes back to the pool.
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
    // The old bus must forget this wrapper before it is let go, since others may share it and
    // would keep a pointer to the wrapper.
    if (_usedEventSystem) _usedEventSystem->SetExecuteEntry(nullptr);
    _usedEventSystem = std::move(bus);
    if (_usedEventSystem) _usedEventSystem->SetExecuteEntry(this);
}

void RobotConnectionWraper::Dispose() {
    onDisconnect = nullptr;
    _subsystems.DetachAll();
    _initSystemState.Transit(InitSystemState::None);
    // Ticked at once, as no later step will do it. An InitSubSystemProcess that is still running
    // then sees None and does not announce that all is ready.
    _initSystemState.Tick();
    SetUsedEventSystem(nullptr);
    RobotBaseComponent::UnRegisterUpdate(*this);
}

void RobotConnectionWraper::OnRelease() {
    if (UseCount() == 0) {
        Dispose();
        _subsystems.ReleaseDetached();
        // The listener goes first, so that the disconnect cannot call back into this object. The
        // controller is called directly: the wrapper's own Disconnect holds a Counted, whose end
        // would be another release at a count of zero.
        _connectionController.ClearConnectionListener();
        _connectionController.Disconnect(true);
    }
    RefCountedObject::OnRelease();
}

// Subsystems.

void RobotConnectionWraper::TransferToInGame() {
    // A call during the initialisation changes nothing. From None or Finish it asks for a new
    // start.
    if (_initSystemState.Current() != InitSystemState::Initializing)
        _initSystemState.Transit(InitSystemState::Initializing);
}

void RobotConnectionWraper::OnUpdate(float) {
    const Counted<RobotConnectionWraper> self(this);
    _subsystems.ReleaseDetached();
    _connectionController.Update();
    if (_usedEventSystem) _usedEventSystem->ExecuteProcess();
    // A run of the bus may ask for another one, which follows in the same step. The flag is
    // cleared before that run, so a request made during it is kept for the next step. The bus is
    // checked again because a handler may have taken it away.
    if (std::exchange(_needProcessEvent, false) && _usedEventSystem) _usedEventSystem->ExecuteProcess();
    InitSubSystemProcess();
    _subsystems.Update();
}

void RobotConnectionWraper::InitSubSystemProcess() {
    if (_initSystemState.Tick() != InitSystemState::Initializing) return;
    // Entering marks the first tick in this state, so the start is made once and later steps only
    // go on with it. A slow subsystem is logged but not given up.
    if (_initSystemState.Entering()) _subsystems.StartInitialisation();
    _subsystems.Initialise([this](const SubsystemBase& subsystem, std::chrono::nanoseconds sinceProgress) {
        if (sinceProgress >= Subsystems::SubsystemSet::Patience)
            Debug::LogErrorFormat("{0} Subsystem( {1} ) initialize too long!!!!!", _lastConnectAccount,
                                  Core::EnumText(subsystem.SubsystemId()), LogTag::System);
    });
    // The state is checked again because the subsystems' own code has just run and may have called
    // Dispose.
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
    _subsystems.NotifyConnected();
}

void RobotConnectionWraper::OnDisconnected(NetSystem::DisconnectReason reason) {
    Debug::LogWarningFormat("OnDisconnected {0} {1}", Core::EnumText(reason), _lastConnectAccount);
    // The copy keeps the function alive while it runs: the owner may call Dispose from inside it,
    // which sets onDisconnect to null.
    if (const auto tellOwner = onDisconnect) tellOwner(reason);
}

// Messages.

int RobotConnectionWraper::GetCorrespondingMessageId(const Protocol::RecordSchema& type) const {
    // An id up to and including MSG_CL2GS_REGIST counts as unknown and gives -1.
    if (type.messageId > int(EMsgType::MSG_CL2GS_REGIST)) return type.messageId;
    Debug::LogError("sending unknown message type", LogTag::System);
    return -1;
}

void RobotConnectionWraper::OnReceiveMessage(NetSystem::Message& message) {
    const auto messageId = EMsgType(message.MessageId);
    if (NetworkSubsystemBase* const subsystem = _subsystems.ClaimantOf(messageId))
        subsystem->DispatchMessage(message);
    else
        Debug::LogFormat("OnReceiveMessage:{0} , {1}", Core::EnumText(messageId), _lastConnectAccount);
    // The notice follows the dispatch, so the subsystem has had the message first. It is sent for
    // unclaimed messages too, but not without data, which SendRobotNotice reads unchecked.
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
        // A notify may carry just some of the attributes. One specified coordinate is enough: a
        // message with only the X position still sends the event.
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
    // There is no scene to prepare or load, so this and the next two give fixed answers without
    // waiting.
    return Utility::Scene::PrepareState::Success;
}

Engine::Routine RobotConnectionWraper::LoadingProcess(SceneType, SceneType, SceneBundle) {
    co_return;
}

float RobotConnectionWraper::InitProcess(SceneType, SceneType, const SceneBundle&) {
    return 1;
}

// A robot's subsystems come through Attach and start through TransferToInGame, not with a scene. A
// call here or to the shutdown below throws, so that it does not pass unnoticed.
void RobotConnectionWraper::OnSceneChangeStartSystem(const std::vector<SubsystemType>&) {
    throw std::logic_error("OnSceneChangeStartSystem");
}

void RobotConnectionWraper::OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) {
    throw std::logic_error("OnSceneChangeShutdownSystem");
}
