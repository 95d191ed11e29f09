#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/memory/Counted.h"
#include "core/types/DateTime.h"
#include "engine/object/Tracked.h"
#include "events/properties/SubscribableField.h"
#include "net/DisconnectReason.h"
#include "tools/robots/core/RobotConnectionWraper.h"
#include "tools/robots/core/RobotModule.h"
#include "tools/robots/core/RobotTasks.h"

class LoginSystem;
class OnConnectionStateChangeEvent;
class RobotBehavior;
class RobotSettings;
class TileInfo;
enum class EErrorCode : std::int32_t;

namespace CommonUtility::EventSystem {
class EventSystem;
class PropertyManager;
}  // namespace CommonUtility::EventSystem

namespace GridMap {
class MapData;
}

namespace Subsystems {
class OnAllSysteManagerReadyEvent;
class SubsystemBase;
}  // namespace Subsystems

namespace Utility::Database {
class DataBaseManager;
}

/// One simulated player: a whole client with a manager, a bus, properties, a database and 24 subsystems of its own. It
/// logs in, waits until all are ready and then lets a RobotBehavior play. A drop ends all of that.
class RobotUnit : public Engine::Tracked {
public:
    /// How often a robot logs in again by itself after drops. A drop that somebody wanted starts the count anew.
    static int& s_ReconnectLimit();
    /// A login that takes longer begins anew, and a march that waits longer for its tile is given up.
    static constexpr float PatienceSeconds = 20;

    static std::unique_ptr<RobotUnit> Allocate() { return std::make_unique<RobotUnit>(); }
    RobotUnit();
    ~RobotUnit() override;

    std::string account;
    Engine::Ref<const RobotSettings> settings;
    std::shared_ptr<GridMap::MapData> mapData;

    /// From the start of a login until all subsystems are ready, and from then on.
    bool connecting() const { return _connecting; }
    bool connected() const { return _connected; }
    /// Of the last step of the login, in local time.
    Core::DateTime loginTime() const { return _loginTime; }
    std::optional<NetSystem::DisconnectReason> disconnectReason() const { return _disconnectReason; }
    /// What it did last, or how its login stands.
    const std::string& nowStateName() const;
    std::optional<EErrorCode> lastErrorCode() const;
    std::uint32_t keepAliveSequence() const;
    // Null between a drop and the next login, the second until it is ready.
    RobotConnectionWraper* Manager() const { return _usedWraper.Get(); }
    RobotBehavior* Behavior() const { return _ai.Get(); }

    void ResetForLogin();
    // Both do nothing while it is connected or connecting.
    void TryLogin(const std::string& ip, const std::string& port);
    void TryLogin();
    // These begin anew at once.
    void TryReLogin();
    void ErrorReLogin();
    void TryDisconnect();
    /// Ends it for good.
    void OnDestroyed();

    /// "pm ..." for the game master, "ReName", or "focustarget x y". Ignored unless it is connected.
    void SendPMCommand(const std::string& command);
    /// Throws std::logic_error unless it is playing.
    void TryReName();

private:
    template <class System>
    System& Get() const {
        return SubsystemOf<System>(*_usedWraper);
    }

    void InitRobot();
    void Join(const std::shared_ptr<Subsystems::SubsystemBase>& subsystem);
    void OnLoginRequest(OnConnectionStateChangeEvent& event);
    void OnPrivacyPolicy();
    void TransferToPlaying();
    void OnAllSysteManagerReadyEvent(Subsystems::OnAllSysteManagerReadyEvent& event);
    Engine::Routine LoginTimeOut();
    Engine::Routine WaitTryReLogin();
    void Restart(const char* state);
    void OnDisconnected(NetSystem::DisconnectReason reason);
    /// Ends all that belongs to a login, without a word to the robot's own handlers.
    void EndSession();

    // The view of the world map stays at home.
    void ListenToMapNotices();
    void OnPlayerAttrNotify();
    void OnWorldMapPositionFail();

    // The march to a tile that the operator has named, in RobotUnitFocus.cpp.
    void TrySendTroopToTarget(int x, int y);
    Engine::Routine FocusTimeOut();
    void OnReceieveWorldMapData();
    void CheckFocusTargetState();
    // These answer whether the tile was of their kind and has been dealt with.
    bool CheckIsCapital(const TileInfo& tile);
    bool CheckIsResource(const TileInfo& tile);
    bool CheckIsBuilding(const TileInfo& tile);
    void ReinforceTarget(const TileInfo& tile);
    void AttackTarget(const TileInfo& tile);
    void RunFocusTargetEnd();

    bool _connected = false, _connecting = false;
    Core::DateTime _loginTime;
    std::optional<NetSystem::DisconnectReason> _disconnectReason;
    int _reconnectTime = 0;
    std::string _ip, _port, _nowState;
    CommonUtility::EventSystem::SubscribableField<bool> _newbieFlag{true};
    std::shared_ptr<CommonUtility::EventSystem::EventSystem> _usedEventSystem;
    std::shared_ptr<CommonUtility::EventSystem::PropertyManager> _usedPropertyManager;
    Engine::Ref<Utility::Database::DataBaseManager> _db;
    Utility::MemoryManagement::Counted<RobotConnectionWraper> _usedWraper;
    std::shared_ptr<LoginSystem> _login;
    Utility::MemoryManagement::Counted<RobotBehavior> _ai;
    std::function<void()> _nextAction;  ///< for the next drop
    RobotTask _loginTimeout, _reconnectTask, _focusTimeout;
    bool _runningFocus = false;
    struct {
        int x = 0, y = 0;
    } _focusTarget;
};
