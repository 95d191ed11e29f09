/*
 * Keeps the player's stored fleets and his troops on the map as the server reports them, and
 * announces changes by events. OnConnected asks for both; DoInitProcess answers false until the
 * stored fleets have come. After that the notify handlers update _troopGroup, choose hints from
 * the troop kept here and the one reported, and send their event last. Schedules that come with
 * orders, recalls and notifies go to ScheduleSystem, which runs them. Captain lists are fetched on
 * demand and kept in _troopCaptainDict until the next connection.
 */
#include "world/fleets/FleetSystem.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "world/fleets/FleetEvents.h"
#include "world/sync/WorldMapSystem.h"

REGISTER_SUBSYSTEM(FleetSystem);

namespace {

// Takes null, so that callers can pass on the result of the functions below without a test.
void PushWarHint(const char* key) {
    if (key) HintManager::PushHintMessage(HintType::War, key);
}

// Null where there is nothing to tell.

const char* ArrivalHint(ETroopType type) {
    switch (type) {
        case ETroopType::eATTACK_PLAYER:
            return "{Message_100050}";
        case ETroopType::eRALLY:
            return "{Message_100043}";
        case ETroopType::eTRANSPORT_RESOURCE:
            return "{Message_100057}";
        case ETroopType::eREINFORCE:
            return "{Message_100053}";
        case ETroopType::eRALLY_ATTACK_PLAYER:
            return "{Message_100049}";
        default:
            return nullptr;
    }
}

// Needs the troop as it was before the update. Coming to a halt is judged by the old type; a rally
// that sets out is known by its type and status changing together, from an arrived eRALLY to an
// approaching eRALLY_ATTACK_PLAYER.
const char* ChangeHint(const Troop& before, const Wire::TroopInfo& now) {
    if (before.Status == ETroopStatus::eAPPROACHING && now.status == ETroopStatus::eARRIVED)
        return ArrivalHint(before.Type);
    const bool rallySetsOut = before.Type == ETroopType::eRALLY && before.Status == ETroopStatus::eARRIVED &&
                              now.type == ETroopType::eRALLY_ATTACK_PLAYER && now.status == ETroopStatus::eAPPROACHING;
    return rallySetsOut ? "{Message_100048}" : nullptr;
}

// Asked when a returning troop is removed, which is how its homecoming shows here.
const char* HomecomingHint(ETroopType type) {
    switch (type) {
        case ETroopType::eREINFORCE:
            return "{Message_100054}";
        case ETroopType::eTRANSPORT_RESOURCE:
            return "{Message_100058}";
        case ETroopType::eATTACK_PLAYER:
            return "{Message_100051}";
        default:
            return nullptr;
    }
}

}  // namespace

FleetSystem::FleetSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::PmSystem);
}

void FleetSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&FleetSystem::OnLoadPresets);
    Handle(&FleetSystem::OnSavePreset);
    Handle(&FleetSystem::OnLoadTroops);
    Handle(&FleetSystem::OnCreateTroop);
    Handle(&FleetSystem::OnAddTroop);
    Handle(&FleetSystem::OnModifyTroop);
    Handle(&FleetSystem::OnRemoveTroop);
    Handle(&FleetSystem::OnAddSchedule);
    Handle(&FleetSystem::OnRemoveSchedule);
    Handle(&FleetSystem::OnRecallTroop);
    Handle(&FleetSystem::OnQueryCaptain);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_RECALL_BATTLE_TROOP_RESPONSE);
    CreateTable();
    LoadFleetFromSql();
    usedEventSystem().RegisterListenerWithObject(&FleetSystem::OnRecvFleetEvent, this);
}

void FleetSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
}

void FleetSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Captain lists are not refreshed while they are held, so a new connection has to drop them.
    _troopCaptainDict.clear();
    // Makes DoInitProcess wait for the answer to the request below, and not pass on the fleets of
    // an earlier connection.
    _hasPresets = false;
    // The player's own database is opened with the connection, which may come after the attaching.
    CreateTable();
    LoadFleetFromSql();
    Load<Wire::MSG_CL2GS_LOAD_DEFAULT_ARMY_SETTING_REQUEST>();
    Load<Wire::MSG_CL2GS_LOAD_TROOPS_REQUEST>();
}

bool FleetSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // Only the stored fleets are waited for; the troops may still be on their way.
    return _hasPresets;
}

void FleetSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void FleetSystem::OnRecvFleetEvent(const FleetEvent& event) {
    HOTFIX(OnRecvFleetEvent, event);
    if (event.FleetRef) SaveFleet(event.FleetID, *event.FleetRef);
}

