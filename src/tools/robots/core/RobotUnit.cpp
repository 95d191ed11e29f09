/*
 * Takes one simulated player from login to play and back. InitRobot builds a fresh bus, properties
 * and connection and joins only the login system; the privacy policy answer then leads to
 * TransferToPlaying, which swaps that system for the playing ones. Their ready event marks the
 * robot as connected and starts its behaviour. Drops arrive in OnDisconnected, which ends the
 * session and then runs a pending restart or schedules a new login. The _connecting and _connected
 * flags guard these steps, and EndSession clears both.
 */
#include "tools/robots/core/RobotUnit.h"

#include "account/login/LoginSystem.h"
#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/commands/PmSystem.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/tables/TableSystem.h"
#include "core/config/GameSetting.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/assets/AssetNames.h"
#include "engine/loop/Runtime.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/properties/PropertyManager.h"
#include "player/system/PlayerSystem.h"
#include "resources/database/DataBaseManager.h"
#include "services/time/TimeManager.h"
#include "social/mail/MailSystem.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/core/RobotConnectionWraper.h"
#include "tools/robots/panel/RobotSettings.h"
#include "world/sync/WorldMapSystem.h"

using NetSystem::DisconnectReason;

namespace {

constexpr float ReconnectSeconds = 2;

/// In the order of their steps.
constexpr auto RobotSubsystems = [] {
    using enum SubsystemType;
    return std::array{PmSystem,     PlayerSystem,      TableSystem,    GuildSystem,  RallySystem,       ScheduleSystem,
                      NewbieSystem, BuildingSystem,    StoreSystem,    ItemSystem,   CapitalBuffSystem, CaptainSystem,
                      ShipSystem,   AchievementSystem, MilitarySystem, TechSystem,   TalentSystem,      MailSystem,
                      ChatSystem,   PowerTowerSystem,  FleetSystem,    BattleSystem, CityWallSystem,    WorldMapSystem};
}();

struct RobotReconnects {
    int limit = 0;
};

}  // namespace

int& RobotUnit::s_ReconnectLimit() {
    return Engine::Service<RobotReconnects>().limit;
}

// The bus exists from the start because EndSession uses it without a null check, even for a robot
// that has never logged in.
RobotUnit::RobotUnit() : _usedEventSystem(EventSystem::Allocate()) {}

RobotUnit::~RobotUnit() {
    OnDestroyed();
}

const std::string& RobotUnit::nowStateName() const {
    // The behaviour's own state wins once it has one; until then the state of the login shows.
    return _ai && !_ai->nowState.empty() ? _ai->nowState : _nowState;
}

std::optional<EErrorCode> RobotUnit::lastErrorCode() const {
    return _usedWraper ? _usedWraper->lastError() : std::nullopt;
}

std::uint32_t RobotUnit::keepAliveSequence() const {
    return _usedWraper ? _usedWraper->KeepAliveSequence() : 0;
}

// Logging in.

void RobotUnit::ResetForLogin() {
    // A restart that is still waiting for a drop must not run on top of the login that follows
    // this reset.
    _nextAction = nullptr;
    EndSession();
    _usedEventSystem = EventSystem::Allocate();
    _disconnectReason.reset();
    _loginTime = Core::DateTime::UtcNow();
    _nowState = "Initializing";
}

void RobotUnit::TryLogin(const std::string& ip, const std::string& port) {
    if (_connected || _connecting) return;
    _ip = ip;
    _port = port;
    TryLogin();
}

void RobotUnit::TryLogin() {
    if (_connected || _connecting) return;
    _connecting = true;
    InitRobot();
}

// Expects the previous session to have ended: it replaces the bus, the properties and the
// connection without closing the old ones.
void RobotUnit::InitRobot() {
    _disconnectReason.reset();
    _loginTime = Core::DateTime::UtcNow();
    _nowState = "Logining";
    _reconnectTask.Stop();
    _usedPropertyManager = PropertyManager::Allocate();
    _usedPropertyManager->AddProperty(PropertyKey::NewbieSwitch, _newbieFlag);
    // What the last login has left in the queue is not for this one.
    _usedEventSystem = EventSystem::Allocate();
    _usedEventSystem->RegisterListenerWithObject(&RobotUnit::OnLoginRequest, this);
    _usedEventSystem->RegisterListenerWithObject<OnReceivePrivacyPolicyVersion>(&RobotUnit::OnPrivacyPolicy, this);

    _usedWraper = RobotConnectionWraper::Allocate(_ip, _port, account);
    _usedWraper->onDisconnect = [this](DisconnectReason reason) { OnDisconnected(reason); };
    _usedWraper->SetUsedEventSystem(_usedEventSystem);
    _login = std::make_shared<LoginSystem>();
    // The login system joins without a database, which is opened only once the player's id is
    // known.
    Join(_login);
    // Started before the attempt, so that a refusal from within TryLogin already finds the timeout
    // and can stop it.
    _loginTimeout.Start(LoginTimeOut());
    _usedWraper->TryLogin();
}

