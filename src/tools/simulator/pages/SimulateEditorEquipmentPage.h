#pragma once

#include <memory>

#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tools/simulator/pages/SimulateEditorPlayerEquipment.h"
#include "tools/simulator/pages/SimulateEquipmentUI.h"

namespace SimulateEditor {

/// The parts that a player mounts on each kind of ship. All selected kinds are edited at once.
class SimulateEditorEquipmentPage : public Engine::Component {
public:
    Engine::Field<Engine::Toggle> SelectAllToggle{this, "SelectAllToggle"};
    Engine::Field<SimulateEditorPlayerEquipment> PlayerEquipmentUI{this, "PlayerEquipmentUI"};
    Engine::FieldList<SimulateEquipmentUI> EquipmentUIs{this, "EquipmentUIs"};  ///< by slot

    void Init(std::shared_ptr<SimulatePlayerShipEquipment> equipmentData);
    /// Selects all kinds of ship, or none.
    void SelectChilds(bool select) { PlayerEquipmentUI->SetSelect(select); }
    void RefreshEquipmentUI();
    void UpdateToggle();

    void OnEnabled() override;

private:
    void SelectShip(int unitType, bool select);
    /// The slots of the selected kinds; -1 stands for a field in which they differ.
    std::vector<SimulateEquipment> MergedSlots() const;
    void RefreshShipEquipment(const std::vector<SimulateEquipment>& slots);
    using SlotChanged = std::function<void(int index, SimulateEquipment slot)>;
    void SetEquipmentUI(int index, SimulateEquipment slot, SimulateEquipmentUI& editor, SlotChanged onUpdate);
    void WriteSlot(int index, const SimulateEquipment& slot);

    std::shared_ptr<SimulatePlayerShipEquipment> _equipmentData;
    std::vector<int> _selectShipList;  ///< the first one decides which parts are offered
};

}  // namespace SimulateEditor
