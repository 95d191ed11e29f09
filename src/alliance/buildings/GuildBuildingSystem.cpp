/*
 * Keeps the buildings and strategic bases of the player's alliance, and the bonuses that the
 * buildings give. After a connect, DoInitProcess asks for the buildings, whose answer leads on to
 * the bases, whose answer ends the loading. Packets about buildings go through Apply, which
 * updates or creates the record and has Grant renew its bonuses, or lead to Drop, which takes both
 * away. Buildings are matched by Id, bases by position. Change events go out after the lists are
 * up to date, since listeners read them back from here.
 */
#include "alliance/buildings/GuildBuildingSystem.h"

#include <algorithm>
#include <stdexcept>

#include "account/sdk/AppEvent.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "net/messages/Message.h"
#include "player/system/BonusBook.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/WorldMap.h"
#include "tables/items/AbilitySettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"

REGISTER_SUBSYSTEM(GuildBuildingSystem);

namespace {

using Building = GuildBuildingSystem::Building;

Building FirstBuilding(const std::vector<Building>& all, const auto& isWanted) {
    const auto found = std::ranges::find_if(all, isWanted);
    return found == all.end() ? nullptr : *found;
}

// A burning or inactive building still stands; one under construction or broken does not, and
// gives no bonuses.
bool IsStanding(const GuildBuildingInfo& building) {
    return building.State != GuildBuildingState::Building && building.State != GuildBuildingState::Broken;
}

/// It is logged when a message lacks its record.
template <class Record>
bool IsPresent(const std::shared_ptr<Record>& record) {
    if (!record) Debug::LogError("A message about an alliance building or base names none");
    return record != nullptr;
}

// Serves any request type that has these three fields, so extinguishing and repairing fill theirs
// alike.
template <class Request>
std::shared_ptr<Request> PaidRequest(std::uint64_t areaObjectId, bool isUseGold, int goldCost) {
    auto request = std::make_shared<Request>();
    request->areaObjectId = areaObjectId;
    request->isUseGold = isUseGold;
    request->goldCost = goldCost;
    return request;
}

}  // namespace

GuildBuildingSystem::GuildBuildingSystem()
    : NetworkSubsystemBase(SystemId), _bonuses(std::make_unique<BonusBook>(*this)) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::GuildSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

// Defaulted here, where BonusBook is a complete type, because the unique_ptr that holds it needs
// that to delete it.
GuildBuildingSystem::~GuildBuildingSystem() = default;

// Handle is given nothing but the method, so the message that a method serves follows from its
// parameter type. A new answer or notice needs its line here, or RouteMessage has no method of
// this class to take it to.
void GuildBuildingSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&GuildBuildingSystem::OnLoadBuildings);
    Handle(&GuildBuildingSystem::OnConstruct);
    Handle(&GuildBuildingSystem::OnRemove);
    Handle(&GuildBuildingSystem::OnExtinguish);
    Handle(&GuildBuildingSystem::OnRepair);
    Handle(&GuildBuildingSystem::OnReinforcements);
    Handle(&GuildBuildingSystem::OnSuperMines);
    Handle(&GuildBuildingSystem::OnBuildingChanged);
    Handle(&GuildBuildingSystem::OnLoadSpaces);
    Handle(&GuildBuildingSystem::OnSpaceAdded);
    Handle(&GuildBuildingSystem::OnSpaceRemoved);
    Handle(&GuildBuildingSystem::OnSpaceUpdated);
    usedEventSystem().RegisterListenerWithObject<GuildJoinInfoResponseEvent>(&GuildBuildingSystem::OnJoinedGuild, this);
    usedEventSystem().RegisterListenerWithObject<LevelGuildEvent>(&GuildBuildingSystem::OnLeftGuild, this);
}

void GuildBuildingSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The event bus was given this object's address in OnAttached, so the listeners must go before
    // the object does.
    usedEventSystem().UnregisterAll(this);
}

