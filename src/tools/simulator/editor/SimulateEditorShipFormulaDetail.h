#pragma once

#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

/// With what a ship fights, once parts and captains are counted.
class SimulateEditorShipFormulaDetail : public SimulateEditorDetailBase {
public:
    /// Without a ship of this id the panel is empty.
    void ShowShipFormulaDetail(int id, SimulatePlayerShipEquipment& playerEquipment, const AbilityDict& abilityDict);
};

}  // namespace SimulateEditor
