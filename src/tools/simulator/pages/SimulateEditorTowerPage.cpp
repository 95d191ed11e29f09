#include "tools/simulator/pages/SimulateEditorTowerPage.h"

#include "engine/object/ComponentClass.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerPage);

void SimulateEditorTowerPage::Init(std::shared_ptr<SimulateDoorTower> doorData) {
    _doorData = std::move(doorData);
}

}  // namespace SimulateEditor