// Everything a subsystem works with is set before Attach hands it to the connection.
void RobotUnit::Join(const std::shared_ptr<Subsystems::SubsystemBase>& subsystem) {
    subsystem->SetUsedSystem(_usedWraper.Get());
    subsystem->SetUsedEventSystem(_usedEventSystem);
    subsystem->SetUsedPropertyManager(_usedPropertyManager);
    subsystem->SetUsedDataBaseSystem(_db);
    _usedWraper->Attach(subsystem);
}

void RobotUnit::OnLoginRequest(OnConnectionStateChangeEvent& event) {
    // Without a login system the event does not fit the present step, so the login begins anew.
    if (!_login) return ErrorReLogin();
    if (event.IsConnected) _login->RequestPrivacyPolicyVersion();
    _loginTime = Core::DateTime::UtcNow();
}

void RobotUnit::OnPrivacyPolicy() {
    if (!_login) return ErrorReLogin();
    try {
        const int version = TableManager::ParameterSettings::SingleSetting().PrivacyPolicyVersion;
        // If the player has accepted version 2 and the tables ask for 3, version 3 is sent. The
        // login goes on without waiting for an answer.
        if (_login->PrivacyPolicy().Value() < version) _login->RequestUpdatePrivacyPolicyVersion(version);
    } catch (const std::exception&) {
        Debug::LogError(Engine::ExceptionText());
        return ErrorReLogin();
    }
    TransferToPlaying();
}

void RobotUnit::TransferToPlaying() {
    // The login handlers go first, so that a later connection event cannot find _login empty and
    // trigger ErrorReLogin.
    _usedEventSystem->UnregisterAll(this);
    _usedWraper->Detach(LoginSystem::SystemId);
    _login.reset();
    _usedEventSystem->RegisterListenerWithObject(&RobotUnit::OnAllSysteManagerReadyEvent, this);

    _db = &Utility::Database::DataBaseManager::Allocate();
    // The player's id is part of the name, which keeps the databases of robots with different
    // players apart.
    _db->InitDataBaseManager(
        Core::Format("{0}_{1}", _usedWraper->ConnectionInfo().PlayerId, Core::EnumText(RemoteServerType::Public)));
    for (const SubsystemType type : RobotSubsystems) {
        // Tables, mail and map get their data before Join, so they are prepared by the time they
        // are attached.
        const auto subsystem = Subsystems::SubsystemClasses::Create(type);
        if (auto* const tables = dynamic_cast<TableSystem*>(subsystem.get())) tables->UseLoadedTables();
        if (auto* const mail = dynamic_cast<MailSystem*>(subsystem.get()))
            mail->MailModelInst().UpdateTime(Utility::Time::TimeManager::Instance()->ServerDateTime());
        if (auto* const map = dynamic_cast<WorldMapSystem*>(subsystem.get())) map->ReadMapData(mapData);
        Join(subsystem);
    }
    _usedWraper->TransferToInGame();
}

// Any exception in here, such as the one SubsystemOf throws for a missing subsystem, leads to a
// new login. _connected is set early, so Restart then knows that there is a connection to drop.
void RobotUnit::OnAllSysteManagerReadyEvent(Subsystems::OnAllSysteManagerReadyEvent& event) {
    try {
        _loginTimeout.Stop();
        _connected = true;
        _connecting = false;
        _usedEventSystem->UnregisterAll(this);
        OnPlayerAttrNotify();
        Engine::Runtime::Current().GetLog().Write(
            Engine::LogLevel::Info, Core::Format("Login Done {0} Passed Time : {1}", account, event.loginTotalTime));
        if (!_ai) {
            _ai = RobotBehavior::Allocate(*_usedWraper, account);
            _ai->settings = settings;
        }
        _ai->InitBehavior();
        ListenToMapNotices();
    } catch (const std::exception&) {
        Debug::LogError(Engine::ExceptionText() + account);
        ErrorReLogin();
    }
}

// The view of the world map.

void RobotUnit::ListenToMapNotices() {
    using Wraper = RobotConnectionWraper;
    // Clearing first makes this repeatable: no handler is registered twice, and the tile listener
    // of a focus march goes as well.
    _usedEventSystem->UnregisterAll(this);
    _usedEventSystem->RegisterListenerWithObject<Wraper::OnPlayerCapitalNotify>(&RobotUnit::OnPlayerAttrNotify, this);
    _usedEventSystem->RegisterListenerWithObject<Wraper::OnRequestWorldMapPositionFailNotify>(
        &RobotUnit::OnWorldMapPositionFail, this);
}

