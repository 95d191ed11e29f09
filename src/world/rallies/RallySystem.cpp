/*
 * Connects the rally messages of the server with the rally set and the event bus. Requests are
 * sent from here and change no rally themselves; the answers and notices come in through
 * OnReceiveMessage, which routes them to the handlers bound in OnAttached. A handler updates the
 * set first and sends its event afterwards, so that listeners who then read the set find the new
 * state. Reinforcements go through the same routing, and their list is dropped on each new
 * connection.
 */
#include "world/rallies/RallySystem.h"

#include "alliance/GuildChangeEvents.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/RallyEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "world/rallies/RallyChangeEvents.h"

REGISTER_SUBSYSTEM(RallySystem);

RallySystem::RallySystem() : NetworkSubsystemBase(SystemId) {
    // Both are fetched later with GetOtherSystem: the first takes rally schedules, the second
    // gives the player's name and position.
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

void RallySystem::OnAttached() {
    HOTFIX(OnAttached);
    // Handle binds a message to a method of this class. The messages given by id to
    // AddConcentratingMessage get no method here.
    Handle(&RallySystem::OnRecvRallyInfoResponse);
    Handle(&RallySystem::OnRecvCreateRallyResponse);
    Handle(&RallySystem::OnRecvCreateRallyNotify);
    Handle(&RallySystem::OnRecvDeleteRallyResponse);
    Handle(&RallySystem::OnRecvDeleteRallyNotify);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_GUILD_START_RALLY_RESPONSE);
    Handle(&RallySystem::OnRecvRallyScheduleNotify);
    Handle(&RallySystem::OnRecvUpdateMemberNotify);
    Handle(&RallySystem::OnRecvUpdateStatusNotify);
    Handle(&RallySystem::OnRecvRecallRallyResponse);
    Handle(&RallySystem::OnLoadReinforcements);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_REPATRIATE_REINFORCEMENTS_RESPONSE);
    Handle(&RallySystem::OnAddReinforcement);
    Handle(&RallySystem::OnRemoveReinforcement);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_REPATRIATE_ALL_REINFORCEMENTS_RESPONSE);
    Handle(&RallySystem::OnUpdateReinforcement);

    // The bus is given this object itself, so OnDetached must unregister it again.
    EventSystem& bus = usedEventSystem();
    bus.RegisterListenerWithObject<MemberDataModifyEvent>(&RallySystem::RefreshOwnerNames, this);
    bus.RegisterListenerWithObject<PlayerCapitalCreatedEvent>(&RallySystem::RequestReinforcementsOnce, this);
}

void RallySystem::OnDetached() {
    HOTFIX(OnDetached);
    reinforceInfos.clear();
    usedEventSystem().UnregisterAll(this);
}

void RallySystem::OnConnected() {
    HOTFIX(OnConnected);
    // The list and the flag are reset together, so that nothing of the previous connection counts
    // for the new one.
    reinforceInfos.clear();
    _requestReinforeceReady = false;
}

bool RallySystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // This covers a player whose data is already there. For one whose capital is created later,
    // the listener from OnAttached leads to the same call. The answer is true whether or not a
    // request was made.
    if (player && player->IsReady() && player->PlayerPosition().Value().k != 0) RequestReinforcementsOnce();
    return true;
}

void RallySystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void RallySystem::RequestRallyInfo() {
    HOTFIX(RequestRallyInfo);
    Load<Wire::MSG_CL2GS_GUILD_GET_RALLY_LIST_REQUEST>();
}

void RallySystem::RequestCreateRally(int rallyTime, std::shared_ptr<Wire::TroopMemberInfo> troopInfo,
                                     std::shared_ptr<Wire::AreaObjectInfo> target) {
    HOTFIX(RequestCreateRally, rallyTime, troopInfo, target);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_CREATE_RALLY_REQUEST>();
    // The troop and the target are moved into the request and not checked for null here. The new
    // rally enters the set only with OnRecvCreateRallyResponse.
    request->rallyTime = rallyTime;
    request->member = std::move(troopInfo);
    request->target = std::move(target);
    SendAndShowLoadingMask(request);
}

