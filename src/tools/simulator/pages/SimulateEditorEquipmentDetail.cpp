#include "tools/simulator/pages/SimulateEditorEquipmentDetail.h"

#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorEquipmentDetail);

void SimulateEditorEquipmentDetail::ShowEquipmentDetail(int unitType, SimulatePlayerShipEquipment& playerEquipment) {
    ClearDetail();
    playerEquipment.RefreshAbility();
    LeftText->SetText(SimulateEditor::GetEquipAttrString(playerEquipment.EquipmentAbilityDict[unitType]));
}

}  // namespace SimulateEditor
