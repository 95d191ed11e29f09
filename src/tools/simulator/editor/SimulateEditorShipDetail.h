#pragma once

#include "battle/formulas/SuppressRateBind.h"
#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

/// What the table says of a ship, with what the player's parts add.
class SimulateEditorShipDetail : public SimulateEditorDetailBase {
public:
    /// Without a ship of this id the panel is empty.
    void ShowShipDetail(int id, SimulatePlayerShipEquipment& playerEquipment);
    /// "最大耐久: 3000+120".
    static std::string ShipDetailContent(std::string_view title, float shipValue, float equipmentValue);
    /// How strongly the ship suppresses each kind of ship, and is suppressed by it.
    static std::string SuppressContent(int shipType, const SuppressRates& bonuses);
};

}  // namespace SimulateEditor
