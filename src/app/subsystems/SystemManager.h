#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "app/scenes/ChangeScene.h"
#include "app/subsystems/ISystemManager.h"
#include "app/subsystems/SystemManagerWrap.h"
#include "core/singleton/Singleton.h"
#include "core/types/OrderedMap.h"
#include "net/DisconnectReason.h"

namespace Subsystems {

/// Owns the subsystems of the running game and its connections.
///
/// A scene change starts the subsystems that the new scene needs. They initialise in the order of their dependencies,
/// each one step a frame, until all are ready. A new connection to the game server lets all of them initialise again.
class SystemManager : public Singleton<SystemManager>,
                      public ISystemManager,
                      public Utility::Scene::IChangeSceneProcessor,
                      public Utility::Scene::IChangeSceneSystemHandler {
public:
    using SystemManagerWrap = Subsystems::SystemManagerWrap;

    /// The longest stay in the background, in milliseconds, after which the connection still counts as alive.
    static constexpr std::int64_t NETWORK_IDLE_LIMITTIME = 60000;

    /// Once, before the first scene.
    void Initialize();

    // Subsystems.
    /// One of a type that is there already is dropped.
    void Attach(std::shared_ptr<SubsystemBase> subsystem);
    void Detach(SubsystemType subsystemId);
    void DetachAll();
    SubsystemBase* GetSubsystem(SubsystemType subsystemId) const override;
    bool IsAllSystemReady() const override;
    int ReadySystemCount() const;
    int TotalSystemCount() const;
    /// How long a subsystem may keep the others waiting before the player is asked.
    static std::int64_t WaitingSystemMilliseconds(SubsystemType type);

    // Connection.
    const ProtocolVersion& ClientProtocolVersion() const override;
    const NetSystem::LoginParameter& LoginParameter() const override;
    const NetSystem::ConnectionInfo& ConnectionInfo() const override;
    bool IsGameConnected() const override;
    bool IsGameConnectionAlive();
    void Login(const NetSystem::LoginParameter& parameter) override;
    void Relogin();
    void Disconnect(bool clearToken) override;
    void OnConnected();
    void OnDisconnected(NetSystem::DisconnectReason reason);

    // Messages.
    void Send(const Utility::MemoryManagement::Counted<NetSystem::Message>& message) override;
    void ShowWaitingResponseMessageBox(EMsgType responseMessageType) override;
    void AddMessageToSubsystem(EMsgType messageId, SubsystemType subsystemId) override;
    int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const override;
    void OnReceiveMessage(NetSystem::Message& message);

    // New versions.
    void CheckAppVersion();
    void CheckNewAssetbundle();

    /// The application is in the background.
    bool IsPaused() const { return _isPaused; }

    // Masks over the screen, at most one of each kind.
    void ShowServerSyncLoadingMask(const std::string& key);
    void DismissServerSyncLoadingMask();
    void ShowCheckLoadingMask(const std::string& key);
    void DismissCheckLoadingMask();

    // Scene changes.
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>& systems) override;
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>& systems) override;
    Utility::Scene::PrepareState PrepareProcess(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                                                const Utility::Scene::SceneBundle& bundle) override;
    /// Waits until all subsystems are ready.
    Engine::Routine LoadingProcess(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                                   Utility::Scene::SceneBundle bundle) override;
    float InitProcess(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                      const Utility::Scene::SceneBundle& bundle) override;

private:
    Core::OrderedMap<SubsystemType, std::shared_ptr<SubsystemBase>> _idTosubsystemDic;
    bool _isPaused = false;
};

}  // namespace Subsystems
