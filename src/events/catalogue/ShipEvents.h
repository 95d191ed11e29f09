#pragma once

#include <cstdint>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "ships/parts/EquipInfo.h"

enum class EArmyState : std::int32_t;

/// Ships changed their state or number. The sender names the states that were touched.
class NotifyShipRefreshEvent : public CommonUtility::EventSystem::EventBase<NotifyShipRefreshEvent> {
public:
    static CommonUtility::EventSystem::Counted<NotifyShipRefreshEvent> Allocate();

    void AddAmryStateChange(EArmyState changedState);
    bool IsArmyChanged(EArmyState changedState) const;

private:
    std::vector<EArmyState> _changeArmyStates;
};

/// The ships and their equipment are loaded.
EVENT(OnShipSystemReadyEvent);

// Requests about ships that succeeded; a failed one sends nothing.
EVENT(RequestProduceShipEvent, (bool)IsSuccess);
EVENT(RequestUpgradeShipEvent, (bool)IsSuccess);
EVENT(RequestDestroyShipEvent, (bool)IsSuccess);
EVENT(RequestCancelScheduleEvent, (bool)IsSuccess);
EVENT(RequestHideShipEvent, (bool)IsSuccess);
EVENT(RequestCancelHideShipEvent, (bool)IsSuccess);

/// The equipment of all ship types was loaded.
EVENT(RefreshAllEquip);

/// A part was equipped on a ship type or removed from it.
EVENT(RefreshEquipPartEvent, (::EquipInfo)EquipInfo);
