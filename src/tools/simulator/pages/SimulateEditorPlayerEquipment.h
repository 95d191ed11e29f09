#pragma once

#include "tools/simulator/editor/SimulateEditorShipUI.h"

namespace SimulateEditor {

/// Selects a player's kinds of ship.
class SimulateEditorPlayerEquipment : public Engine::Component {
public:
    Engine::Field<Engine::Text> PlayerSlot{this, "PlayerSlot"};
    Engine::Field<Engine::Toggle> PlayerToggle{this, "PlayerToggle"};  ///< on while all kinds are
    Engine::FieldList<SimulateEditorShipUI> ShipUIs{this, "ShipUIs"};  ///< from GameLogic::UnitType::Submarine on

    using ShipSelected = std::function<void(int unitType, bool select)>;
    void Init(int number, ShipSelected onSelectToggle);
    /// Tells of each kind that was in the other state.
    void SelectChilds(bool select);
    void SetSelect(bool select);
    bool IsSelect() const { return PlayerToggle->IsOn(); }

private:
    void SetShipUI(int unitType, SimulateEditorShipUI& row);
    void UpdateToggle();

    ShipSelected OnSelectToggle;
};

}  // namespace SimulateEditor
