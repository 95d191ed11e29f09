#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "ships/IShipInfoComponent.h"
#include "tables/ships/ShipTypes.h"
#include "ui/binding/InvokeEvents.h"

class CollapseSection;
class PartEquipSlot;
class PartInfoBind;

/// One slot of a type of ship: the part that is equipped there, and a list of the player's other parts that fit. It
/// asks for a change by ShipyardEquipEvent.
class PartSetSelector : public BaseComponent, public IShipInfoComponent {
public:
    void SetShipInfo(std::shared_ptr<ShipSetInfo> ship) override;
    void RefreshAll();
    /// Opens the list.
    void OnExpand();
    /// The list has closed: what it showed counts as read.
    void OnCollapse();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    using Part = std::shared_ptr<PartInfoBind>;

    void ShowOptions();
    void OnMainSlotClick(PartEquipSlot& slot);
    void OnSubSlotClick(PartEquipSlot& slot);

    Engine::Field<EPartType> _partType{this, "_partType"};
    Engine::Field<PartEquipSlot> _selectedSlot{this, "_selectedSlot"};
    Engine::FieldList<PartEquipSlot> _optionSlots{this, "_optionSlots"};
    Engine::Field<CollapseSection> _collapseSecion{this, "_collapseSecion"};
    // There are parts, and none of them is equipped.
    BoolInvokeEvent _isEquipUnused{this, "_isEquipUnused"};
    StringInvokeEvent _equipNum{this, "_equipNum"};

    EShipType _lastShipType = EShipType::EAll;
    Part _selectedPart;           ///< the one that is equipped, or null
    std::vector<Part> _partList;  ///< a null one at its head stands for taking off the equipped one
};