void RallySystem::RequestDeleteRally(int id) {
    HOTFIX(RequestDeleteRally, id);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_DELETE_RALLY_REQUEST>();
    request->rallyId = id;
    SendAndShowLoadingMask(request);
    // The handler of the response takes no rally id from it, so the id is kept here. After a
    // request for 42, a successful answer makes Remove() erase 42; a failed one leaves the rally
    // in place.
    _rallySet.SetTempDeleteId(id);
}

// The set is not touched, and a successful answer only sends an event. The changed fleets reach
// the set through OnRecvUpdateMemberNotify.
void RallySystem::RequestRecallRally(int id, std::uint64_t playerId) {
    HOTFIX(RequestRecallRally, id, playerId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_RECALL_RALLY_REQUEST>();
    request->rallyId = id;
    request->recallPlayerId = playerId;
    SendAndShowLoadingMask(request);
}

// Nothing is marked as marching yet: the phase of the stored rally changes in
// OnRecvUpdateStatusNotify.
void RallySystem::RequestMarchRally(int id) {
    HOTFIX(RequestMarchRally, id);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_START_RALLY_REQUEST>();
    request->rallyId = id;
    SendAndShowLoadingMask(request);
}

void RallySystem::OnRecvRallyInfoResponse(const Wire::MSG_GS2CL_GUILD_GET_RALLY_LIST_RESPONSE& response) {
    HOTFIX(OnRecvRallyInfoResponse, response);
    // On failure the rallies known so far stay, and no event is sent.
    if (response.nResult != EErrorCode::eEC_Success) return;
    _rallySet.Load(response.rally);
    usedEventSystem().SendEvent(RallyInfoResponseEvent::Allocate());
}

void RallySystem::OnRecvCreateRallyResponse(const Wire::MSG_GS2CL_GUILD_CREATE_RALLY_RESPONSE& response) {
    HOTFIX(OnRecvCreateRallyResponse, response);
    // A shielded capital gets its message box and then leaves by the next check, as its code is
    // not success either. Only past that check is nCreateResult read, which tells whether the
    // rally was really created; the two refusals named below give a hint, and others pass
    // silently.
    if (response.nResult == EErrorCode::eEC_Capital_CapitalIsInShield)
        MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateTargetShield());
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (response.nCreateResult == EGuildResultCreateRally::eGRCR_Success) {
        _rallySet.Update(response.rally);
        usedEventSystem().SendEvent(CreateRallyResponseEvent::Allocate());
    } else if (response.nCreateResult == EGuildResultCreateRally::eGRCR_AlreadyCreated) {
        HintManager::PushHintMessage(HintType::War, "{Message_100060}");
    } else if (response.nCreateResult == EGuildResultCreateRally::eGRCR_WonderIsProtecting) {
        HintManager::PushHintMessage(HintType::War, "{UI_Guild_BattlePanel_5}");
    }
}

void RallySystem::OnRecvCreateRallyNotify(const Wire::MSG_GS2CL_GUILD_CREATE_RALLY_NOTIFY& notify) {
    HOTFIX(OnRecvCreateRallyNotify, notify);
    if (!notify.rally) return;
    _rallySet.Update(notify.rally);
    usedEventSystem().SendEvent(CreateRallyNotifyEvent::Allocate());
    // The rally is stored and announced even without a leader's record; only the hint needs the
    // name.
    if (const auto& leader = notify.rally->ourside)
        HintManager::PushHintMessage("{Message_100020}", {Core::AsWritten(leader->name)});
}

