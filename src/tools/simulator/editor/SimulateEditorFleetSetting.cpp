/*
 * Shows a player's fleets as rows, and the ship of the selected row in the detail panels. A row
 * reports its values to UpdateShip, which writes them to the player data and, if the row is
 * selected, goes on to ShowDetail. Refresh runs the other way, from the data to the selected row
 * and the panels.
 */
#include "tools/simulator/editor/SimulateEditorFleetSetting.h"

#include "battle/units/settings/BaseShipSetting.h"
#include "core/types/Format.h"
#include "tables/ships/ShipSettings.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/editor/SimulateEditorShipUI.h"
#include "tools/simulator/pages/SimulateEditorEquipmentDetail.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorFleetSetting);

void SimulateEditorFleetSetting::Init(std::shared_ptr<SimulatePlayerData> playerData, bool mainDefender) {
    _playerData = std::move(playerData);
    _mainDefender = mainDefender;
    Initialize(
        1, mainDefender ? s_defenderMaxCount : SimulatePlayerData::MAX_FLEET, _playerData->FleetCount,
        [this](int count) { _playerData->FleetCount = count; },
        [this] {
            _playerData->ClearShipData();
            Refresh();
        });
    // Comes after Initialize, because a row that is still selected while the rows are refreshed
    // can report to UpdateShip and fill the panels again.
    _showShipID = 0;
    SelectShipTitle->SetText({});
    ShipDetail->ClearDetail();
    EquipmentDetail->ClearDetail();
    FormulaDetail->ClearDetail();
}

void SimulateEditorFleetSetting::InitItem(int fleet, SimulateEditorContentBase& row) {
    // The callback holds the fleet number but not the player, so a row made once also serves the
    // players of later Init calls through _playerData.
    static_cast<SimulateEditorShipUI&>(row).Init(fleet, SimulateEditor::ShipNameList(), SimulateEditor::ShipIDList(),
                                                 _mainDefender,
                                                 [this, fleet](auto... values) { UpdateShip(fleet, values...); });
}

void SimulateEditorFleetSetting::RefreshItem(int fleet, SimulateEditorContentBase& row) {
    const auto found = _playerData->ShipDataDict.find(fleet);
    // A fleet without a record is shown with default values. The copy stays valid if the row
    // reports back while it is being shown and ShipDataDict changes.
    const SimulateShip ship = found == _playerData->ShipDataDict.end() ? SimulateShip() : found->second;
    static_cast<SimulateEditorShipUI&>(row).UpdateShip(ship.ID, ship.Count, ship.FleetCount, _mainDefender);
}

void SimulateEditorFleetSetting::UpdateShip(int fleet, int shipID, int count, int fleetCount, bool select) {
    // A row that this player does not have still shows a fleet of the one before.
    if (fleet > (_mainDefender ? s_defenderMaxCount : SimulatePlayerData::MAX_FLEET)) return;
    _playerData->UpdateShipData(fleet, shipID, count, fleetCount);
    // The values of an unselected row are stored too, but they must not replace the title and the
    // panels of the selected one.
    if (!select) return;
    SelectShipTitle->SetText(
        Core::Format("{0} {1}", fleet, NameOf(SimulateEditor::ShipNameList(), SimulateEditor::ShipIDList(), shipID)));
    ShowDetail(shipID);
}

void SimulateEditorFleetSetting::Refresh() {
    SimulateEditorManagerBase::Refresh();
    ShowDetail(_showShipID);
}

void SimulateEditorFleetSetting::ShowDetail(int shipID) {
    // Kept so that Refresh can show the same ship again after the equipment or the abilities have
    // changed.
    _showShipID = shipID;
    SimulatePlayerShipEquipment& equipment = _playerData->ShipEquipment;
    ShipDetail->ShowShipDetail(shipID, equipment);
    // An id that is not in the table has no ship type, hence no unit type whose equipment could be
    // shown.
    if (const auto* const ship = TableManager::ShipSettings::Get(shipID))
        EquipmentDetail->ShowEquipmentDetail(int(GameLogic::BaseShipSetting::GetUnitTypeByShipType(ship->Type)),
                                             equipment);
    else
        EquipmentDetail->ClearDetail();
    FormulaDetail->ShowShipFormulaDetail(shipID, equipment, _playerData->GetPlayerAbilityDict());
}

}  // namespace SimulateEditor