void GuildBuildingSystem::OnConnected() {
    HOTFIX(OnConnected);
    // The bonuses end with the reset of the player's attributes.
    _initState.Transit(InitState::LoadBuilding);
    // OnLoadBuildings merges into this list and never empties it, so buildings of an earlier
    // connection have to go here.
    _allGuildBuildingInfos.clear();
    _reinforceDataList.Clear();
    _spaceInfos.clear();
}

bool GuildBuildingSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    const InitState state = _initState.Tick();
    // Each state does its work once, on being entered; after that the method only waits for an
    // answer to move the state on. Without an alliance there is nothing to ask for, and a later
    // call reports Ready.
    if (state == InitState::Ready || !_initState.Entering()) return state == InitState::Ready;
    if (state == InitState::LoadSpace)
        RequestSpace();
    else if (const auto* const guild = GetOtherSystem<GuildSystem>(); guild && guild->IsJoinGuild())
        RequestGuildBuilding();
    else
        _initState.Transit(InitState::Ready);
    return false;
}

void GuildBuildingSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void GuildBuildingSystem::OnJoinedGuild() {
    HOTFIX(OnJoinedGuild);
    // Both loads go out at once here, without the steps of DoInitProcess.
    RequestGuildBuilding();
    RequestSpace();
}

void GuildBuildingSystem::OnLeftGuild() {
    HOTFIX(OnLeftGuild);
    // All bonuses are taken back in one go, so the records can be cleared without a Drop for each.
    // The event then lets listeners find the list empty.
    _bonuses->TakeBackAll();
    _allGuildBuildingInfos.clear();
    usedEventSystem().SendEvent(GuildBuildingInfoChangeEvent::Allocate());
}

// Look-ups.

Building GuildBuildingSystem::GetGuildBuildingInfo(int worldBuildingId) const {
    HOTFIX(GetGuildBuildingInfo, worldBuildingId);
    // Several buildings can be of the same kind; the first in the list is the one returned, or
    // null when there is none.
    return FirstBuilding(_allGuildBuildingInfos, [=](const Building& it) { return it->BuildingId == worldBuildingId; });
}

// The argument's type alone chooses between the two overloads: an int is looked up as a building
// kind, a std::uint64_t as an object on the map. A map id narrowed to int would silently search
// the wrong field.
Building GuildBuildingSystem::GetGuildBuildingInfo(std::uint64_t areaObjId) const {
    HOTFIX(GetGuildBuildingInfo, areaObjId);
    return FirstBuilding(_allGuildBuildingInfos, [=](const Building& it) { return it->AreaObjectId == areaObjId; });
}

// This is the id that packets carry as constructId, and the one by which Apply decides between an
// update and a new record.
Building GuildBuildingSystem::GetGuildBuildingInfoById(int id) const {
    HOTFIX(GetGuildBuildingInfoById, id);
    return FirstBuilding(_allGuildBuildingInfos, [=](const Building& it) { return it->Id == id; });
}

bool GuildBuildingSystem::IsActive(int worldBuildingId) const {
    HOTFIX(IsActive, worldBuildingId);
    const Building building = GetGuildBuildingInfo(worldBuildingId);
    // A kind that the alliance does not have counts as inactive.
    return building && building->IsActive;
}

void GuildBuildingSystem::GetGuildBuildingInfos(int worldBuildingId, std::vector<Building>& list) const {
    HOTFIX(GetGuildBuildingInfos, worldBuildingId, list);
    // The caller's list is overwritten, not added to. It shares the records with this system, so
    // later packets show through it.
    list = _allGuildBuildingInfos;
    std::erase_if(list, [=](const Building& it) { return it->BuildingId != worldBuildingId; });
}

void GuildBuildingSystem::GetGuildBuildingInfoByType(int type, std::vector<Building>& list) const {
    HOTFIX(GetGuildBuildingInfoByType, type, list);
    list = _allGuildBuildingInfos;
    std::erase_if(list, [=](const Building& it) { return it->Setting->Type != type; });
    // Smallest first, and stable: sizes 3, 1, 3 become 1, 3, 3 with the two of size 3 still in
    // their list order.
    std::ranges::stable_sort(list, {}, [](const Building& it) { return it->Setting->Size; });
}

