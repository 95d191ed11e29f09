#pragma once

#include <memory>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "tables/ships/ShipTypes.h"

class PartInfoBind;

/// The list of ship parts changed.
EVENT(NotifyPartRefresh);

/// Parts were crafted.
EVENT(NotifyCraftPartDone, (std::vector<std::shared_ptr<PartInfoBind>>)newParts);

/// A part's read mark, quality or level was updated.
EVENT(NotifyLockStateRefresh);

/// Parts were marked as read.
EVENT_MADE_BY(Alloc, OnPartReadResponse);

enum class ShipyardEquipBehaviourType { View = 0, Equip = 1, Unequip = 2 };

/// A slot of the shipyard's part selector was clicked.
class ShipyardEquipEvent : public CommonUtility::EventSystem::EventBase<ShipyardEquipEvent> {
    using Made = CommonUtility::EventSystem::Counted<ShipyardEquipEvent>;
    using Part = std::shared_ptr<PartInfoBind>;

public:
    ShipyardEquipBehaviourType BehaviourType = ShipyardEquipBehaviourType::View;
    Part PartInfo;

    static Made ViewPartInfo(Part part) { return Allocate(ShipyardEquipBehaviourType::View, std::move(part)); }
    static Made EquipPart(Part part) { return Allocate(ShipyardEquipBehaviourType::Equip, std::move(part)); }
    static Made UnequipPart(Part part) { return Allocate(ShipyardEquipBehaviourType::Unequip, std::move(part)); }

private:
    static Made Allocate(ShipyardEquipBehaviourType behaviourType, Part part);
};

/// The equipment screen turned to another ship type.
EVENT(RefreshEquipPanelEvent, (EShipType)Type, (int)PageNumber);

/// The equipment screen must show the model of another ship type.
EVENT(ShipLookRefreshEvent, (EShipType)Type);

/// The player wants the part in a slot removed.
EVENT(RemovePartEvent, (int)SlotIndex);
