#include "tools/simulator/pages/SimulateEditorEquipmentPage.h"

#include "engine/object/ComponentClass.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorEquipmentPage);

void SimulateEditorEquipmentPage::Init(std::shared_ptr<SimulatePlayerShipEquipment> equipmentData) {
    _equipmentData = std::move(equipmentData);
}

}  // namespace SimulateEditor
