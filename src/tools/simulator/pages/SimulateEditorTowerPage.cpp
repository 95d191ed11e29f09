/*
 * Passes the gate on to UITowerSetting and redraws it; Refresh does nothing until Init has
 * supplied a gate.
 */
#include "tools/simulator/pages/SimulateEditorTowerPage.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerPage);

void SimulateEditorTowerPage::Init(std::shared_ptr<SimulateDoorTower> doorData) {
    _doorData = std::move(doorData);
    UITowerSetting->Init(_doorData);
}

void SimulateEditorTowerPage::Refresh() {
    if (_doorData) UITowerSetting->Refresh();
}

}  // namespace SimulateEditor