void FleetSystem::SaveFleet(int teamID, const Fleet& fleet) {
    HOTFIX(SaveFleet, teamID, fleet);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SAVE_DEFAULT_ARMY_SETTING_REQUEST>();
    request->setting = std::make_shared<Wire::AlliancePostPacket::DefaultArmySetting>();
    request->setting->teamId = teamID;
    // Empty slots are sent as zeros, unlike in ToTroopMemberInfo, so that the gaps survive and
    // captains and ships come back in the slots where the player put them.
    request->setting->captainIds.assign(fleet.CaptainList.begin(), fleet.CaptainList.end());
    for (const FleetShip& ship : fleet.ShipList) {
        auto& stack = *request->setting->ships.emplace_back(std::make_shared<Wire::AlliancePostPacket::Ship>());
        stack.id = ship.ShipID;
        stack.count = ship.ShipCount;
    }
    SendAndShowLoadingMask(request);
}

void FleetSystem::OnLoadPresets(const Wire::MSG_GS2CL_LOAD_DEFAULT_ARMY_SETTING_RESPONSE& response) {
    HOTFIX(OnLoadPresets, response);
    // A failed load does not hold up the start: the system is marked ready although _hasPresets
    // stays false, and the fleets already here are kept.
    if (response.nResult != EErrorCode::eEC_Success) return SetReady(true);
    _fleetGroup.FleetDict.clear();
    for (const auto& setting : response.settings)
        _fleetGroup.FleetDict[setting->teamId] = std::make_shared<Fleet>(*setting);
    _hasPresets = true;
    usedEventSystem().SendEvent(FleetsStoredEvent::Allocate());
}

void FleetSystem::OnSavePreset(const Wire::MSG_GS2CL_SAVE_DEFAULT_ARMY_SETTING_RESPONSE& response) {
    HOTFIX(OnSavePreset, response);
    // A refused save loads the server's fleets again in place of what is here. No event is sent
    // now, because OnLoadPresets sends it once they have come.
    if (response.nResult != EErrorCode::eEC_Success) return Load<Wire::MSG_CL2GS_LOAD_DEFAULT_ARMY_SETTING_REQUEST>();
    HintManager::PushHintMessage("{UI_CommandCenter_Info_38}");
    usedEventSystem().SendEvent(FleetsStoredEvent::Allocate());
}

void FleetSystem::OnLoadTroops(const Wire::MSG_GS2CL_LOAD_TROOPS_RESPONSE& response) {
    HOTFIX(OnLoadTroops, response);
    // On failure the troops known so far are kept, and nobody is told.
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The answer is the full list, so troops that it does not name must go.
    _troopGroup.TroopDict.clear();
    for (const auto& troop : response.troops) _troopGroup.UpdateTroop(troop->id, *troop);
    usedEventSystem().SendEvent(TroopModifiedEvent::Allocate());
}

void FleetSystem::OnCreateTroop(const Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE& response) {
    HOTFIX(OnCreateTroop, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        AddSchedule(response.schedule);
    } else if (response.nResult == EErrorCode::eEC_Capital_CapitalIsInShield) {
        MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateTargetShield());
    } else if (const auto& failure = response.joinRallyFailure;
               failure && failure->errorCode == EErrorCode::eEC_Troop_Exceed_MaxUnionArmySize) {
        // The size tells how many ships still fit. With 0 the first hint is shown, with 300 the
        // second, and the event carries the number to its listeners.
        HintManager::PushHintMessage(failure->fleetSize < 1 ? "{Message_100018}" : "{Message_100074}");
        usedEventSystem().SendEvent(TroopMaxUnionArmySizeEvent::Allocate(failure->fleetSize));
        // Leaves before the event below, which would report the order as finished. Other errors do
        // fall through to it, and so does a success.
        return;
    }
    usedEventSystem().SendEvent(CreateTroopFinishedEvent::Allocate());
}

void FleetSystem::OnRecallTroop(const Wire::MSG_GS2CL_RECALL_TROOP_RESPONSE& response) {
    HOTFIX(OnRecallTroop, response);
    // A refused recall changes nothing here, as the troop itself is only altered by the notifies.
    if (response.nResult == EErrorCode::eEC_Success) AddSchedule(response.schedule);
}

void FleetSystem::OnAddTroop(const Wire::MSG_GS2CL_ADD_TROOP_NOTIFY& notify) {
    HOTFIX(OnAddTroop, notify);
    if (!notify.troop) return;
    const Wire::TroopInfo& troop = *notify.troop;
    _troopGroup.UpdateTroop(troop.id, troop);
    // Only reinforcements that are still under way get a hint, and the state of the garrison at
    // their goal picks which one. Without a destination it counts as not full.
    if (troop.status == ETroopStatus::eAPPROACHING && troop.type == ETroopType::eREINFORCE)
        PushWarHint(troop.destination && IsGarrisonFull(troop.destination->id) ? "{Message_100055}"
                                                                               : "{Message_100052}");
    usedEventSystem().SendEvent(TroopAddedEvent::Allocate(troop.id));
}

