/*
 * Keeps the troops reported by the server, grouped by type, and derives from them one alert state
 * and from the building's level how much of each value may be shown. Once the buildings are ready,
 * DoInitProcess asks for troops and setting; the setting's reply makes the system ready. Troop
 * lists arrive as replies or notices, pass through UpdateTroopInfo and end in Alert, which tells
 * listeners and may open the window. Changes to buildings refresh the detection modes, and a
 * finished scene change repeats the alert.
 */
#include "world/alerts/AlertSystem.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SubsystemClasses.h"
#include "base/model/BuildingInfo.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "ui/windows/UIManager.h"

REGISTER_SUBSYSTEM(AlertSystem);

namespace {

/// The group of the table Approximate for plain numbers.
constexpr int NumberRanges = 100;
// Compared with the Type of a building's setting; the level is looked up by
// ConstantDefine::InformationCenterId instead, so the two are not interchangeable.
constexpr int InformationCenterType = 4;

/// None when all of them are members on their way to tiles that the player does not hold.
AlertState StateOfGatherers(const AlertSystem::Packets& packets, const GuildSystem* guilds) {
    AlertState state = AlertState::None;
    for (const auto& packet : packets) {
        // Conflict outranks Attack, so it returns at once even when an earlier packet has already
        // set Attack. A packet without a target can't cause it.
        if (packet->target && (packet->target->type == EBattleTargetType::eResourceTileAlert ||
                               packet->target->type == EBattleTargetType::eSuperResourceTileAlert))
            return AlertState::Conflict;
        // The order of the tests matters: GuildInfo is read only once the player is known to be in
        // a guild. Without a guild, every sender counts as a stranger. The loop goes on after
        // Attack, since a later packet may still mean Conflict.
        if (!guilds || !guilds->IsJoinGuild() || packet->senderGuildId != guilds->GuildInfo()->GuildId)
            state = AlertState::Attack;
    }
    return state;
}

bool IsInPortOrOnMap() {
    using enum Utility::Scene::SceneType;
    const auto scene = SceneManager::Instance()->CurrentSceneType();
    return scene == MainScene || scene == WorldScene;
}

}  // namespace

AlertSystem::AlertSystem() : NetworkSubsystemBase(SystemId) {
    // BuildingSystem is needed too but isn't in this list; its presence and readiness are tested
    // wherever it is used.
    for (const SubsystemType type : {SubsystemType::PlayerSystem, SubsystemType::RallySystem,
                                     SubsystemType::GuildSystem, SubsystemType::ShipSystem})
        AddDependencySubsystemId(type);
}

void AlertSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&AlertSystem::OnTroopNotify);
    Handle(&AlertSystem::OnGetTroopInfo);
    Handle(&AlertSystem::OnGetSetting);
    Handle(&AlertSystem::OnSetSetting);
    // The bus holds this object as the listener's owner, which is why OnDetached has to unregister
    // it.
    usedEventSystem().RegisterListenerWithObject(&AlertSystem::OnSpaceInfoChanged, this);
}

void AlertSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
}

void AlertSystem::OnConnected() {
    HOTFIX(OnConnected);
    // A second call without a disconnection between keeps the listener that is already registered,
    // so a scene change isn't reported twice.
    if (_sceneChangeListener) return;
    _sceneChangeListener = std::make_unique<Utility::Scene::ChangeSceneListener>();
    _sceneChangeListener->OnFinish = {this, [this](auto&&...) { OnSceneChanged(); }};
    SceneManager::Instance()->AddSceneChangeListener(*_sceneChangeListener);
}

void AlertSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    // Lets the next connection send both requests again. Troops, modes and setting are not cleared
    // here; they stay until new replies replace them.
    _hasSendedInitRequest = false;
    // The scene manager was given the listener by reference, so it is removed there before the
    // object is destroyed below. The manager itself may be gone already.
    if (SceneManager* const scenes = SceneManager::Instance(); scenes && _sceneChangeListener)
        scenes->RemoveSceneChangeListener(*_sceneChangeListener);
    _sceneChangeListener.reset();
}

bool AlertSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    for (const SubsystemType type : {SubsystemType::ShipSystem, SubsystemType::RallySystem, SubsystemType::GuildSystem})
        if (!GetOtherSystem(type)) return false;
    const auto* const buildings = GetOtherSystem<BuildingSystem>();
    // The exchange comes last in the condition, so the flag is set only when the buildings are
    // ready. Set earlier, it would use up the one attempt of this connection without sending
    // anything.
    if (buildings && buildings->IsReady() && !std::exchange(_hasSendedInitRequest, true)) {
        // Has to wait for the buildings, because UpdateTroopInfo ignores a list that comes before
        // them.
        RequestAlertStatus();
        RequestGetSetting();
    }
    return false;  // the setting's arrival makes it ready
}

void AlertSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

bool AlertSystem::GetPacketsByType(ETroopType troopType, Packets& packets) const {
    HOTFIX(GetPacketsByType, troopType, packets);
    const auto found = _dicTroopInfo.find(int(troopType));
    if (found == _dicTroopInfo.end()) return false;
    // The caller's vector isn't cleared, so several types can be gathered in one by repeated
    // calls. The packets are shared, not copied.
    packets.insert(packets.end(), found->second.begin(), found->second.end());
    return true;
}

bool AlertSystem::HasAlertState(AlertState& state) {
    HOTFIX(HasAlertState, state);
    if (_dicTroopInfo.empty()) return false;
    state = AlertState::None;
    // Direct attacks and rallies end the search, as do gatherers that are not all harmless. Scouts
    // and attacks on guild buildings only note their state, and the later type wins: scouts
    // followed by a guild attack give GuildAttack, the reverse gives Scout, and a rally after
    // either gives Attack.
    for (const auto& [type, packets] : _dicTroopInfo) {
        switch (ETroopType(type)) {
            case ETroopType::eATTACK_PLAYER:
            case ETroopType::eRALLY:
            case ETroopType::eRALLY_ATTACK_PLAYER:
                state = AlertState::Attack;
                return true;
            case ETroopType::eGATHER_RESOURCE:
                if (const AlertState found = StateOfGatherers(packets, GetOtherSystem<GuildSystem>());
                    found != AlertState::None) {
                    state = found;
                    return true;
                }
                break;
            case ETroopType::eSCOUT:
                state = AlertState::Scout;
                break;
            case ETroopType::eATTACK_GUILD_BUILDING:
                state = AlertState::GuildAttack;
                break;
            // Types without a case leave the state as it is, so if they are the only ones, the
            // result is true with None.
            default:
                break;
        }
    }
    return true;
}

eAlertValueMode AlertSystem::GetAlertMode(eAlertType alertType) const {
    HOTFIX(GetAlertMode, alertType);
    const auto found = _dicAlertMode.find(alertType);
    // LoadDetectInfo enters only what the level has reached; a missing entry therefore means
    // locked.
    return found == _dicAlertMode.end() ? eAlertValueMode::Lock : found->second;
}

std::string AlertSystem::GetAlertValue(eAlertType alertType, int value) const {
    HOTFIX(GetAlertValue, alertType, value);
    const eAlertValueMode mode = GetAlertMode(alertType);
    if (mode == eAlertValueMode::Lock) return UNKNOWN;
    return mode == eAlertValueMode::Complete ? ORVUtility::ConvertIntToStringWithCommas(value)
                                             : TableManager::ApproximateSettings::ToApproximate(NumberRanges, value);
}

std::string AlertSystem::GetAlertValue(eAlertType alertType, const std::string& content) const {
    HOTFIX(GetAlertValue, alertType, content);
    // Text can't be rounded, so Ballpark shows it in full, just as Complete does.
    return GetAlertMode(alertType) == eAlertValueMode::Lock ? UNKNOWN : content;
}

void AlertSystem::RequestSetSetting(bool attackSign, bool scoutSign, bool assistSign, int attackRange, int scoutRange,
                                    int assistRange) {
    HOTFIX(RequestSetSetting, attackSign, scoutSign, assistSign, attackRange, scoutRange, assistRange);
    const auto request = std::make_shared<Wire::MSG_CL2GS_INFORMATION_CENTER_SET_SETTING_REQUEST>();
    request->attackNotify = int(attackSign);
    request->scoutNotify = int(scoutSign);
    request->defenceNotify = int(assistSign);
    request->attackLevelFilter = attackRange;
    request->scoutLevelFilter = scoutRange;
    request->defenceLevelFilter = assistRange;
    // The kept setting isn't touched here; it follows through OnSetSetting and the request made
    // there.
    SendAndShowLoadingMask(request);
}

void AlertSystem::RequestGetSetting() {
    HOTFIX(RequestGetSetting);
    Load<Wire::MSG_CL2GS_INFORMATION_CENTER_GET_SETTING_REQUEST>();
}

