/*
 * Drives the subsystems of the client through frames, scene changes and stays in the background. A
 * scene change attaches and detaches them, then LoadingProcess starts the initialisation and holds
 * the scene back until OnFrame has brought them to readiness. If that takes too long, the player
 * is asked to give up, which leads back to the initial scene. After a sleep or a pause the
 * connection is kept if it is alive, else the player is logged in again.
 */
#include "app/subsystems/SystemManager.h"

#include <algorithm>
#include <limits>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/subsystems/VersionCheck.h"
#include "core/log/Debug.h"
#include "core/types/DateTime.h"
#include "engine/loop/Runtime.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/SubsystemEvents.h"
#include "net/ConnectionController.h"
#include "ui/messages/MessageBoxManager.h"

namespace Subsystems {

using Utility::Scene::PrepareState;
using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

namespace {

// Cuts off fractions: 9.9996 seconds give 9999, which is still below a limit of 10000.
std::int64_t MillisecondsOf(std::chrono::nanoseconds time) {
    return std::chrono::duration_cast<std::chrono::milliseconds>(time).count();
}

bool IsBeforeTheGame(SceneType scene) {
    return scene == SceneType::InitialScene || scene == SceneType::LoginScene;
}

/// Whether it talks to the server, or waits for one that does.
bool NeedsConnection(const SystemManager& manager, const SubsystemBase& subsystem) {
    // Also takes the null that GetSubsystem gives for a dependency that is not attached; the cast
    // then answers null. Only direct dependencies are looked at.
    const auto isNetworked = [](const SubsystemBase* one) { return dynamic_cast<const NetworkSubsystemBase*>(one); };
    const auto& needed = subsystem.DependencySystems();
    return isNetworked(&subsystem) || std::any_of(needed.begin(), needed.end(), [&](SubsystemType id) {
               return isNetworked(manager.GetSubsystem(id));
           });
}

/// What the application was built with.
bool IgnoresSubsystemReady() {
    const auto* const setting = Utility::StaticGameSetting::Instance();
    return setting && setting->SystemManagerSetting().IgnoreSubsytemReady();
}

/// Not every device says that it is going to sleep. Afterwards its date has moved further than the time that was
/// played, as it also does when the player sets it.
class SleepWatch {
public:
    /// Since the last call; 0 for a moment.
    std::chrono::nanoseconds Take() {
        // The date at which play would have begun had the device never slept. After 60 seconds of
        // play at 12:01:00 it is 12:00:00. If the device then sleeps 5 minutes and plays 10
        // seconds more, it is 12:06:10 less 70 seconds, so 12:05:00, and the leap is 300 seconds.
        const Core::DateTime begin = Core::DateTime::UtcNow() - Core::TimeSpan(_playing.Elapsed());
        const std::chrono::nanoseconds leap = std::chrono::abs((begin - _begin).Duration());
        // The old begin stays, so small drifts add up until they reach a second.
        if (leap < std::chrono::seconds(1)) return {};
        _begin = begin;
        return leap;
    }

private:
    const Core::Stopwatch _playing;
    Core::DateTime _begin = Core::DateTime::UtcNow();  ///< of the play, by the present date
};

void ReloginAfterSilence(SystemManager& manager) {
    Debug::Log("Relogin user because lost alive connection", LogTag::Network);
    manager.Disconnect(false);
    manager.Relogin();
}

}  // namespace

ENGINE_COMPONENT(SystemManager);

SystemManager::SystemManager() = default;
SystemManager::~SystemManager() = default;

void SystemManager::OnAwake() {
    _connectionController = std::make_unique<NetSystem::ConnectionController>();
    _versionCheck = GetObject().Add<VersionCheck>();
}

void SystemManager::Initialize() {
    // Only ever switches the flag on here, so one that was set before survives.
    _ignoreSubsystemReady |= IgnoresSubsystemReady();
    _connectionController->SetConnectionListener(this);
    SceneManager& scenes = *SceneManager::Instance();
    scenes.SetSystemHandler(*this);
    scenes.AddChangeSceneProcessor(*this);
    _changeSceneListener.OnStart = {this, &SystemManager::OnSceneChangeStart};
    scenes.AddSceneChangeListener(_changeSceneListener);
}

void SystemManager::OnSingletonDestroy() {
    // The scene manager may be gone already when the application ends.
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveChangeSceneProcessor(*this);
    Disconnect(true);
    // Detaching during the visit is allowed, since the list keeps its places.
    _subsystems.ForEach([this](SubsystemBase& subsystem) { Detach(subsystem.SubsystemId()); });
    EventSystem::Instance().UnregisterAll(this);
}

// Initialisation.

bool SystemManager::IsAllSystemReady() const {
    // No subsystems at all count as ready, 0 of 0. That is why LeaveTheGame sets _isPause: it
    // holds readiness back until LoadingProcess clears it for a later scene.
    return !_isPause && _subsystems.AreAllReady();
}

std::int64_t SystemManager::WaitingSystemMilliseconds(SubsystemType type) {
    // No wait can reach this limit, so the tables themselves are never reported as too slow.
    return type == SubsystemType::TableSystem ? std::numeric_limits<std::int64_t>::max()
                                              : MillisecondsOf(SubsystemSet::Patience);
}

void SystemManager::OnFrame() {
    // Done first, while no visit of the subsystems is under way.
    _subsystems.ReleaseDetached();
    // Taken even without a connection, so that an old leap is not mistaken for a fresh sleep after
    // the next login.
    const std::chrono::nanoseconds slept = Engine::Service<SleepWatch>().Take();
    if (slept > std::chrono::nanoseconds() && IsGameConnected()) {
        _timeInBackground = slept;
        // The server's time has moved along with the device's.
        IsGameConnectionAlive() ? _connectionController->RequestServerTimeSync() : ReloginAfterSilence(*this);
    }
    _connectionController->Update();
    DropOverdueMasks();
    InitializeSubsystems();
    _subsystems.Update();
}

void SystemManager::InitializeSubsystems() {
    // The stopwatch restarts in each frame outside the initialisation, so it measures only the
    // time spent in it.
    if (_initSystemState.Tick() != InitSystemState::Initializing) return _waiting.Restart();
    if (_initSystemState.Entering()) _subsystems.StartInitialisation();
    bool isTooLong = false;
    _subsystems.Initialise([&](const SubsystemBase& subsystem, std::chrono::nanoseconds sinceProgress) {
        const SubsystemType id = subsystem.SubsystemId();
        // Without a connection the player reads that already.
        const bool isHopeful = !IsGameConnected() || _waiting.Elapsed() < LongestHope;
        // Subsystems that depend on the server are excused while there is no connection or
        // LongestHope has not passed. Those that work without it can be reported after Patience
        // alone.
        if (isHopeful && NeedsConnection(*this, subsystem)) return;
        if (_ignoreSubsystemReady || MillisecondsOf(sinceProgress) < WaitingSystemMilliseconds(id)) return;
        Debug::LogErrorFormat("Subsystem( {0} ) initialize too long!!!!!", Core::EnumText(id), LogTag::System);
        isTooLong = true;
    });
    // Asked once after the pass, however many subsystems are late.
    if (isTooLong) AskToGiveUp();
    if (!IsAllSystemReady()) return;

    DismissServerSyncLoadingMask();
    // The question may still be open from an earlier frame, and its answer would throw the player
    // out of a game that is now ready.
    MessageBoxManager::Instance()->CancelByName(TooLongBox);
    _initSystemState.Transit(InitSystemState::Finish);
    EventSystem::Instance().SendEvent(OnAllSysteManagerReadyEvent::Allocate(0));
    Debug::LogFormat("{0} sysc time: {1}", Core::EnumText(_cachedToScene), SecondsSinceLogin(), LogTag::Network);
    if (!IsBeforeTheGame(_cachedToScene)) TellOfLostOrder();
}

void SystemManager::AskToGiveUp() {
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    // InitializeSubsystems withdraws the box by this name.
    request.Name = TooLongBox;
    request.TitleText = "{Message_100011}";
    request.ContentText = "{MainUI_AccountFailed} (-2)";
    request.PositiveText = "{Message_100001}";
    request.IsSystem = request.IsCritical = true;
    request.SetOnPositiveClick({this, &SystemManager::GiveUp});
    // A question that the mask covers would keep it waiting.
    MessageBoxManager::Instance()->Show(request, MessageBoxManager::Front);
}

void SystemManager::GiveUp() {
    LeaveTheGame();
    EventSystem::Instance().SendEvent(OnSystemInitTooLong::Allocate());
}

void SystemManager::LeaveTheGame() {
    _isPause = true;
    // Ends the stepping, so that OnFrame neither complains nor announces readiness on the way out.
    _initSystemState.Transit(InitSystemState::Finish);
    GoToInitialScene();
}

void SystemManager::GoToInitialScene() {
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*SceneManager::Instance());
}

