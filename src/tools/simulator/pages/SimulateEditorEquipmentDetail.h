#pragma once

#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

/// What a player's parts give his ships of one kind: abilities, skills and the bonus of a whole set.
class SimulateEditorEquipmentDetail : public SimulateEditorDetailBase {
public:
    Engine::Field<Engine::Text> PartSetDetail{this, "PartSetDetail"};

    /// The kind is a GameLogic::UnitType from 3 to 6.
    void ShowEquipmentDetail(int unitType, SimulatePlayerShipEquipment& playerEquipment);
    void ClearDetail();
};

}  // namespace SimulateEditor