void AlertSystem::RequestAlertStatus() {
    HOTFIX(RequestAlertStatus);
    Load<Wire::MSG_CL2GS_INFORMATION_CENTER_GET_TROOP_REQUEST>();
}

int AlertSystem::InformationCenterLevel() {
    HOTFIX(InformationCenterLevel);
    const auto* const buildings = GetOtherSystem<BuildingSystem>();
    return buildings ? buildings->GetMaxBuildingLevel(ConstantDefine::InformationCenterId) : -1;
}

void AlertSystem::LoadDetectInfo() {
    HOTFIX(LoadDetectInfo);
    // Cleared before the level is tested, so that without the building everything falls back to
    // Lock.
    _dicAlertMode.clear();
    const int level = InformationCenterLevel();
    if (level == -1) return;
    // A row with AtkLevel 3 and AtkType 7 stays locked up to level 2, is a ballpark figure from 3
    // to 6 and complete from 7.
    for (const TableManager::DetectSetting& detail : TableManager::DetectSettings::GetAll())
        if (detail.AtkLevel <= level)
            _dicAlertMode[eAlertType(detail.DetectID)] =
                detail.AtkType <= level ? eAlertValueMode::Complete : eAlertValueMode::Ballpark;
}

void AlertSystem::UpdateTroopInfo(const Packets& packets) {
    HOTFIX(UpdateTroopInfo, packets);
    const auto* const buildings = GetOtherSystem<BuildingSystem>();
    // Returns before the clearing, so a list that comes too early leaves the earlier troops in
    // place.
    if (!buildings || !buildings->IsReady()) return;
    _dicTroopInfo.clear();
    if (InformationCenterLevel() == -1) return;
    // The first packet of a type creates its group; within a group the server's order is kept.
    for (const auto& packet : packets) _dicTroopInfo[packet->troopType].push_back(packet);
}

void AlertSystem::OnTroopNotify(const Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY& notify) {
    HOTFIX(OnTroopNotify, notify);
    UpdateTroopInfo(notify.packet);
    Alert();
}

void AlertSystem::Alert() {
    HOTFIX(Alert);
    // Sent for an empty list too, so that listeners learn when the last troop is gone. Only the
    // window needs troops and a fitting scene.
    usedEventSystem().SendEvent(OnAlertNotifyEvent::Generate());
    if (!_dicTroopInfo.empty() && IsInPortOrOnMap()) UIManager::Instance()->Show(UIName::AlertDisplayUI, false);
}

void AlertSystem::OnGetTroopInfo(const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_TROOP_RESPONSE& response) {
    HOTFIX(OnGetTroopInfo, response);
    // A failed reply changes nothing and raises no alert.
    if (response.nResult != EErrorCode::eEC_Success) return;
    UpdateTroopInfo(response.packet);
    Alert();
}

void AlertSystem::OnGetSetting(const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE& response) {
    HOTFIX(OnGetSetting, response);
    if (response.nResult == EErrorCode::eEC_Success)
        _setting = std::make_shared<Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE>(response);
    // Runs after a failure too, with the former setting kept, or null if there was none. Otherwise
    // a refused request would keep this system from becoming ready.
    LoadDetectInfo();
    SetReady(true);
}

void AlertSystem::OnSetSetting(const Wire::MSG_GS2CL_INFORMATION_CENTER_SET_SETTING_RESPONSE& response) {
    HOTFIX(OnSetSetting, response);
    RequestGetSetting();  // also when it was refused, so that nobody goes on showing what he asked for
}

void AlertSystem::OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event) {
    HOTFIX(OnSpaceInfoChanged, event);
    // What was torn down has left its space by now, so there is no telling what it was.
    if (event.Action == BuildingAction::Destroyed) return LoadDetectInfo();
    // An event without a space gives no building and ends at the next line.
    const auto* const building = event.SpaceInfo ? event.SpaceInfo->BuildingInfo->BuildingSetting : nullptr;
    if (!building || building->Type != InformationCenterType) return;
    if (event.Action == BuildingAction::Upgraded) LoadDetectInfo();
    // Needs no LoadDetectInfo of its own, since the reply to this request calls it.
    if (event.Action == BuildingAction::Constructed) RequestGetSetting();
}

void AlertSystem::OnSceneChanged() {
    HOTFIX(OnSceneChanged);
    // Troops may have been reported in a scene where the window isn't shown; this opens it once
    // the player reaches the port or the map.
    Alert();
}
