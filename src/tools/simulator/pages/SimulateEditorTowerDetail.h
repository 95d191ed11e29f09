#pragma once

#include "battle/formulas/SuppressRateBind.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace TableManager {
class TowerSetting;
}

namespace SimulateEditor {

/// What the table says of a tower.
class SimulateEditorTowerDetail : public SimulateEditorDetailBase {
public:
    /// Without a tower of this id the panel is empty.
    void ShowTowerDetail(int towerID);
    /// Fills a panel. The first lines are its heading and the attack; the bonuses are those of the tower and of the
    /// ships that it fires at.
    static void ShowAttributes(SimulateEditorDetailBase& panel, const TableManager::TowerSetting& tower,
                               const DetailLine& heading, const DetailLine& attack, const SuppressRates& bonuses,
                               const SuppressRates& bonusesOfShips);
};

}  // namespace SimulateEditor
