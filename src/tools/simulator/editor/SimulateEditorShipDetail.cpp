/*
 * Fills two text panels with a ship's table values, adding beside each attribute what the player's
 * equipment gives. ShowShipDetail clears the panels, looks the ship up and has the equipment
 * recompute its abilities before reading them. The two static helpers only build strings, so the
 * formula panel can use SuppressContent with its own bonuses.
 */
#include "tools/simulator/editor/SimulateEditorShipDetail.h"

#include "battle/formulas/BattleFormula.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "ships/ShipAbilities.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorShipDetail);

// A bonus of 0 or less is left out with its plus sign, so 3000 and 0 give only the title and 3000.
std::string SimulateEditorShipDetail::ShipDetailContent(std::string_view title, float shipValue, float equipmentValue) {
    return equipmentValue > 0 ? Core::Format("{0}{1}+{2}\n", title, shipValue, equipmentValue)
                              : Core::Format("{0}{1}\n", title, shipValue);
}

// Both lambdas ask the same formula with the two sides swapped: the first pair of arguments is the
// suppressing side, the second the suppressed one. The other side has no bonuses, so only this
// ship's own count.
std::string SimulateEditorShipDetail::SuppressContent(int shipType, const SuppressRates& bonuses) {
    const SuppressRates& none = SimulateEditor::s_emptyBinds();
    const auto against = [&](EShipType other) {
        return GameLogic::BattleFormula::GetSuppressRate(shipType, bonuses, int(other), none);
    };
    const auto by = [&](EShipType other) {
        return GameLogic::BattleFormula::GetSuppressRate(int(other), none, shipType, bonuses);
    };
    return DetailText({{"對潛艦剋制率: ", against(EShipType::ESubmarine)},
                       {"對驅逐艦剋制率: ", against(EShipType::EDestroyer)},
                       {"對航母艦剋制率: ", against(EShipType::EAircraftCarrier)},
                       {"對戰列艦剋制率: ", against(EShipType::EBattleShip)},
                       {"被潛艦剋制率: ", by(EShipType::ESubmarine)},
                       {"被驅逐艦剋制率: ", by(EShipType::EDestroyer)},
                       {"被航母艦剋制率: ", by(EShipType::EAircraftCarrier)},
                       {"被戰列艦剋制率: ", by(EShipType::EBattleShip)}});
}

void SimulateEditorShipDetail::ShowShipDetail(int id, SimulatePlayerShipEquipment& playerEquipment) {
    ClearDetail();
    const auto* const ship = id == 0 ? nullptr : TableManager::ShipSettings::Get(id);
    // The panels are already cleared here, so id 0 or an id missing from the table leaves nothing
    // of the previous ship.
    if (!ship) return;
    using namespace EAbilityType;
    // Must come before the first GetAbility below, which reads what this call works out.
    playerEquipment.RefreshAbility();
    const int kind = int(GameLogic::BaseShipSetting::GetUnitTypeByShipType(ship->Type));
    // Abilities are looked up by the unit type that belongs to the ship type, not by the ship type
    // itself.
    const auto attribute = [&](std::string_view title, auto value, int ability) {
        return ShipDetailContent(title, float(value), playerEquipment.GetAbility(kind, ability));
    };
    LeftText->SetText(DetailText({{"船艦屬性"}, {"等級: ", ship->Level}}) +
                      attribute("最大耐久: ", ship->MaxHP, eMaxHP) + attribute("防禦力: ", ship->Defense, eDefense) +
                      attribute("攻擊力: ", ship->Attack, eAttack) + DetailText({{"冷卻時間: ", ship->Cooldown}}) +
                      attribute("命中: ", ship->Accuracy, eAccuracy) + attribute("迴避: ", ship->Dodge, eDodge) +
                      attribute("船速: ", ship->Speed, eSpeed) +
                      DetailText({{"轉向角度: ", ship->SteerAngle, "{0}{1}"}}));
    // The empty first entry takes the place that the heading has on the left. The suppress rates
    // are given without bonuses, as this panel shows the bare ship.
    RightText->SetText(DetailText({{}, {"攻擊範圍: ", ship->AttackRange}}) +
                       attribute("潛艦偵查力: ", ship->Detect, eDetect) +
                       attribute("反潛艦偵查力: ", ship->Antidetect, eAntidetect) + "\n" +
                       SuppressContent(ship->Type, SimulateEditor::s_emptyBinds()));
}

}  // namespace SimulateEditor