// Scene changes.

void SystemManager::OnSceneChangeStartSystem(const std::vector<SubsystemType>& systems) {
    for (const SubsystemType type : systems)
        if (auto subsystem = SubsystemClasses::Create(type)) Attach(std::move(subsystem));
}

void SystemManager::OnSceneChangeShutdownSystem(const std::vector<SubsystemType>& systems) {
    for (const SubsystemType type : systems) Detach(type);
}

PrepareState SystemManager::PrepareProcess(SceneType, SceneType, const SceneBundle&) {
    // Nothing to prepare: the waiting is done in LoadingProcess.
    return PrepareState::Success;
}

Engine::Routine SystemManager::LoadingProcess(SceneType, SceneType to, SceneBundle) {
    _cachedToScene = to;
    // The initial scene needs no subsystems, so _isPause stays as it is and nothing is awaited.
    if (to == SceneType::InitialScene) co_return;
    if (!IsAllSystemReady()) {
        // Must be cleared before the wait, since IsAllSystemReady answers false as long as it is
        // set.
        _isPause = false;
        // Also when it seems to be under way: it may have ended in this very frame.
        _initSystemState.Transit(InitSystemState::Initializing);
    }
    co_await Engine::Until([this] { return CanSceneBegin(); });
}

bool SystemManager::CanSceneBegin() const {
    if (IsAllSystemReady()) return true;
    constexpr auto tables = SubsystemType::TableSystem;
    // When readiness is ignored, the tables are still waited for, unless they are not attached.
    return _ignoreSubsystemReady && (!GetSubsystem(tables) || _subsystems.IsReady(tables));
}

