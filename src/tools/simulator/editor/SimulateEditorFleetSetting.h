/*
 * Connects the fleet list of one player with the panels about a ship. The overrides supply the
 * base list with rows, while UpdateShip and ShowDetail carry a row's values to the data and the
 * panels. Init has to come first, since the other methods read _playerData.
 */
#pragma once

#include <memory>

#include "battle/simulator/SimulatePlayerData.h"
#include "engine/ui/Text.h"
#include "tools/simulator/editor/SimulateEditorManagerBase.h"
#include "tools/simulator/editor/SimulateEditorShipDetail.h"
#include "tools/simulator/editor/SimulateEditorShipFormulaDetail.h"

namespace SimulateEditor {

class SimulateEditorEquipmentDetail;

/// The fleets of a player, and all about the ship of the selected one.
class SimulateEditorFleetSetting : public SimulateEditorManagerBase {
public:
    /// Of the main defender; all others have SimulatePlayerData::MAX_FLEET.
    static constexpr int s_defenderMaxCount = 100;

    Engine::Field<Engine::Text> SelectShipTitle{this, "SelectShipTitle"};
    Engine::Field<SimulateEditorShipDetail> ShipDetail{this, "ShipDetail"};
    Engine::Field<SimulateEditorEquipmentDetail> EquipmentDetail{this, "EquipmentDetail"};
    Engine::Field<SimulateEditorShipFormulaDetail> FormulaDetail{this, "FormulaDetail"};

    void Init(std::shared_ptr<SimulatePlayerData> playerData, bool mainDefender);
    void Refresh() override;
    void ShowDetail(int shipID);

private:
    void InitItem(int fleet, SimulateEditorContentBase& row) override;
    void RefreshItem(int fleet, SimulateEditorContentBase& row) override;
    // Receives what a row reports; select tells whether the title and the panels should follow.
    void UpdateShip(int fleet, int shipID, int count, int fleetCount, bool select);

    std::shared_ptr<SimulatePlayerData> _playerData;
    // The ship that ShowDetail showed last; Init sets it back to 0.
    int _showShipID = 0;
    bool _mainDefender = false;
};

}  // namespace SimulateEditor
