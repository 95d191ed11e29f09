/*
 * Shows a tower with its attack run through GateAttack and with bonus entries for its ammunition.
 * The lines come from SimulateEditorTowerDetail::ShowAttributes, so this panel and the plain one
 * list the same attributes in the same order.
 */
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
    constexpr int eAmmoVsSUBSuppressRateBonus = 1026, eAmmoVsDSSuppressRateBonus = 1027;
    constexpr int eAmmoVsACSuppressRateBonus = 1028, eAmmoVsBTSuppressRateBonus = 1029;
    // One entry for each type from 1026 to 1029, allocated with 0; the ships' side gets an empty
    // list.
    SuppressRates ofAmmunition;
    for (const int type : {eAmmoVsSUBSuppressRateBonus, eAmmoVsDSSuppressRateBonus, eAmmoVsACSuppressRateBonus,
                           eAmmoVsBTSuppressRateBonus})
        ofAmmunition.push_back(SuppressRateBind::AllocateSelf(type, 0));
    SimulateEditorTowerDetail::ShowAttributes(*this, *tower, {"塔最終屬性"},
                                              {"建物攻擊力: ", TowerFormula::GateAttack(tower->Attack, 0, 0, 0)},
                                              ofAmmunition, _emptyBinds);
}

}  // namespace SimulateEditor