// The object may be a building of the alliance or the port of a member, so both are tried in turn.
// What neither the map nor the guild knows counts as not full.
bool FleetSystem::IsGarrisonFull(std::uint64_t areaObjectId) {
    HOTFIX(IsGarrisonFull, areaObjectId);
    const auto* const map = GetOtherSystem<WorldMapSystem>();
    const TileInfo* const tile = map ? map->WorldMapInfo().GetTileInfoByAreaObjId(areaObjectId) : nullptr;
    if (tile && tile->HasGuildBuilding()) {
        const GuildBuildingTileInfo building = tile->GuildBuildingTileInfo();
        // A building with ArmySize 500 is full at 500 or more. If it has room, or its setting is
        // lacking, the members are still searched.
        if (building.BuildingSetting && building.ReinforcingAmount >= building.BuildingSetting->ArmySize) return true;
    }
    const auto* const guilds = GetOtherSystem<GuildSystem>();
    const auto member = guilds && guilds->GuildInfo()
                            ? guilds->GuildInfo()->MembersInfo().GetMemberInfoByAreaObjID(areaObjectId)
                            : nullptr;
    // Reaching the limit is enough, so a member with a limit of 0 counts as full even with no
    // ships there.
    return member && member->garrisonArmySize >= member->maxGarrisonArmySize;
}

void FleetSystem::OnModifyTroop(const Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY& notify) {
    HOTFIX(OnModifyTroop, notify);
    if (!notify.troop) return;
    // The hint must come before the update, which overwrites the state it is compared with. A
    // troop not known yet gives no hint but is stored all the same.
    if (const auto before = _troopGroup.GetTroop(notify.troop->id)) PushWarHint(ChangeHint(*before, *notify.troop));
    _troopGroup.UpdateTroop(notify.troop->id, *notify.troop);
    usedEventSystem().SendEvent(TroopModifiedEvent::Allocate());
}

void FleetSystem::OnRemoveTroop(const Wire::MSG_GS2CL_REMOVE_TROOP_NOTIFY& notify) {
    HOTFIX(OnRemoveTroop, notify);
    // Fetched before the removal, since the hint depends on its last status and type. A troop
    // removed in another status, or an unknown one, goes without a hint, though the event is still
    // sent.
    const auto troop = _troopGroup.GetTroop(notify.troopId);
    if (troop && troop->Status == ETroopStatus::eRETURNING) PushWarHint(HomecomingHint(troop->Type));
    _troopGroup.RemoveTroop(notify.troopId);
    usedEventSystem().SendEvent(TroopRemovedEvent::Allocate(notify.troopId));
}

void FleetSystem::OnAddSchedule(const Wire::MSG_GS2CL_ADD_TROOP_SCHEDULE_NOTIFY& notify) {
    HOTFIX(OnAddSchedule, notify);
    AddSchedule(notify.schedule);
}

// Shared by the answers to orders and recalls and by the notify. Each may come without a schedule,
// which is then ignored.
void FleetSystem::AddSchedule(const std::shared_ptr<Wire::ScheduleInfo>& schedule) {
    HOTFIX(AddSchedule, schedule);
    auto* const schedules = GetOtherSystem<ScheduleSystem>();
    if (schedules && schedule) schedules->AddOrUpdateSchedule(schedule);
}

void FleetSystem::OnRemoveSchedule(const Wire::MSG_GS2CL_REMOVE_TROOP_SCHEDULE_NOTIFY& notify) {
    HOTFIX(OnRemoveSchedule, notify);
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->RemoveSchedule(notify.scheduleUId.Value());
}

void FleetSystem::SendQueryCaptain(int kingdomId, std::uint64_t areaObjectId) {
    HOTFIX(SendQueryCaptain, kingdomId, areaObjectId);
    // A list fetched before is sent at once by the same event as a fresh answer, so listeners need
    // not tell the two apart.
    if (const auto known = _troopCaptainDict.find(areaObjectId); known != _troopCaptainDict.end()) {
        usedEventSystem().SendEvent(TroopCaptainDetailEvent::Allocate(areaObjectId, known->second));
        return;
    }
    const auto request = std::make_shared<Wire::MSG_CL2GS_QUERY_AREA_TROOP_CAPTAIN_REQUEST>();
    request->kingdomId = kingdomId;
    request->areaObjectId = areaObjectId;
    Inquire(request, false);
}

void FleetSystem::OnQueryCaptain(const Wire::MSG_GS2CL_QUERY_AREA_TROOP_CAPTAIN_RESPONSE& response) {
    HOTFIX(OnQueryCaptain, response);
    // Failures are not remembered, so the next query asks the server again.
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The first answer is kept and announced. If two queries were sent before it came, the second
    // answer finds the entry in place and stays silent.
    if (_troopCaptainDict.try_emplace(response.areaObjectId, response.captainInfos).second)
        usedEventSystem().SendEvent(TroopCaptainDetailEvent::Allocate(response.areaObjectId, response.captainInfos));
}
