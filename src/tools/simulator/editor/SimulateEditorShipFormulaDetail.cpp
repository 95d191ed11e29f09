/*
 * Shows the values a ship fights with, by building a temporary SimulateShip from the id, the
 * equipment and the abilities and asking it for each formula result. Cooldown and attack range
 * come straight from the table setting. The ship is gone when the call returns, so the panels hold
 * text only and must be filled again after a change.
 */
#include "tools/simulator/editor/SimulateEditorShipFormulaDetail.h"

#include "battle/simulator/SimulateShip.h"
#include "tables/ships/ShipSettings.h"
#include "tools/simulator/editor/SimulateEditorShipDetail.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorShipFormulaDetail);

void SimulateEditorShipFormulaDetail::ShowShipFormulaDetail(int id, SimulatePlayerShipEquipment& playerEquipment,
                                                            const AbilityDict& abilityDict) {
    ClearDetail();
    const SimulateShip ship(id, 1, playerEquipment, abilityDict);
    // A ship without a setting cannot be asked for its values, and Setting() is dereferenced
    // below. The panels stay empty then.
    if (!ship.Setting()) return;
    LeftText->SetText(DetailText({{"船艦最終屬性"},
                                  {"戰鬥最大耐久: ", ship.FormulaMaxHP()},
                                  {"戰鬥防禦力: ", ship.FormulaDefense()},
                                  {"戰鬥攻擊力: ", ship.FormulaAttack()},
                                  {"冷卻時間: ", ship.Setting()->Cooldown},
                                  {"戰鬥命中: ", ship.FormulaAccuracy()},
                                  {"戰鬥迴避: ", ship.FormulaDodge()},
                                  {"戰鬥暴擊: ", ship.FormulaCritical()},
                                  {"戰鬥抗暴: ", ship.FormulaAntiCritical()},
                                  {"戰鬥暴傷率: ", ship.FormulaCriticalDamageRate()},
                                  {"戰鬥增傷率: ", ship.FormulaDARate()},
                                  {"戰鬥減傷率: ", ship.FormulaDRRate()},
                                  {"戰鬥無視防禦率: ", ship.FormulaPenetrationRate()},
                                  {"戰鬥船速: ", ship.FormulaBattleSpeed()}}));
    // Here the ship's own suppress rates go in as bonuses, where SimulateEditorShipDetail passes
    // an empty set; the two panels can therefore differ for the same ship.
    RightText->SetText(DetailText({{},
                                   {"攻擊範圍: ", ship.Setting()->AttackRange},
                                   {"戰鬥偵查力: ", ship.FormulaDetect()},
                                   {"戰鬥反偵力: ", ship.FormulaAntidetect()},
                                   {}}) +
                       SimulateEditorShipDetail::SuppressContent(ship.ShipType(), ship.GetSuppressRate()));
}

}  // namespace SimulateEditor
