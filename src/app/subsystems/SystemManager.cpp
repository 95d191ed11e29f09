#include "app/subsystems/SystemManager.h"

#include <limits>
#include <stdexcept>

#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "core/types/TypeName.h"

namespace Subsystems {

using CommonUtility::Debug;
using CommonUtility::LogTag;
using Utility::Scene::PrepareState;
using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

namespace {

[[noreturn]] void ThereIsNoConnection() {
    throw std::logic_error("The system manager has no connection");
}

}  // namespace

void SystemManager::Initialize() {}

void SystemManager::Attach(std::shared_ptr<SubsystemBase> subsystem) {
    SubsystemBase& attached = *subsystem;
    if (!_idTosubsystemDic.try_emplace(attached.SubsystemId(), std::move(subsystem)).second) {
        Debug::LogWarning("A duplicated subsystem is trying to added to the system manager.", LogTag::System);
        return;
    }
    attached.AttachToSystemManager();
    Debug::LogFormat("Attach Subsystem: {0}", Core::SimpleName(typeid(attached)), LogTag::System);
}

void SystemManager::Detach(SubsystemType subsystemId) {
    const auto found = _idTosubsystemDic.find(subsystemId);
    if (found == _idTosubsystemDic.end()) return;
    const std::shared_ptr<SubsystemBase> subsystem = found->second;
    _idTosubsystemDic.erase(subsystemId);
    subsystem->DetachFromSystemManager();
    Debug::LogFormat("Detach Subsystem: {0}", Core::SimpleName(typeid(*subsystem)), LogTag::System);
}

void SystemManager::DetachAll() {}

SubsystemBase* SystemManager::GetSubsystem(SubsystemType subsystemId) const {
    const auto found = _idTosubsystemDic.find(subsystemId);
    return found == _idTosubsystemDic.end() ? nullptr : found->second.get();
}

bool SystemManager::IsAllSystemReady() const {
    return ReadySystemCount() == TotalSystemCount();
}
int SystemManager::ReadySystemCount() const {
    return 0;
}
int SystemManager::TotalSystemCount() const {
    return int(_idTosubsystemDic.size());
}
std::int64_t SystemManager::WaitingSystemMilliseconds(SubsystemType type) {
    return type == SubsystemType::TableSystem ? std::numeric_limits<std::int64_t>::max() : 10000;
}

const ProtocolVersion& SystemManager::ClientProtocolVersion() const {
    ThereIsNoConnection();
}
const NetSystem::LoginParameter& SystemManager::LoginParameter() const {
    ThereIsNoConnection();
}
const NetSystem::ConnectionInfo& SystemManager::ConnectionInfo() const {
    ThereIsNoConnection();
}
bool SystemManager::IsGameConnected() const {
    return false;
}
bool SystemManager::IsGameConnectionAlive() {
    return false;
}
void SystemManager::Login(const NetSystem::LoginParameter&) {
    ThereIsNoConnection();
}
void SystemManager::Relogin() {
    ThereIsNoConnection();
}
void SystemManager::Disconnect(bool) {}
void SystemManager::OnConnected() {}
void SystemManager::OnDisconnected(NetSystem::DisconnectReason) {}
void SystemManager::Send(const Utility::MemoryManagement::Counted<NetSystem::Message>&) {
    ThereIsNoConnection();
}
void SystemManager::ShowWaitingResponseMessageBox(EMsgType) {}
void SystemManager::AddMessageToSubsystem(EMsgType, SubsystemType) {}
int SystemManager::GetCorrespondingMessageId(const Protocol::RecordSchema&) const {
    return -1;
}
void SystemManager::OnReceiveMessage(NetSystem::Message&) {}
void SystemManager::CheckAppVersion() {}
void SystemManager::CheckNewAssetbundle() {}
void SystemManager::ShowServerSyncLoadingMask(const std::string&) {}
void SystemManager::DismissServerSyncLoadingMask() {}
void SystemManager::ShowCheckLoadingMask(const std::string&) {}
void SystemManager::DismissCheckLoadingMask() {}

void SystemManager::OnSceneChangeStartSystem(const std::vector<SubsystemType>& systems) {
    for (const SubsystemType type : systems)
        if (auto subsystem = SubsystemClasses::Create(type)) Attach(std::move(subsystem));
}
void SystemManager::OnSceneChangeShutdownSystem(const std::vector<SubsystemType>& systems) {
    for (const SubsystemType type : systems) Detach(type);
}
PrepareState SystemManager::PrepareProcess(SceneType, SceneType, const SceneBundle&) {
    return PrepareState::Success;
}
Engine::Routine SystemManager::LoadingProcess(SceneType, SceneType, SceneBundle) {
    co_await Engine::Until([this] { return IsAllSystemReady(); });
}
float SystemManager::InitProcess(SceneType, SceneType, const SceneBundle&) {
    return 1;
}

}  // namespace Subsystems
