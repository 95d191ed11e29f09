#pragma once

#include <memory>

#include "battle/simulator/SimulateDoorTower.h"
#include "tools/simulator/editor/SimulateEditorManagerBase.h"
#include "tools/simulator/pages/SimulateEditorTowerDetail.h"
#include "tools/simulator/pages/SimulateEditorTowerFormulaDetail.h"
#include "tools/simulator/pages/SimulateEditorTowerSkillDetail.h"

namespace SimulateEditor {

/// The towers of a gate, and all about the selected one. The gate of a stage has one tower, whose count is that of the
/// table.
class SimulateEditorTowerSetting : public SimulateEditorManagerBase {
public:
    Engine::Field<Engine::Dropdown> ModeDropdown{this, "ModeDropdown"};  ///< by the numbers of DoorMode
    Engine::Field<Engine::Text> SelectTowerTitle{this, "SelectTowerTitle"};
    Engine::Field<SimulateEditorTowerDetail> TowerDetail{this, "TowerDetail"};
    Engine::Field<SimulateEditorTowerFormulaDetail> TowerFormulaDetail{this, "TowerFormulaDetail"};
    Engine::Field<SimulateEditorTowerSkillDetail> TowerSkillDetail{this, "TowerSkillDetail"};

    void Init(std::shared_ptr<SimulateDoorTower> doorData);
    void ShowDetail(int towerID);

private:
    void InitItem(int index, SimulateEditorContentBase& row) override;
    void RefreshItem(int index, SimulateEditorContentBase& row) override;
    void ChangeMode(int mode);
    void UpdateTower(int index, int towerID, int count, bool select);

    std::shared_ptr<SimulateDoorTower> _doorData;
};

}  // namespace SimulateEditor