void GuildBuildingSystem::GetAllBuildingInfos(std::vector<Building>& list) const {
    HOTFIX(GetAllBuildingInfos, list);
    list = _allGuildBuildingInfos;
}

// Requests.

bool GuildBuildingSystem::RequestBuild(int buildingId, int x, int y, bool isUseGold, int goldCost) {
    HOTFIX(RequestBuild, buildingId, x, y, isUseGold, goldCost);
    const auto request = std::make_shared<Wire::MSG_CL2GS_CONSTRUCT_GUILD_BUILDING_REQUEST>();
    request->buildingId = buildingId;
    request->positionX = x;
    request->positionY = y;
    request->isUseGold = isUseGold;
    request->goldCost = goldCost;
    SendAndShowLoadingMask(request);
    if (goldCost > 0)
        OrvSdk::Facebook::AppEvent::LogSpendCreditsEvent("", std::to_string(buildingId), "product", goldCost);
    // True says only that the request was sent. The outcome comes to OnConstruct, and nothing is
    // added to the list before that.
    return true;
}

// The record stays in the list until OnRemove hears of a success.
bool GuildBuildingSystem::RequestRemoveBuilding(std::uint64_t areaObjectId) {
    HOTFIX(RequestRemoveBuilding, areaObjectId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_REMOVE_GUILD_BUILDING_REQUEST>();
    request->areaObjectId = areaObjectId;
    SendAndShowLoadingMask(request);
    return true;
}

// The cost comes from the caller and is passed on unchecked by this method; the new state of the
// building arrives in OnExtinguish.
bool GuildBuildingSystem::RequestExtinguishBuilding(std::uint64_t areaObjectId, bool isUseGold, int goldCost) {
    HOTFIX(RequestExtinguishBuilding, areaObjectId, isUseGold, goldCost);
    SendAndShowLoadingMask(
        PaidRequest<Wire::MSG_CL2GS_EXTINGUISH_GUILD_BUILDING_REQUEST>(areaObjectId, isUseGold, goldCost));
    return true;
}

bool GuildBuildingSystem::RequestRepairBuilding(std::uint64_t areaObjectId, bool isUseGold, int goldCost) {
    HOTFIX(RequestRepairBuilding, areaObjectId, isUseGold, goldCost);
    SendAndShowLoadingMask(
        PaidRequest<Wire::MSG_CL2GS_REPAIR_GUILD_BUILDING_REQUEST>(areaObjectId, isUseGold, goldCost));
    return true;
}

auto GuildBuildingSystem::RequestReinforceInfo(std::uint64_t areaObjectId) -> Query<GuildBuildingReinforceInfo> {
    HOTFIX(RequestReinforceInfo, areaObjectId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_LOAD_GUILD_BUILDING_REINFORCEMENTS_REQUEST>();
    request->areaObjectId = areaObjectId;
    Inquire(request);
    // The query is returned before the answer is there. OnReinforcements fills the entry with the
    // same area object id.
    return _reinforceDataList.Add(areaObjectId);
}

auto GuildBuildingSystem::RequestSuperMineInfoList() -> Query<SuperMineInfoList> {
    HOTFIX(RequestSuperMineInfoList);
    const auto* const guild = GetOtherSystem<GuildSystem>();
    // The request needs the alliance's kingdom, so outside an alliance there is no query, and
    // callers must expect null.
    if (!guild || !guild->IsJoinGuild()) return nullptr;
    const auto request = std::make_shared<Wire::MSG_CL2GS_RESOURCE_TILE_QUERY_TILE_LIST_REQUEST>();
    request->query = std::make_shared<Wire::ResourceTileQuery>();
    request->query->isSuper = true;
    request->query->isInGuildArea = true;
    request->kingdomId = guild->GuildInfo()->KingdomId;
    Inquire(request);
    // There is one such list for the whole alliance, hence the fixed key, which OnSuperMines uses
    // again.
    return _superMineInfoList.Add(SuperMineInfoList::OnlyKey);
}

void GuildBuildingSystem::RequestGuildBuilding() {
    HOTFIX(RequestGuildBuilding);
    Load<Wire::MSG_CL2GS_LOAD_GUILD_BUILDING_REQUEST>();
}

void GuildBuildingSystem::RequestSpace() {
    HOTFIX(RequestSpace);
    Load<Wire::MSG_CL2GS_LOAD_STRATEGIC_BASE_REQUEST>();
}

// Buildings.

void GuildBuildingSystem::OnLoadBuildings(const Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE& response) {
    HOTFIX(OnLoadBuildings, response);
    // Moved on before the result is looked at, so that a refused load can't hold up the start.
    _initState.Transit(InitState::LoadSpace);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // A packet that Apply rejects is logged and skipped while the others still load. One event
    // after the loop covers them all.
    for (const Packet& packet : response.buildings) Apply(*packet);
    usedEventSystem().SendEvent(GuildBuildingInfoChangeEvent::Allocate());
}

void GuildBuildingSystem::OnConstruct(const Wire::MSG_GS2CL_CONSTRUCT_GUILD_BUILDING_RESPONSE& response) {
    HOTFIX(OnConstruct, response);
    // The order of the conditions matters: the packet is dereferenced only after IsPresent has
    // passed it, and listeners are told only when Apply took it.
    if (response.nResult == EErrorCode::eEC_Success && IsPresent(response.building) && Apply(*response.building))
        usedEventSystem().SendEvent(GuildBuildingInfoChangeEvent::Allocate());
}

void GuildBuildingSystem::OnRemove(const Wire::MSG_GS2CL_REMOVE_GUILD_BUILDING_RESPONSE& response) {
    HOTFIX(OnRemove, response);
    if (response.nResult == EErrorCode::eEC_GuildBuilding_IsInBattle)
        return HintManager::PushHintMessage("{UI_GuildBuilding_BattleDemolish}");
    if (response.nResult != EErrorCode::eEC_Success || !IsPresent(response.building)) return;
    // Looked up before anything is applied, because Apply would create a record for an unknown id.
    const Building building = GetGuildBuildingInfoById(response.building->constructId);
    if (!building) return;
    // Towers and facilities vanish from the list. Other kinds keep their record with the packet's
    // data and lose only their bonuses; Revoke must follow Apply there, since Apply grants them
    // anew.
    if (building->IsTower() || building->IsFacility())
        Drop(building);
    else if (Apply(*response.building))
        Revoke(*building);
    else
        return;
    usedEventSystem().SendEvent(GuildBuildingInfoChangeEvent::Allocate());
}

void GuildBuildingSystem::OnExtinguish(const Wire::MSG_GS2CL_EXTINGUISH_GUILD_BUILDING_RESPONSE& response) {
    HOTFIX(OnExtinguish, response);
    // ApplyToHeld is used since only a building that is already known can have its fire put out.
    if (response.nResult == EErrorCode::eEC_Success) ApplyToHeld(response.building);
}

void GuildBuildingSystem::OnRepair(const Wire::MSG_GS2CL_REPAIR_GUILD_BUILDING_RESPONSE& response) {
    HOTFIX(OnRepair, response);
    if (response.nResult == EErrorCode::eEC_Success) ApplyToHeld(response.building);
}

void GuildBuildingSystem::OnBuildingChanged(const Wire::MSG_GS2CL_GUILD_BUILDING_CHANGE_NOTIFY& notify) {
    HOTFIX(OnBuildingChanged, notify);
    const auto* const guild = GetOtherSystem<GuildSystem>();
    // Outside an alliance a late notice is ignored, or it would put a building back into the list
    // that OnLeftGuild has cleared.
    if (!IsPresent(notify.building) || !guild || !guild->IsJoinGuild()) return;
    const Building building = GetGuildBuildingInfoById(notify.building->constructId);
    // In a notice the state eNONE means that the building is gone, while Update reads it as no
    // change of state.
    const bool isGone = notify.building->state == EWorldBuildingState::eNONE;
    if (isGone && !building) return Debug::LogError("should not happen here !!!");

    // Reads the held record, so it may be called only behind isGone, where the check above has
    // made sure that there is one.
    const auto is = [&](EWorldBuildingType type) { return building->Setting->Type == int(type); };
    if (isGone && (building->IsTower() || is(EWorldBuildingType::eBASIC))) {
        // An unexpected state is only logged; the building is dropped all the same.
        if (!IsStanding(*building)) Debug::LogError("should not happen here !!!");
        Drop(building);
    } else if (isGone && (building->IsFacility() || is(EWorldBuildingType::eWONDER))) {
        // Unlike the branch above, these kinds may go in any state, such as halfway through
        // construction.
        Drop(building);
    } else if (!Apply(*notify.building)) {
        return;
    }
    usedEventSystem().SendEvent(GuildBuildingInfoChangeEvent::Allocate());
}

// Updates the record with the packet's constructId or appends a new one, then renews its bonuses.
// False means that the building or its state is unknown: a held record is then unchanged, and no
// new one is in the list, because the constructor throws before emplace_back is reached.
bool GuildBuildingSystem::Apply(const Wire::GuildBuildingPacket& packet) {
    HOTFIX(Apply, packet);
    Building building = GetGuildBuildingInfoById(packet.constructId);
    try {
        if (building)
            building->Update(packet);
        else
            building = _allGuildBuildingInfos.emplace_back(std::make_shared<GuildBuildingInfo>(packet));
    } catch (const std::out_of_range& error) {
        Debug::LogError(error.what());
        return false;
    }
    // Renewed after every packet, since the state, the activity or the kind may have changed, and
    // each of them decides what the building gives.
    Grant(*building);
    return true;
}

// For answers about a building that must be known already: where Apply would create a missing
// record, this logs a warning and leaves the list alone.
void GuildBuildingSystem::ApplyToHeld(const Packet& packet) {
    HOTFIX(ApplyToHeld, packet);
    if (!IsPresent(packet)) return;
    if (!GetGuildBuildingInfoById(packet->constructId))
        return Debug::LogWarningFormat("unknown guild building, areaObjId: {0}", packet->areaObjectId.Value());
    if (Apply(*packet)) usedEventSystem().SendEvent(GuildBuildingInfoChangeEvent::Allocate());
}

// Callers pass their own copy of the pointer. A reference into the list would not do, since
// std::erase shifts the elements while it compares them with the argument.
void GuildBuildingSystem::Drop(const Building& building) {
    HOTFIX(Drop, building);
    Revoke(*building);
    std::erase(_allGuildBuildingInfos, building);
}

void GuildBuildingSystem::Grant(const GuildBuildingInfo& building) {
    HOTFIX(Grant, building);
    // Taking back first keeps repeated packets from adding up, and leaves a building that has just
    // broken with nothing when the next line returns.
    Revoke(building);
    if (!IsStanding(building) || (building.IsTower() && !building.IsActive)) return;
    // An inactive building that is no tower gets the factor 0.5, so an ability worth 10 counts as
    // 5. Null entries in the list are skipped.
    for (const TableManager::AbilitySetting* const ability : building.Setting->AbilityList())
        if (ability)
            _bonuses->AddAbility(BonusBook::Source(building.Id), ability->AbilityID, building.IsActive ? 1.f : 0.5f);
}

void GuildBuildingSystem::Revoke(const GuildBuildingInfo& building) {
    HOTFIX(Revoke, building);
    // The source is made from the building's Id exactly as in Grant; if the two differed, old
    // bonuses would stay.
    _bonuses->TakeBack(BonusBook::Source(building.Id));
}

// Queries.

void GuildBuildingSystem::OnReinforcements(
    const Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE& response) {
    HOTFIX(OnReinforcements, response);
    // A refused answer leaves the entry as it was.
    if (response.nResult == EErrorCode::eEC_Success) _reinforceDataList.Update(response.areaObjectId, response);
}

void GuildBuildingSystem::OnSuperMines(const Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE& response) {
    HOTFIX(OnSuperMines, response);
    if (response.nResult == EErrorCode::eEC_Success) _superMineInfoList.Update(SuperMineInfoList::OnlyKey, response);
}

// Strategic bases.

void GuildBuildingSystem::OnLoadSpaces(const Wire::MSG_GS2CL_LOAD_STRATEGIC_BASE_RESPONSE& response) {
    HOTFIX(OnLoadSpaces, response);
    // As with the buildings, a refusal still ends the loading.
    _initState.Transit(InitState::Ready);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Emptied only on success, so a refusal keeps the bases held so far. It is needed because
    // AddSpace appends without looking for a base at the same position.
    _spaceInfos.clear();
    for (const auto& packet : response.spaces) AddSpace(*packet);
    usedEventSystem().SendEvent(GuildBuildingSpaceInfoChangeEvent::Allocate());
}

void GuildBuildingSystem::OnSpaceAdded(const Wire::MSG_GS2CL_ADD_STRATEGIC_BASE_NOTIFY& notify) {
    HOTFIX(OnSpaceAdded, notify);
    if (IsPresent(notify.space) && AddSpace(*notify.space))
        usedEventSystem().SendEvent(GuildBuildingSpaceInfoChangeEvent::Allocate());
}

void GuildBuildingSystem::OnSpaceRemoved(const Wire::MSG_GS2CL_REMOVE_STRATEGIC_BASE_NOTIFY& notify) {
    HOTFIX(OnSpaceRemoved, notify);
    // For a missing or unknown base FindSpace gives null. The list holds no null pointers, so
    // nothing is erased then and no event is sent.
    if (std::erase(_spaceInfos, FindSpace(notify.space)) > 0)
        usedEventSystem().SendEvent(GuildBuildingSpaceInfoChangeEvent::Allocate());
}

void GuildBuildingSystem::OnSpaceUpdated(const Wire::MSG_GS2CL_UPDATE_STRATEGIC_BASE_NOTIFY& notify) {
    HOTFIX(OnSpaceUpdated, notify);
    const Space space = FindSpace(notify.space);
    // This also covers a notice without a packet, so the dereference below is reached only with
    // one.
    if (!space) return;
    space->Update(*notify.space);
    usedEventSystem().SendEvent(GuildBuildingSpaceInfoChangeEvent::Allocate());
}

bool GuildBuildingSystem::AddSpace(const Wire::StrategicBasePacket& packet) {
    HOTFIX(AddSpace, packet);
    // Checked before the record is made, since one with another type would have no table rows of
    // its own.
    if (!GuildBuildingSpaceInfo::IsBaseType(packet.type)) {
        Debug::LogErrorFormat("There is no strategic base of the type {0}", packet.type.Value());
        return false;
    }
    _spaceInfos.push_back(std::make_shared<GuildBuildingSpaceInfo>(packet));
    return true;
}

auto GuildBuildingSystem::FindSpace(const std::shared_ptr<Wire::StrategicBasePacket>& packet) const -> Space {
    HOTFIX(FindSpace, packet);
    if (!IsPresent(packet)) return nullptr;
    const WorldMapPosition place(packet->kingdomId, packet->posiyionX, packet->posiyionY);
    // The position can serve as the key because GuildBuildingSpaceInfo sets it once and Update
    // never touches it.
    const auto found = std::ranges::find(_spaceInfos, place, &GuildBuildingSpaceInfo::Position);
    return found == _spaceInfos.end() ? nullptr : *found;
}
