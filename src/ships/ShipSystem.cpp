// The subsystem's life, and the ships.

#include "ships/ShipSystem.h"

#include "app/subsystems/SubsystemClasses.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "net/messages/Message.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"

REGISTER_SUBSYSTEM(ShipSystem);

// Both subsystems are named as dependencies because ship figures come from the tables and shipyard
// work refers to schedules.
ShipSystem::ShipSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
}

void ShipSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&ShipSystem::OnShipInfo);
    Handle(&ShipSystem::OnEquipment);
    Handle(&ShipSystem::OnEquip);
    Handle(&ShipSystem::OnProduceShip);
    Handle(&ShipSystem::OnUpgradeShip);
    Handle(&ShipSystem::OnCancelSchedule);
    Handle(&ShipSystem::OnShipUpdate);
    Handle(&ShipSystem::OnHideShip);
    Handle(&ShipSystem::OnCancelHideShip);
    Handle(&ShipSystem::OnDestroyShip);
    Handle(&ShipSystem::OnRepairShip);
    Handle(&ShipSystem::OnRepairInstantFinish);
    Handle(&ShipSystem::OnRepairCancel);
    Handle(&ShipSystem::OnDestroyDamagedShip);
    Handle(&ShipSystem::OnRepairFinishAtOnce);
    usedEventSystem().RegisterListenerWithObject(&ShipSystem::OnRecvDueScheduleEvent, this);
}

void ShipSystem::OnDetached() {
    HOTFIX(OnDetached);
    // Ends the registration made in OnAttached, so the event system keeps no listener that points
    // to this object.
    usedEventSystem().UnregisterAll(this);
}

void ShipSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Lets DoInitProcess send its requests again on the new connection.
    _initialized = false;
    _shipEquipment.DropAllTempParts();  // their answers went with the last connection
}

void ShipSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

bool ShipSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The exchange sets the flag and yields its old value, so only the first call after a
    // connection sends the requests. The result is false either way; readiness is reported by
    // CheckReady once the answers are in.
    if (std::exchange(_initialized, true)) return false;
    RequestShipInfo();
    RequestEquipment();
    return false;
}

// Neither flag is ever cleared, so after a reconnection the first of the two answers is enough.
void ShipSystem::CheckReady() {
    // Once both flags are set, each further call passes this test and sends the ready event again,
    // so listeners must cope with more than one.
    if (!_isShipReady || !_isEquipmentReady) return;
    SetReady(true);
    usedEventSystem().SendEvent(OnShipSystemReadyEvent::Allocate());
}

void ShipSystem::RequestShipInfo() {
    HOTFIX(RequestShipInfo);
    Load<Wire::MSG_CL2GS_SHIP_INFO_REQUEST>();
}

void ShipSystem::OnShipInfo(const Wire::MSG_GS2CL_SHIP_INFO_RESPONSE& response) {
    HOTFIX(OnShipInfo, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        const auto refresh = NotifyShipRefreshEvent::Allocate();
        // All sets are emptied before any is filled, because UpdateShipSet touches only the ids it
        // is given and ships absent from the answer would otherwise remain. Each state is reported
        // as changed, even one that stays empty.
        for (std::size_t state = 0; state < Sets().size(); ++state) {
            Sets()[state]->Clear();
            refresh->AddAmryStateChange(EArmyState(state));
        }
        _shipyardScheduleQueues.clear();
        for (const auto& army : response.shipData) UpdateShips(*army);
        for (const auto& work : response.scheduleInfo)
            AddWork(work->nSpaceId, work->nShipId, work->nCount, work->nScheduleUniqueId);
        // Sent after the sets and the shipyard queues are filled, so that listeners do not read
        // them half built.
        usedEventSystem().SendEvent(refresh);
    }
    // Also set when the request failed, so an error does not hold back readiness; the sets then
    // keep what they had.
    _isShipReady = true;
    CheckReady();
}

void ShipSystem::OnShipUpdate(const Wire::MSG_GS2CL_SHIP_UPDATE_NOTIFY& notify) {
    HOTFIX(OnShipUpdate, notify);
    if (notify.shipVariation.empty()) return;
    const auto refresh = NotifyShipRefreshEvent::Allocate();
    for (const auto& army : notify.shipVariation) {
        UpdateShips(*army);
        refresh->AddAmryStateChange(EArmyState(army->state.Value()));
    }
    usedEventSystem().SendEvent(refresh);
}

// The position in this array is the value of EArmyState, so the order must match that enum.
// OnShipInfo and UpdateShips both index by it.
std::array<ShipSet*, 7> ShipSystem::Sets() {
    return {&_shipSet,       &_shipInUpgradeSet, &_shipDamaged, &_shipRepairing,
            &_shipInShelter, &_shipOutside,      &_shipBattling};
}

void ShipSystem::UpdateShips(const Wire::ShipArmyInfo& army) {
    const auto state = std::size_t(army.state.Value());
    // An unknown state is ignored. A negative one becomes a huge number in the unsigned cast, so
    // this single comparison catches it too.
    if (state >= Sets().size()) return;
    // The counts are new totals, not differences: 5 sets the stack to 5, and 0 removes it.
    for (const auto& ships : army.shipData) Sets()[state]->UpdateShipSet(ships->nShipId, ships->nCount);
}

int ShipSystem::ShipPower() const {
    HOTFIX(ShipPower);
    std::int64_t power = 0;
    // Damaged ships, ships under repair and those in _shipOutside do not count towards the power.
    for (const ::ShipSet* const set : {&_shipSet, &_shipInUpgradeSet, &_shipInShelter, &_shipBattling})
        for (const auto& [shipId, stack] : *set) power += stack->Power();
    return Core::Saturate(power);
}
