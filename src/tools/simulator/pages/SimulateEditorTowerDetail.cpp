/*
 * Writes a tower's table values into the two texts of a panel. ShowTowerDetail clears its own
 * panel first, so an unknown id leaves it empty, and calls ShowAttributes without bonuses.
 * ShowAttributes is static and takes the panel, heading, attack line and bonuses as arguments,
 * since the formula panel fills its texts with it too.
 */
#include "tools/simulator/pages/SimulateEditorTowerDetail.h"

#include "battle/formulas/BattleFormula.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerDetail);

void SimulateEditorTowerDetail::ShowTowerDetail(int towerID) {
    ClearDetail();
    const SuppressRates& none = SimulateEditor::s_emptyBinds();
    if (const auto* const tower = TableManager::TowerSettings::Get(towerID))
        ShowAttributes(*this, *tower, {"塔屬性"}, {"攻擊力: ", tower->Attack}, none, none);
}

// Replaces both texts in full. The attack comes in as a finished line because one caller shows the
// table's number and the other a computed one.
void SimulateEditorTowerDetail::ShowAttributes(SimulateEditorDetailBase& panel, const TableManager::TowerSetting& tower,
                                               const DetailLine& heading, const DetailLine& attack,
                                               const SuppressRates& bonuses, const SuppressRates& bonusesOfShips) {
    // Both bonus lists are passed for each type of ship; the type's number tells GetSuppressRate
    // which rate is asked for.
    const auto against = [&](EShipType ship) {
        return GameLogic::BattleFormula::GetSuppressRate(tower.Suppress, bonuses, int(ship), bonusesOfShips);
    };
    panel.LeftText->SetText(DetailText({heading,
                                        {"最大耐久: ", tower.MaxHP},
                                        attack,
                                        {"防禦力: ", tower.Defence},
                                        {"命中: ", tower.Accuracy},
                                        {"迴避: ", tower.Dodge},
                                        {"暴擊: ", tower.Critical},
                                        {"抗暴: ", tower.AntiCritical},
                                        {"暴傷率: ", tower.CriticalDamageRate},
                                        {"增傷率: ", tower.DamageAddRate},
                                        {"減傷率: ", tower.DamageReduceRate},
                                        {"無視防禦率: ", tower.PenetrationRate},
                                        {"冷卻時間: ", tower.Cooldown}}));
    // Paired with the left list entry by entry: the first {} faces the heading, AttackRange faces
    // MaxHP and Detect the attack. The next two {} set the four rates apart, so an entry added on
    // one side shifts the pairing.
    panel.RightText->SetText(DetailText({{},
                                         {"攻擊範圍: ", tower.AttackRange},
                                         {"潛艦偵察力: ", tower.Detect},
                                         {},
                                         {},
                                         {"彈藥對潛艦剋制率: ", against(EShipType::ESubmarine)},
                                         {"彈藥對驅逐艦剋制率: ", against(EShipType::EDestroyer)},
                                         {"彈藥對航母艦剋制率: ", against(EShipType::EAircraftCarrier)},
                                         {"彈藥對戰列艦剋制率: ", against(EShipType::EBattleShip)}}));
}

}  // namespace SimulateEditor
