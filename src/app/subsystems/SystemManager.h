#pragma once

#include <chrono>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "app/subsystems/ISystemManager.h"
#include "app/subsystems/SubsystemSet.h"
#include "app/subsystems/SystemManagerWrap.h"
#include "core/singleton/Singleton.h"
#include "core/state/FiniteState.h"
#include "core/types/OrderedMap.h"
#include "core/types/Stopwatch.h"
#include "net/IConnectionListener.h"
#include "ui/loading/LoadingMaskManager.h"

namespace NetSystem {
class ConnectionController;
}

namespace Subsystems {

class VersionCheck;

/// Owns the subsystems of the running game and its connections.
///
/// A scene change starts the subsystems that the new scene needs. They initialise in the order of their dependencies,
/// each one step a frame, until all are ready. A new connection to the game server lets all of them initialise again.
///
/// Every message of the game server goes to the subsystem that asked for its id.
class SystemManager : public Singleton<SystemManager>,
                      public ISystemManager,
                      public NetSystem::IConnectionListener,
                      public Utility::Scene::IChangeSceneProcessor,
                      public Utility::Scene::IChangeSceneSystemHandler {
public:
    using SystemManagerWrap = Subsystems::SystemManagerWrap;
    NESTED_NAMED_ENUM(InitSystemState, Initializing = 0, Finish = 1);

    /// The longest stay in the background, in milliseconds, after which the connection still counts as alive.
    static constexpr std::int64_t NETWORK_IDLE_LIMITTIME = 60000;

    SystemManager();
    ~SystemManager() override;

    /// Once, before the first scene.
    void Initialize();

    // Subsystems.
    /// One of a type that is there already is dropped.
    void Attach(std::shared_ptr<SubsystemBase> subsystem) { _subsystems.Attach(std::move(subsystem)); }
    void Detach(SubsystemType subsystemId) { _subsystems.Detach(subsystemId); }
    void DetachAll() { _subsystems.DetachAll(); }
    SubsystemBase* GetSubsystem(SubsystemType subsystemId) const override { return _subsystems.Get(subsystemId); }
    /// Also false once the player gave up waiting, until the next scene.
    bool IsAllSystemReady() const override;
    int ReadySystemCount() const { return _subsystems.ReadyCount(); }
    int TotalSystemCount() const { return _subsystems.Count(); }
    /// How long a subsystem may keep the others waiting before the player is asked.
    static std::int64_t WaitingSystemMilliseconds(SubsystemType type);

    // Connection.
    const ProtocolVersion& ClientProtocolVersion() const override;
    const NetSystem::LoginParameter& LoginParameter() const override;
    const NetSystem::ConnectionInfo& ConnectionInfo() const override;
    bool IsGameConnected() const override;
    /// Whether the connection outlasted the last stay in the background.
    bool IsGameConnectionAlive();
    void Login(const NetSystem::LoginParameter& parameter) override;
    void Relogin();
    void Disconnect(bool clearToken) override;

    // Messages.
    void Send(const Utility::MemoryManagement::Counted<NetSystem::Message>& message) override;
    void ShowWaitingResponseMessageBox(EMsgType responseMessageType) override;
    /// The player has ordered what a message with this id will answer. Nobody repeats an order that is lost.
    void NoteOrder(EMsgType responseMessageType);
    void AddMessageToSubsystem(EMsgType messageId, SubsystemType subsystemId) override;
    int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const override;

    /// The application is in the background.
    bool IsPaused() const { return _isPaused; }
    /// Scenes begin as soon as the tables are there, since without a login most subsystems are never ready. A tool that
    /// is about to start a battle sets it; it lasts until the player goes anywhere but to battles and the initial
    /// scene.
    bool IgnoreSubsystemReady() const { return _ignoreSubsystemReady; }
    void SetIgnoreSubsystemReady(bool ignore) { _ignoreSubsystemReady = ignore; }

    /// The mask that covers the game until it is in step with the server.
    void ShowServerSyncLoadingMask(const std::string& key);
    void DismissServerSyncLoadingMask();

    /// Looks for newer content at once, as when the player comes back to the game.
    void CheckNewAssetbundle();

    // For the connection.
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;

    // For scene changes.
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>& systems) override;
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>& systems) override;
    Utility::Scene::PrepareState PrepareProcess(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                                                const Utility::Scene::SceneBundle& bundle) override;
    /// Waits until all subsystems are ready, or those that count.
    Engine::Routine LoadingProcess(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                                   Utility::Scene::SceneBundle bundle) override;
    float InitProcess(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                      const Utility::Scene::SceneBundle& bundle) override;

    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    void InitializeSubsystems();
    bool CanSceneBegin() const;
    void AskToGiveUp();
    void GiveUp();
    void OnSceneChangeStart(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                            const Utility::Scene::SceneBundle& bundle);
    void ForgetAccountOnLeave(Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                              const Utility::Scene::SceneBundle& bundle);
    void Resume();

    /// Ends the initialisation and begins again with the initial scene.
    void LeaveTheGame();
    void GoToInitialScene();

    /// Tells the player why the connection ended and offers a way on.
    void ExplainDisconnection(NetSystem::DisconnectReason reason);
    void ShowLockout();
    static constexpr const char* TooLongBox = "SystemInitTooLong";
    static void CancelConnectionBoxes();
    /// The player has to sign in anew.
    void EndSession();
    void DismissWaitingMasks();
    /// Once the player is back.
    void TellOfLostOrder();
    /// So long the player is not asked to give up what the server refuses or does not answer, since it is asked for
    /// again.
    static constexpr std::chrono::seconds LongestHope{75};
    /// A request whose answer never comes must not block the screen for ever. But nobody is invited to repeat an order
    /// that may still be on its way.
    void DropOverdueMasks();
    bool IsOverdue(std::chrono::nanoseconds age);
    double SecondsSinceLogin() const;

    std::unique_ptr<NetSystem::ConnectionController> _connectionController;
    Utility::Scene::ChangeSceneListener _changeSceneListener;
    Engine::Ref<VersionCheck> _versionCheck;

    SubsystemSet _subsystems;
    Utility::FiniteState<InitSystemState> _initSystemState{InitSystemState::Finish};
    Core::Stopwatch _waiting;  ///< since all were ready, whatever became of the connection, or the player tried again
    bool _isPause = false;     ///< the player gave up waiting
    Utility::Scene::SceneType _cachedToScene{};

    struct WaitingMask {
        Utility::LoadingMaskManager::Request request;  ///< none below the mask for the server
        Core::Stopwatch age;
        bool isOrder = false;
    };
    /// Oldest first.
    Core::OrderedMap<EMsgType, std::deque<WaitingMask>> _responseTypeToMaskRequest;
    Utility::LoadingMaskManager::Request _loadingMaskRequest;
    Core::OrderedSet<EMsgType> _overdueOrders;  ///< without a mask, until their answers come after all
    std::optional<std::uint64_t> _lostOrderOf;  ///< the player who has to be told
    Core::Stopwatch _loginTime;

    bool _isPaused = false;
    bool _ignoreSubsystemReady = false;
    Core::Stopwatch _backgroundTimer;
    std::chrono::nanoseconds _timeInBackground{};
};

}  // namespace Subsystems