void RallySystem::OnRecvDeleteRallyResponse(const Wire::MSG_GS2CL_GUILD_DELETE_RALLY_RESPONSE& response) {
    HOTFIX(OnRecvDeleteRallyResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    _rallySet.Remove();
    usedEventSystem().SendEvent(CancelRallyResponseEvent::Allocate());
}

void RallySystem::OnRecvDeleteRallyNotify(const Wire::MSG_GS2CL_GUILD_DELETE_RALLY_NOTIFY& notify) {
    HOTFIX(OnRecvDeleteRallyNotify, notify);
    // This message carries the id itself, unlike the answer to the player's own request. Erasing
    // an unknown id does nothing, and the event is sent all the same.
    _rallySet.Remove(notify.rallyId);
    usedEventSystem().SendEvent(CancelRallyNotifyEvent::Allocate(notify.rallyId));
}

void RallySystem::OnRecvRecallRallyResponse(const Wire::MSG_GS2CL_GUILD_RECALL_RALLY_RESPONSE& response) {
    HOTFIX(OnRecvRecallRallyResponse, response);
    if (response.nResult == EErrorCode::eEC_Success) usedEventSystem().SendEvent(RecallRallyResponseEvent::Allocate());
}

void RallySystem::OnRecvUpdateMemberNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY& notify) {
    HOTFIX(OnRecvUpdateMemberNotify, notify);
    if (!notify.rally) return;
    // This must come before Update, which stores the rally and would make it look known. So the
    // warning appears at the first message about an attack and not again each time its fleets
    // change.
    if (!_rallySet.IsContainsRally(notify.rally->id)) ShowBeAttackedInfo(*notify.rally);
    _rallySet.Update(notify.rally);
    usedEventSystem().SendEvent(UpdateRallyMemberNotifyEvent::Allocate(notify.rally));
}

void RallySystem::OnRecvUpdateStatusNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_STATUS_NOTIFY& notify) {
    HOTFIX(OnRecvUpdateStatusNotify, notify);
    // An unknown id changes nothing in the set, yet the event still goes out. Listeners must
    // therefore be ready for GetRallyData to return null.
    _rallySet.UpdateStatus(notify.rallyId, notify.rallyStatus);
    usedEventSystem().SendEvent(UpdateRallyStateNotifyEvent::Allocate(notify.rallyId, notify.rallyStatus));
}

void RallySystem::OnRecvRallyScheduleNotify(const Wire::MSG_GS2CL_GUILD_RALLY_SCHEDULE_NOTIFY& notify) {
    HOTFIX(OnRecvRallyScheduleNotify, notify);
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->AddOrUpdateSchedule(notify.schedule);
}

// Warns of an attack on the alliance; other battle types and records without an own side are
// passed over. A building is always reported, provided its table row exists. A port is reported to
// its owner for both kinds of attack, but to other members only for a rally.
void RallySystem::ShowBeAttackedInfo(const Wire::RallyInfo& info) {
    HOTFIX(ShowBeAttackedInfo, info);
    const bool isRally = info.type == EGuildBattleType::eRallyDefence;
    if (!info.ourside || !(isRally || info.type == EGuildBattleType::eTimeDefence)) return;
    if (info.ourside->type == EBattleTargetType::eGuildBuilding) {
        if (const auto* const building = TableManager::WorldBuildingSettings::Get(info.ourside->worldBuildingId))
            HintManager::PushHintMessage(isRally ? "{Message_100021}" : "{Message_100134}", {building->Name});
    } else if (info.ourside->type == EBattleTargetType::eCapital) {
        const std::string& name = info.ourside->name;
        const auto* const player = GetOtherSystem<PlayerSystem>();
        // The owner is recognised by name. If the player system is missing, the port counts as
        // somebody else's, so a rally gives the general hint and a single attack gives none.
        if (player && player->PlayerName().Value() == name)
            HintManager::PushHintMessage(isRally ? "{Message_100136}" : "{Message_100135}", {Core::AsWritten(name)});
        else if (isRally)
            HintManager::PushHintMessage("{Message_100133}", {Core::AsWritten(name)});
    }
}
