/*
 * Edits the towers of one gate, row by row, directly in the shared SimulateDoorTower. Init sets up
 * the rows and ends in ChangeMode, which decides whether they are free to edit or follow the
 * table. A change in a row comes back through UpdateTower, which stores it and, for the selected
 * row, fills the title and the detail panels. The rows are cast without a check, so each must be a
 * SimulateEditorTowerUI.
 */
#include "tools/simulator/pages/SimulateEditorTowerSetting.h"

#include "core/types/Format.h"
#include "tables/base/TowerSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/pages/SimulateEditorTowerUI.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerSetting);

void SimulateEditorTowerSetting::Init(std::shared_ptr<SimulateDoorTower> doorData) {
    _doorData = std::move(doorData);
    Initialize(
        1, SimulateDoorTower::MAX_TOWER, _doorData->TowerCount, [this](int count) { _doorData->TowerCount = count; },
        [this] {
            _doorData->ClearTower();
            Refresh();
        });
    SelectTowerTitle->SetText({});
    // Id 0 stands for an empty slot; each panel clears itself first, so details of the gate shown
    // before disappear.
    ShowDetail(0);
    // The rows follow the mode even if it is that of the player before.
    const int mode = int(_doorData->Mode);
    // Cleared before SetValue, so that a listener from an earlier Init does not run on it.
    ModeDropdown->onValueChanged.Clear();
    ModeDropdown->SetValue(mode);
    ModeDropdown->onValueChanged.Add(this, &SimulateEditorTowerSetting::ChangeMode);
    ChangeMode(mode);
}

void SimulateEditorTowerSetting::ChangeMode(int mode) {
    _doorData->Mode = DoorMode(mode);
    const bool isOfStage = _doorData->Mode == DoorMode::PVE;
    if (!isOfStage && _doorData->Mode != DoorMode::Player) return;
    // TowerCount is only read here, so a gate of 3 towers passes 1 in PVE mode and 3 again back in
    // Player mode.
    HideContentItem(isOfStage ? 1 : _doorData->TowerCount);
    CountDropdown->GetObject().SetActive(!isOfStage);
    DefaultButton->GetObject().SetActive(!isOfStage);
    if (!isOfStage) return RefreshContentItem();
    // Fills and locks all rows, not just the first, so FindItem must have one for each index up to
    // MAX_TOWER. The count shown is the table's, or 0 without a tower.
    for (int index = 1; index <= SimulateDoorTower::MAX_TOWER; ++index) {
        const auto tower = _doorData->TowerDict.find(index);
        const int towerID = tower == _doorData->TowerDict.end() ? 0 : tower->second.TowerID;
        const auto* const setting = TableManager::TowerSettings::Get(towerID);
        static_cast<SimulateEditorTowerUI*>(FindItem(index))->UpdateTower(towerID, setting ? setting->Count : 0, true);
    }
}

void SimulateEditorTowerSetting::InitItem(int index, SimulateEditorContentBase& row) {
    static_cast<SimulateEditorTowerUI&>(row).Init(index, SimulateEditor::TowerNameList(), SimulateEditor::TowerIDList(),
                                                  [this, index](auto... values) { UpdateTower(index, values...); });
}

void SimulateEditorTowerSetting::RefreshItem(int index, SimulateEditorContentBase& row) {
    const auto found = _doorData->TowerDict.find(index);
    const SimulateTower tower = found == _doorData->TowerDict.end() ? SimulateTower() : found->second;
    static_cast<SimulateEditorTowerUI&>(row).UpdateTower(tower.TowerID, tower.Count, false);
}

void SimulateEditorTowerSetting::UpdateTower(int index, int towerID, int count, bool select) {
    _doorData->SetTower(index, towerID, count);
    if (!select) return;
    SelectTowerTitle->SetText(Core::Format(
        "{0} {1}", index, NameOf(SimulateEditor::TowerNameList(), SimulateEditor::TowerIDList(), towerID)));
    ShowDetail(towerID);
}

void SimulateEditorTowerSetting::ShowDetail(int towerID) {
    TowerDetail->ShowTowerDetail(towerID);
    TowerFormulaDetail->ShowTowerDetail(towerID);
    TowerSkillDetail->ShowTowerSkillDetail(towerID);
}

}  // namespace SimulateEditor
