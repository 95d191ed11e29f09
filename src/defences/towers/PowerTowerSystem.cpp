// The subsystem's life, what it is asked, and what it asks of the server.

#include "defences/towers/PowerTowerSystem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/properties/PropertyManager.h"
#include "items/ItemSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/PowerTowerSettings.h"

REGISTER_SUBSYSTEM(PowerTowerSystem);

namespace {

using Towers = PowerTowerSystem::Towers;

// Each status but eBUILDING counts, so this is wider than IsStored and IsPlaced together may be.
bool IsFinished(const PowerTowerInfo& tower) {
    return tower.Status() != EPowerTowerStatus::eBUILDING;
}

bool IsStored(const PowerTowerInfo& tower) {
    return tower.Status() == EPowerTowerStatus::eNONE;
}

bool IsPlaced(const PowerTowerInfo& tower) {
    return tower.Status() == EPowerTowerStatus::ePLACED;
}

// Replaces the content of the caller's list, which must not be the source list itself because it
// is cleared first. The towers are shared with the source, not copied.
void ListTowers(const Towers& towers, Towers& list, const auto& isWanted) {
    list.clear();
    for (const auto& tower : towers)
        if (isWanted(*tower)) list.push_back(tower);
}

/// The attribute that the tower raises where it is now, or null.
const TableManager::AttributeTypeSetting* RaisedAttribute(const PowerTowerInfo& tower) {
    // A tower that is not placed raises nothing, so BookIn and BookOut may be called for a tower
    // of any status.
    const auto* const effect = IsPlaced(tower) ? tower.EffectSetting() : nullptr;
    return effect ? effect->TypeSetting() : nullptr;
}

}  // namespace

PowerTowerSystem::PowerTowerSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::ItemSystem);
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::BuildingSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

void PowerTowerSystem::OnAttached() {
    HOTFIX(OnAttached);
    // These handlers are what RouteMessage, called from OnReceiveMessage, passes the messages on
    // to.
    Handle(&PowerTowerSystem::OnReceivePowerTowerList);
    Handle(&PowerTowerSystem::OnReceiveBuildPowerTower);
    Handle(&PowerTowerSystem::OnReceivePlacePowerTower);
    Handle(&PowerTowerSystem::OnReceiveChargePowerTower);
    Handle(&PowerTowerSystem::OnReceiveDecomposePowerTower);
    Handle(&PowerTowerSystem::OnReceiveTransformPowerStone);
    Handle(&PowerTowerSystem::OnReceiveRemovePowerTower);
    Handle(&PowerTowerSystem::OnReceiveInstantBuildPowerTower);
    Handle(&PowerTowerSystem::OnReceiveCancelBuildPowerTower);
    Handle(&PowerTowerSystem::OnReceiveModifyPowerTowerNewflag);
    Handle(&PowerTowerSystem::OnReceiveInstantFinishPowerTower);
    usedPropertyManager().AddProperty(PropertyKey::PowerTowerNewCount, _newCount);
    usedEventSystem().RegisterListenerWithObject(&PowerTowerSystem::OnScheduleDueEvent, this);
}

void PowerTowerSystem::OnDetached() {
    HOTFIX(OnDetached);
    // Undoes OnAttached: the property refers to a member and the listener to this object, so
    // neither may outlive the subsystem.
    usedPropertyManager().RemoveProperty(PropertyKey::PowerTowerNewCount);
    usedEventSystem().UnregisterAll(this);
}

// Each connection starts without towers. The list and the index by id hold the same towers and
// have to be cleared together, and going back to Init makes DoInitProcess ask for the list again.
void PowerTowerSystem::OnConnected() {
    HOTFIX(OnConnected);
    _newCount.SetValue(0);
    _producingPowerTowerId = NoId;
    _allPowerTowers.clear();
    _towersById.clear();
    _state.Transit(InitState::Init);
}

bool PowerTowerSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    if (_state.Tick() == InitState::Ready) return true;
    // True only on entering the state, so repeated calls do not send the request again while the
    // answer is awaited.
    if (_state.Entering()) RequestTowerInfo();
    return false;
}

void PowerTowerSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void PowerTowerSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    bool hasAnyChanged = false;
    for (const Tower& tower : _allPowerTowers) {
        // The check below may flip the charge and with it EffectValue, so the old state is copied
        // first for BookOut.
        const PowerTowerInfo before = *tower;
        // The order matters: stored towers are checked too, which keeps their charge state
        // current, but only placed ones go on to be booked. Towers under construction are not
        // checked at all.
        if (!IsFinished(*tower) || !tower->CheckBuffUpState(false) || !IsPlaced(*tower)) continue;
        if (!GetOtherSystem<PlayerSystem>()) return;
        // Only when the server's clock was put back. It is booked all the same, or its end would take too much.
        if (tower->IsBuffUp()) Debug::Log("should not happened !!!!");
        // When a charge ends on a tower with a value of 10 and a rate of 1.5, 15 is taken out here
        // and 10 is put in below.
        BookOut(before);
        BookIn(*tower);
        hasAnyChanged = true;
    }
    // One event covers all the towers that changed in this pass.
    if (hasAnyChanged) Publish();
}

