/*
 * One row for a tower slot: toggle, dropdown and number input each change their own value, then
 * Report sends tower, count and selection together to the owner. UpdateTower goes the other way
 * and puts given values into the widgets. Those for index, name and count are optional, hence the
 * checks.
 */
#include "tools/simulator/pages/SimulateEditorTowerUI.h"

#include "tables/base/TowerSettings.h"
#include "tools/simulator/editor/NumberField.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerUI);

void SimulateEditorTowerUI::Init(int index, std::span<const std::string> nameList, std::span<const int> idList,
                                 TowerChanged onUpdateTower) {
    // Kept for ChooseTower: option i of the dropdown is IDList[i], so names and ids must come in
    // the same order.
    IDList = idList;
    _onUpdateTower = std::move(onUpdateTower);
    Initialize({this, [this](bool select) {
                    _select = select;
                    Report();
                }});
    if (TowerIndexText) TowerIndexText->SetText(std::to_string(index));
    if (TowerNameDropdown)
        _towers.Offer(*TowerNameDropdown, this, nameList,
                      [this](int option) { ChooseTower(IDList[std::size_t(option)]); });
    if (TowerCountInput)
        FollowNumber(*TowerCountInput, this, [this](int count) {
            _count = count;
            Report();
        });
}

void SimulateEditorTowerUI::ChooseTower(int towerID) {
    _towerID = towerID;
    const auto* const tower = TableManager::TowerSettings::Get(towerID);
    // A locked count cannot be typed, so it shows the table's number for the tower just picked.
    if (TowerCountInput && TowerCountInput->readOnly && tower) TowerCountInput->SetText(std::to_string(tower->Count));
    Report();
}

void SimulateEditorTowerUI::Report() {
    if (_onUpdateTower) _onUpdateTower(_towerID, _count, _select);
}

void SimulateEditorTowerUI::UpdateTower(int towerID, int count, bool lockInput) {
    // Both are set before the widgets, so that a report raised by SetText would carry the new
    // values.
    _towerID = towerID;
    _count = count;
    if (TowerCountInput) {
        TowerCountInput->readOnly = lockInput;
        TowerCountInput->SetText(std::to_string(count));
    }
    _towers.Show(PlaceOf(IDList, towerID), std::to_string(towerID));
}

}  // namespace SimulateEditor
