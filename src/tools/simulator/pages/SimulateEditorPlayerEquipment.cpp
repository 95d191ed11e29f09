/*
 * Keeps a row of toggles, one for each kind of ship, in step with a single toggle for all of them.
 * A change in a row updates PlayerToggle and goes to the callback; PlayerToggle, or SetSelect from
 * outside, sets the rows and reports those that change.
 */
#include "tools/simulator/pages/SimulateEditorPlayerEquipment.h"

#include "battle/UnitType.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "ui/toggles/ToggleExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorPlayerEquipment);

namespace {

// Needs the enum numbers to follow the order of the rows: row 2 is Submarine plus 2.
int UnitTypeOfRow(std::size_t row) {
    return int(GameLogic::UnitType::Submarine) + int(row);
}

}  // namespace

void SimulateEditorPlayerEquipment::Init(int number, ShipSelected onSelectToggle) {
    PlayerSlot->SetText(std::to_string(number));
    OnSelectToggle = std::move(onSelectToggle);
    PlayerToggle->onValueChanged.Clear();
    PlayerToggle->onValueChanged.Add(this, &SimulateEditorPlayerEquipment::SelectChilds);
    for (std::size_t i = 0; i < ShipUIs.Size(); ++i) SetShipUI(UnitTypeOfRow(i), *ShipUIs[i]);
}

void SimulateEditorPlayerEquipment::SetShipUI(int unitType, SimulateEditorShipUI& row) {
    constexpr int noFleet = 0;
    constexpr bool showFleetCount = false;
    row.Init(noFleet, SimulateEditor::ShipNameList(), SimulateEditor::ShipIDList(), showFleetCount,
             [this, unitType](int, int, int, bool select) {
                 // The toggle comes first, as the equipment page reads IsSelect in the callback.
                 UpdateToggle();
                 OnSelectToggle(unitType, select);
             });
}

void SimulateEditorPlayerEquipment::SelectChilds(bool select) {
    for (std::size_t i = 0; i < ShipUIs.Size(); ++i) {
        // The equipment page adds a kind for each report of true, so a row already in that state
        // must not be reported again.
        if (ShipUIs[i]->IsSelect() == select) continue;
        ShipUIs[i]->SetSelect(select);
        if (OnSelectToggle) OnSelectToggle(UnitTypeOfRow(i), select);
    }
}

void SimulateEditorPlayerEquipment::SetSelect(bool select) {
    ToggleExtensionMethods::SelectWithoutEvent(*PlayerToggle, select);
    SelectChilds(select);
}

void SimulateEditorPlayerEquipment::UpdateToggle() {
    bool all = true;
    for (const auto& row : ShipUIs) all = all && row->IsSelect();
    // The event would run SelectChilds and force all rows into the same state.
    if (IsSelect() != all) ToggleExtensionMethods::SelectWithoutEvent(*PlayerToggle, all);
}

}  // namespace SimulateEditor
