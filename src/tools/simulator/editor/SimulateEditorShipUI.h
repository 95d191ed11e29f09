#pragma once

#include "engine/ui/InputField.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditorContentBase.h"

namespace SimulateEditor {

/// A fleet: the ship, how many of them, and how many times as many the main defender has. A row may lack any of its
/// widgets; the equipment page has rows for kinds of ship that can only be selected.
class SimulateEditorShipUI : public SimulateEditorContentBase {
public:
    Engine::Field<Engine::Text> ShipIndexText{this, "ShipIndexText", Engine::Unset::StaysEmpty};
    /// A drop-down list of ships, or a text.
    Engine::Field<Engine::SceneObject> ShipNameObj{this, "ShipNameObj", Engine::Unset::StaysEmpty};
    /// An input field, a text or both.
    Engine::Field<Engine::SceneObject> ShipCountObj{this, "ShipCountObj", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::InputField> FleetCountInput{this, "FleetCountInput", Engine::Unset::StaysEmpty};

    using ShipChanged = std::function<void(int shipID, int count, int fleetCount, bool select)>;
    /// The two lists belong together and outlast the row. Every change is reported.
    void Init(int fleet, std::span<const std::string> nameList, std::span<const int> idList, bool showFleetCount,
              ShipChanged onUpdateShip);
    void UpdateShip(int shipID, int count, int fleetCount, bool showFleetCount);

private:
    void Report();
    void ShowShip();
    void ShowFleetCount(bool show);

    std::span<const std::string> NameList;
    std::span<const int> IDList;
    ChoiceList _ships;
    ShipChanged _onUpdateShip;
    int _shipID = 0;
    int _shipCount = 0;
    int _fleetCount = 1;
    bool _select = false;
};

}  // namespace SimulateEditor