// Adds the value as it is now, charge included. Whoever later changes the status, effect or charge
// of the tower has to book it out with the old values first.
void PowerTowerSystem::BookIn(const PowerTowerInfo& tower) {
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (const auto* const attribute = RaisedAttribute(tower); attribute && player)
        player->AddAttribute(*attribute, tower.EffectValue());
}

// Undoes BookIn only if the tower is passed in the state in which it was booked in, which is why
// OnUpdate hands over a copy.
void PowerTowerSystem::BookOut(const PowerTowerInfo& tower) {
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (const auto* const attribute = RaisedAttribute(tower); attribute && player)
        player->RemoveAttribute(*attribute, tower.EffectValue());
}

void PowerTowerSystem::CheckNewFlagCount() {
    HOTFIX(CheckNewFlagCount);
    // The property does not follow the towers by itself, so this has to run after their new flags,
    // their statuses or the list change. A new tower counts only once it is finished.
    _newCount.SetValue(int(std::ranges::count_if(
        _allPowerTowers, [](const Tower& tower) { return tower->IsNew() && IsFinished(*tower); })));
}

void PowerTowerSystem::Publish() {
    usedEventSystem().SendEvent(OnPowerTowerListUpdateEvent::Allocate());
}

int PowerTowerSystem::TowerCountWithoutProducing() const {
    HOTFIX(TowerCountWithoutProducing);
    // Looks the tower up instead of testing the id, so nothing is subtracted for an id that is not
    // among the towers.
    return TotalTowerCount() - (ProducingPowerTower() ? 1 : 0);
}

int PowerTowerSystem::PowerTowerPower() const {
    HOTFIX(PowerTowerPower);
    std::int64_t power = 0;
    // Counts each tower whatever its status. The sum runs in 64 bits and is narrowed only on
    // return.
    for (const Tower& tower : _allPowerTowers) power += tower->Power();
    return int(power);
}

PowerTowerSystem::Tower PowerTowerSystem::ProducingPowerTower() const {
    HOTFIX(ProducingPowerTower);
    // With NoId the lookup finds nothing and the result is null.
    return GetPowerTowerInfo(_producingPowerTowerId);
}

PowerTowerSystem::Tower PowerTowerSystem::GetPowerTowerInfo(int id) const {
    HOTFIX(GetPowerTowerInfo, id);
    // Reads the index and not the list, so a tower has to be entered in both.
    const auto found = _towersById.find(id);
    return found == _towersById.end() ? nullptr : found->second;
}

PowerTowerSystem::Tower PowerTowerSystem::GetPlacedPowerTower(int spaceId) const {
    HOTFIX(GetPlacedPowerTower, spaceId);
    // The status is tested as well, because a space id only has meaning while the tower is placed.
    const auto found = std::ranges::find_if(
        _allPowerTowers, [spaceId](const Tower& tower) { return IsPlaced(*tower) && tower->SpaceId() == spaceId; });
    return found == _allPowerTowers.end() ? nullptr : *found;
}

void PowerTowerSystem::GetPlacedPowerTower(Towers& list) const {
    HOTFIX(GetPlacedPowerTower, list);
    ListTowers(_allPowerTowers, list, IsPlaced);
}

void PowerTowerSystem::GetProducedPowerTower(Towers& list) const {
    HOTFIX(GetProducedPowerTower, list);
    // Leaves out the tower under construction and any status besides these two.
    ListTowers(_allPowerTowers, list, [](const PowerTowerInfo& tower) { return IsStored(tower) || IsPlaced(tower); });
}

void PowerTowerSystem::GetPowerTowerByType(int towerType, Towers& list) const {
    HOTFIX(GetPowerTowerByType, towerType, list);
    ListTowers(_allPowerTowers, list, [towerType](const PowerTowerInfo& tower) {
        // A tower whose row is missing from the table belongs to no type.
        return tower.Setting() && tower.Setting()->Type == towerType;
    });
}

void PowerTowerSystem::RequestTowerInfo() {
    HOTFIX(RequestTowerInfo);
    Load<Wire::MSG_CL2GS_GET_POWER_TOWER_LIST_REQUEST>();
}

// Shared by the normal and the instant build, which differ only in the message. It asks for
// exactly one tower.
template <class Request>
void PowerTowerSystem::RequestOne(int tableId) {
    const auto request = std::make_shared<Request>();
    request->powerTowerCount = 1;
    request->powerTowerId = tableId;
    SendAndShowLoadingMask(request);
}

bool PowerTowerSystem::RequestProduceTower(int tableId) {
    HOTFIX(RequestProduceTower, tableId);
    // Any id from 0 on means that a tower is being built, so NoId has to be negative. As with the
    // other requests, true says that the request was sent, not that the server agreed.
    if (_producingPowerTowerId >= 0) return false;
    RequestOne<Wire::MSG_CL2GS_BUILD_POWER_TOWER_REQUEST>(tableId);
    return true;
}

