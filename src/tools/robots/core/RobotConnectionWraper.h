#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "app/subsystems/ISystemManager.h"
#include "app/subsystems/SubsystemSet.h"
#include "core/memory/RefCountedObject.h"
#include "core/state/FiniteState.h"
#include "core/types/EnumNames.h"
#include "core/types/Stopwatch.h"
#include "events/bus/DeclareEvent.h"
#include "events/bus/EventSystem.h"
#include "net/ConnectionController.h"
#include "tools/robots/core/RobotBaseComponent.h"

namespace TableManager {
class ExpectedErrorSetting;
}

/// A robot's own manager: its connections, its subsystems, the messages that these have asked for, and its bus. The
/// subsystems initialise and take their steps in the order in which they were attached.
///
/// It lives on for the length of its own calls, so its owner may let go of it at any moment, also when it hears of a
/// drop. In the pool it is disconnected and keeps only its controller.
class RobotConnectionWraper final : public Utility::MemoryManagement::RefCountedObject<RobotConnectionWraper>,
                                    public Subsystems::ISystemManager,
                                    public IUpdateInterface,
                                    public CommonUtility::EventSystem::IEventExecuteEntry,
                                    public NetSystem::IConnectionListener,
                                    public Utility::Scene::IChangeSceneProcessor,
                                    public Utility::Scene::IChangeSceneSystemHandler {
public:
    static constexpr int ReserveSize = 300;
    NESTED_NAMED_ENUM(InitSystemState, None = 0, Initializing = 1, Finish = 2);

    /// The server has told where the player's capital stands.
    EVENT_MADE_BY(AllocateSelf, OnPlayerCapitalNotify);
    /// The server was too busy to move the view of the world map.
    EVENT_MADE_BY(AllocateSelf, OnRequestWorldMapPositionFailNotify);

    /// Whether robots log in with the maker's account ids, and not as developers; it counts for every later login.
    static bool& s_UseOrvID();

    static Utility::MemoryManagement::Counted<RobotConnectionWraper> Allocate(const std::string& ip,
                                                                              const std::string& port,
                                                                              const std::string& account);
    ~RobotConnectionWraper() override;

    /// The subsystems hear nothing of a drop: the owner cleans up.
    std::function<void(NetSystem::DisconnectReason)> onDisconnect;
    const std::shared_ptr<CommonUtility::EventSystem::EventSystem>& usedEventSystem() const { return _usedEventSystem; }
    /// The wrapper runs it from then on.
    void SetUsedEventSystem(std::shared_ptr<CommonUtility::EventSystem::EventSystem> bus);

    void TryLogin();
    /// One of a type that is there already is dropped.
    void Attach(std::shared_ptr<Subsystems::SubsystemBase> subsystem) { _subsystems.Attach(std::move(subsystem)); }
    void Detach(SubsystemType subsystemId) { _subsystems.Detach(subsystemId); }
    /// The subsystems begin to initialise in the next step; OnAllSysteManagerReadyEvent tells when all are ready.
    void TransferToInGame();
    /// Detaches all subsystems and ends the steps. The connection stays.
    void Dispose();

    int ReadySystemCount() const { return _subsystems.ReadyCount(); }
    int TotalSystemCount() const { return _subsystems.Count(); }
    std::uint32_t KeepAliveSequence() const { return _connectionController.KeepAliveSequence(); }
    std::optional<EErrorCode> lastError() const;
    static const TableManager::ExpectedErrorSetting* GetExceptedErrorSetting(EMsgType messageType,
                                                                             EErrorCode errorCode);

    // For the subsystems.
    bool IsAllSystemReady() const override { return _subsystems.AreAllReady(); }
    const ProtocolVersion& ClientProtocolVersion() const override;
    const NetSystem::LoginParameter& LoginParameter() const override { return _connectionController.LoginParameter(); }
    const NetSystem::ConnectionInfo& ConnectionInfo() const override { return _connectionController.ConnectionInfo(); }
    bool IsGameConnected() const override { return _connectionController.IsGameConnected(); }
    Subsystems::SubsystemBase* GetSubsystem(SubsystemType subsystemId) const override {
        return _subsystems.Get(subsystemId);
    }
    void Send(const NetSystem::MessagePtr& message) override { _connectionController.Send(message); }
    void ShowWaitingResponseMessageBox(EMsgType) override {}
    void AddMessageToSubsystem(EMsgType messageId, SubsystemType subsystemId) override {
        _subsystems.Claim(messageId, subsystemId);
    }
    int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const override;
    void Login(const NetSystem::LoginParameter& parameter) override;
    void Disconnect(bool clearToken) override;

    // For the connection, the bus and the hub.
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void StartProcessEvent() override { _needProcessEvent = true; }
    std::string Account() const override { return _lastConnectAccount; }
    void OnUpdate(float dt) override;

    // Robots never change scenes.
    Utility::Scene::PrepareState PrepareProcess(Utility::Scene::SceneType, Utility::Scene::SceneType,
                                                const Utility::Scene::SceneBundle&) override;
    Engine::Routine LoadingProcess(Utility::Scene::SceneType, Utility::Scene::SceneType,
                                   Utility::Scene::SceneBundle) override;
    float InitProcess(Utility::Scene::SceneType, Utility::Scene::SceneType,
                      const Utility::Scene::SceneBundle&) override;
    // These throw std::logic_error.
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>&) override;
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) override;

protected:
    void OnRelease() override;

private:
    void ReLocate(const std::string& ip, const std::string& port, const std::string& account);
    void InitSubSystemProcess();
    void SendRobotNotice(const NetSystem::Message& message);

    std::shared_ptr<CommonUtility::EventSystem::EventSystem> _usedEventSystem;
    NetSystem::ConnectionController _connectionController;
    Subsystems::SubsystemSet _subsystems;
    Utility::FiniteState<InitSystemState> _initSystemState{InitSystemState::None};
    Core::Stopwatch _loginStartTime;
    std::string _lastConnectIP, _lastConnectAccount;
    int _lastConnectPort = 0;
    bool _needProcessEvent = false;
};