float SystemManager::InitProcess(SceneType, SceneType, const SceneBundle&) {
    return 1;
}

void SystemManager::OnSceneChangeStart(SceneType from, SceneType to, const SceneBundle& bundle) {
    if (IsBeforeTheGame(to)) DismissServerSyncLoadingMask();  // the connection that it waited for is given up
    // Changes to the battle and the initial scene keep the present value; others return to the
    // setting.
    if (to != SceneType::BattleScene && to != SceneType::InitialScene) _ignoreSubsystemReady = IgnoresSubsystemReady();
    ForgetAccountOnLeave(from, to, bundle);
}

/// A change that comes back to the game keeps the account.
void SystemManager::ForgetAccountOnLeave(SceneType from, SceneType to, const SceneBundle& bundle) {
    // From BattleScene to LoginScene the account is forgotten, unless the bundle names a
    // BackSceneType. From LoginScene to InitialScene it is kept, as the game was not entered.
    if (IsBeforeTheGame(from) || !IsBeforeTheGame(to) || (bundle && bundle->contains("BackSceneType"))) return;
    _connectionController->ClearLoginAccount();
}

// The background.

void SystemManager::OnPause(bool paused) {
    Debug::LogFormat("Detecting Application Pause: {0}, Focus {1}", paused, !paused, LogTag::System);
    // Not to be confused with _isPause, which holds back readiness and is left alone here.
    _isPaused = paused;
    // The connection is dealt with before the subsystems hear that the application is back. On the
    // way into the background they hear first, and the mask follows.
    if (!paused) Resume();
    _subsystems.ForEach([paused](SubsystemBase& subsystem) { subsystem.ApplicationPauseStateChanged(paused); });
    if (!paused) return;

    _backgroundTimer.Restart();
    ShowServerSyncLoadingMask("SystemManager_Pause");
    _versionCheck->CancelBoxes();
    if (LoginParameter().IsValid()) CancelConnectionBoxes();  // else there is no other way on
    // An update under way keeps its mask.
    if (!_versionCheck->IsUpdating()) _versionCheck->DismissCheckLoadingMask();
}

void SystemManager::Resume() {
    _timeInBackground = _backgroundTimer.Elapsed();
    // Nobody is logged in again from here, and the version check below is skipped too.
    if (SceneManager::Instance()->CurrentSceneType() == SceneType::InitialScene) {
        DismissServerSyncLoadingMask();
        return;
    }
    if (!IsGameConnectionAlive()) {
        ReloginAfterSilence(*this);
    } else if (IsAllSystemReady()) {
        Debug::Log("Reuse connection of user, assume it is alive.", LogTag::Network);
        DismissServerSyncLoadingMask();
    } else {
        // The mask stays up; InitializeSubsystems takes it away once all are ready.
        Debug::Log("Waiting System State Initialized");
    }
    if (!_versionCheck->IsUpdating()) _versionCheck->CheckAppVersion();
}

void SystemManager::CheckNewAssetbundle() {
    if (!_versionCheck->IsUpdating()) _versionCheck->CheckNewAssetbundle();
}

void SystemManager::OnQuit() {
    _subsystems.ForEach([](SubsystemBase& subsystem) { subsystem.ApplicationPrepareQuit(); });
}

void SystemManager::ShowServerSyncLoadingMask(const std::string& key) {
    // The new mask is shown before the old one is dismissed, so the screen is not uncovered in
    // between.
    auto before = std::exchange(_loadingMaskRequest, Utility::LoadingMaskManager::Instance()->Show(key));
    before.Dismiss();
}

}  // namespace Subsystems