bool PowerTowerSystem::RequestProduceTowerInstant(int tableId) {
    HOTFIX(RequestProduceTowerInstant, tableId);
    // A tower under construction does not stand in the way here, unlike in RequestProduceTower.
    RequestOne<Wire::MSG_CL2GS_INSTANT_BUILD_POWER_TOWER_REQUEST>(tableId);
    return true;
}

// Sends a request about one tower if the caller's condition holds, and otherwise returns false
// with nothing sent.
template <class Request>
bool PowerTowerSystem::RequestIf(bool isAllowed, const PowerTowerInfo& tower, [[maybe_unused]] int spaceId) {
    if (!isAllowed) return false;
    const auto request = std::make_shared<Request>();
    request->id = tower.Id();
    // Decided at compile time: messages without a spaceId member drop the argument, so one
    // template serves both kinds.
    if constexpr (requires { request->spaceId; }) request->spaceId = spaceId;
    SendAndShowLoadingMask(request);
    return true;
}

void PowerTowerSystem::RequestFinishProducingPowertwerByGold() {
    HOTFIX(RequestFinishProducingPowertwerByGold);
    // The lookup already is the condition, hence the plain true; without a tower under
    // construction nothing is sent.
    if (const Tower tower = ProducingPowerTower())
        RequestIf<Wire::MSG_CL2GS_INSTANT_FINISH_POWER_TOWER_REQUEST>(true, *tower);
}

bool PowerTowerSystem::RequestCancelProduceTower(const PowerTowerInfo& tower) {
    HOTFIX(RequestCancelProduceTower, tower);
    return RequestIf<Wire::MSG_CL2GS_CANCEL_BUILD_POWER_TOWER_REQUEST>(!IsFinished(tower), tower);
}

bool PowerTowerSystem::RequestPlaceTower(const PowerTowerInfo& tower, int spaceId) {
    HOTFIX(RequestPlaceTower, tower, spaceId);
    // Only a stored tower can be placed, so one that already stands somewhere has to be removed
    // first.
    return RequestIf<Wire::MSG_CL2GS_PLACE_POWER_TOWER_REQUEST>(IsStored(tower), tower, spaceId);
}

bool PowerTowerSystem::RequestRemoveFromArea(const PowerTowerInfo& tower) {
    HOTFIX(RequestRemoveFromArea, tower);
    // The space comes from the tower itself, not from the caller.
    return RequestIf<Wire::MSG_CL2GS_REMOVE_POWER_TOWER_REQUEST>(IsPlaced(tower), tower, tower.SpaceId());
}

bool PowerTowerSystem::RequestChargeTower(const PowerTowerInfo& tower) {
    HOTFIX(RequestChargeTower, tower);
    // Stored towers may be charged as well as placed ones; only one under construction is refused.
    return RequestIf<Wire::MSG_CL2GS_CHARGE_POWER_TOWER_REQUEST>(IsFinished(tower), tower);
}

bool PowerTowerSystem::RequestDecomposeTower(const PowerTowerInfo& tower) {
    HOTFIX(RequestDecomposeTower, tower);
    return RequestIf<Wire::MSG_CL2GS_DECOMPOSE_POWER_TOWER_REQUEST>(IsStored(tower), tower);
}

bool PowerTowerSystem::RequestTranformPowerStone(EPowerStoneTransType type, int itemId, int amount) {
    HOTFIX(RequestTranformPowerStone, type, itemId, amount);
    auto* const items = GetOtherSystem<ItemSystem>();
    // Composing needs the whole amount in stock, any other type just one item: with 3 stones and
    // an amount of 4, composing is refused and the other way is sent.
    if (!items || items->GetItemAmount(itemId) < (type == EPowerStoneTransType::eCOMPOSE ? amount : 1)) return false;
    const auto request = std::make_shared<Wire::MSG_CL2GS_TRANSFORM_POWER_STONE_REQUEST>();
    request->powerStone = std::make_shared<Wire::ItemInfo>();
    request->powerStone->id = itemId;
    request->powerStone->amount = amount;
    request->type = type;
    SendAndShowLoadingMask(request);
    return true;
}

bool PowerTowerSystem::RequestModifyNewFlag(const PowerTowerInfo& tower) {
    HOTFIX(RequestModifyNewFlag, tower);
    // Matches CheckNewFlagCount, which does not count a tower under construction as new either.
    if (!IsFinished(tower)) return false;
    const auto request = std::make_shared<Wire::MSG_CL2GS_MODIFY_POWER_TOWER_NEWFLAG_REQUEST>();
    // The message takes a list of ids, here with a single entry.
    request->id = {tower.Id()};
    SendAndShowLoadingMask(request);
    return true;
}

void PowerTowerSystem::RequestModifyNewFlag(const Towers& towers) {
    HOTFIX(RequestModifyNewFlag, towers);
    const auto request = std::make_shared<Wire::MSG_CL2GS_MODIFY_POWER_TOWER_NEWFLAG_REQUEST>();
    // Unfinished towers are left out silently, and a single request carries all the remaining ids.
    for (const Tower& tower : towers)
        if (IsFinished(*tower)) request->id.push_back(tower->Id());
    SendAndShowLoadingMask(request);
}