void RobotUnit::OnPlayerAttrNotify() {
    const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
    // Asks for map data only when home has left the view, so frequent notices cost no requests.
    if (!Get<WorldMapSystem>().WorldMapInfo().IsInViewPort(home.x, home.y)) OnWorldMapPositionFail();
}

void RobotUnit::OnWorldMapPositionFail() {
    const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
    // A position whose k is 0 is not requested.
    if (home.k != 0) Get<WorldMapSystem>().RequestWorldMapData(home);
}

// Beginning anew.

Engine::Routine RobotUnit::LoginTimeOut() {
    co_await Engine::Seconds(PatienceSeconds);
    // Restart leads to InitRobot, which starts _loginTimeout again and so replaces this very
    // routine. Nothing should follow the call.
    if (!_connected) Restart("ReLogin");
}

Engine::Routine RobotUnit::WaitTryReLogin() {
    co_await Engine::Seconds(ReconnectSeconds);
    TryReLogin();
}

void RobotUnit::TryReLogin() {
    _loginTimeout.Stop();
    Restart("TryReLogin");
}

void RobotUnit::ErrorReLogin() {
    Restart("ErrorReLogin");
}

// Runs the action exactly once, whichever way the connection ends. If Disconnect reports the drop
// at once, OnDisconnected has already taken the action and the exchange below finds null; if not,
// the action runs here.
void RobotUnit::Restart(const char* state) {
    _nextAction = [this] {
        ResetForLogin();
        TryLogin();
    };
    if (_connected || _connecting) TryDisconnect();
    // A login that was refused at once has left nothing that could drop.
    if (const auto restart = std::exchange(_nextAction, nullptr)) restart();
    // Set last, because InitRobot has just written its own state.
    _nowState = state;
}

void RobotUnit::TryDisconnect() {
    if (_usedWraper) _usedWraper->Disconnect(false);
}

// The reason is kept before the session goes, so the panel can still show it afterwards.
void RobotUnit::OnDisconnected(DisconnectReason reason) {
    _disconnectReason = reason;
    EndSession();
    // Taken out before the call, because the action runs ResetForLogin, which clears _nextAction
    // and would destroy the function while it runs.
    if (const auto action = std::exchange(_nextAction, nullptr)) action();

    using enum DisconnectReason;
    if (reason == User || reason == ServerShutdown || reason == Banned) {
        _reconnectTime = 0;
    } else if (_reconnectTime < s_ReconnectLimit()) {
        _nowState = "WaitForReconnect";
        ++_reconnectTime;
        // Otherwise the old timeout could fire during the pause and start a login of its own.
        _loginTimeout.Stop();
        _reconnectTask.Start(WaitTryReLogin());
    }
}

// Can be called repeatedly, since whatever is gone is null and skipped. It leaves _loginTimeout
// and _reconnectTask to its callers.
void RobotUnit::EndSession() {
    _connected = _connecting = _runningFocus = false;
    _focusTimeout.Stop();
    // The behaviour was built on the connection, so it stops and goes before the connection is
    // disposed of.
    if (_ai) _ai->StopAI();
    _ai = nullptr;
    _usedEventSystem->UnregisterAll(this);
    if (_usedWraper) _usedWraper->Dispose();
    _usedWraper = nullptr;
    _login.reset();
    // The database goes last, after the connection whose subsystems were given it.
    if (_db) {
        _db->DataBaseOnDestroy();
        _db->GetObject().Destroy();
    }
    _db = nullptr;
}

void RobotUnit::OnDestroyed() {
    // Both timers can begin a new login, so they stop before the session ends.
    _loginTimeout.Stop();
    _reconnectTask.Stop();
    _nextAction = nullptr;
    EndSession();
}

// Commands.

void RobotUnit::SendPMCommand(const std::string& command) {
    if (!_connected) return;
    // Only this prefix ignores case; the two words below must match exactly. Exceptions from the
    // game master's command reach the caller, while those below are logged.
    if (Engine::LowerCase(command).starts_with("pm")) return Get<PmSystem>().ProcessCommand(command);
    try {
        const std::vector<std::string> words = SplitAtBlanks(command);
        if (words.at(0) == "ReName") TryReName();
        if (words[0] != "focustarget") return;
        // "focustarget 120 45" gives x 120 and y 45. A missing word or one that is no number
        // throws and ends in the log, before the behaviour has been stopped.
        const int x = Core::ParseInteger<int>(words.at(1)).value(), y = Core::ParseInteger<int>(words.at(2)).value();
        // Keeps the behaviour from using up the free march. RunFocusTargetEnd starts it again,
        // also when an earlier focus march is still under way and this one is ignored.
        if (_ai) _ai->StopAI();
        TrySendTroopToTarget(x, y);
    } catch (const std::exception&) {
        Debug::LogError("SendPMCommand falil " + command);
    }
}

void RobotUnit::TryReName() {
    if (!_ai) throw std::logic_error("The robot is not playing");
    _ai->TryReName();
}
