#include "tools/simulator/pages/SimulateEditorTowerFormulaDetail.h"

#include "defences/wall/TowerFormula.h"
#include "tables/base/TowerSettings.h"
#include "tools/simulator/pages/SimulateEditorTowerDetail.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerFormulaDetail);

void SimulateEditorTowerFormulaDetail::ShowTowerDetail(int towerID) {
    ClearDetail();
    const auto* const tower = TableManager::TowerSettings::Get(towerID);
    if (!tower) return;
    // The abilities that make ammunition stronger against submarines, destroyers, carriers and battleships.
    constexpr int firstOfAmmunition = 1026, lastOfAmmunition = 1029;
    SuppressRates ofAmmunition;
    for (int type = firstOfAmmunition; type <= lastOfAmmunition; ++type)
        ofAmmunition.push_back(SuppressRateBind::AllocateSelf(type, 0));
    SimulateEditorTowerDetail::ShowAttributes(*this, *tower, {"塔最終屬性"},
                                              {"建物攻擊力: ", TowerFormula::GateAttack(tower->Attack, 0, 0, 0)},
                                              ofAmmunition, _emptyBinds);
}

}  // namespace SimulateEditor
