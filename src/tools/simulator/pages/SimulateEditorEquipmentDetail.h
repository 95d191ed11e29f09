#pragma once

#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

/// What a player's parts give his ships of one kind.
class SimulateEditorEquipmentDetail : public SimulateEditorDetailBase {
public:
    /// The kind is a GameLogic::UnitType from 3 to 6.
    void ShowEquipmentDetail(int unitType, SimulatePlayerShipEquipment& playerEquipment);
};

}  // namespace SimulateEditor
