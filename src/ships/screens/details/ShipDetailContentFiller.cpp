/*
 * Builds all rows of a ship's sheet once, in the constructor, and then serves them to a list by
 * index. The attributes of the fitted parts are stored first, because the row formulas read them
 * through GetValue. The rows do not follow later changes of the parts, which take a new filler.
 */
#include "ships/screens/details/ShipDetailContentFiller.h"

#include <cmath>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipAbilityFormula.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"
#include "views/forms/FormUiItem.h"

namespace {

/// EBattleShip is a "BattleShip".
std::string TypeName(EShipType type) {
    return std::string(Core::EnumName(type).substr(1));
}

// The pattern shows a rate as a percentage with at most two decimals: 0.125 becomes 12.5%.
std::string Percent(float rate) {
    return Core::FormatValue(rate, "#0.##%");
}

}  // namespace

ShipDetailContentFiller::ShipDetailContentFiller(EShipType type, int level) {
    using F = ShipAbilityFormula;
    using enum ShipAttributeType;

    const auto* const ships = GetSubsystem<ShipSystem>();
    // The id joins type and level: type 4 at level 7 is 407.
    const auto* const ship = TableManager::ShipSettings::Get(int(type) * 100 + level);
    // Leaving here keeps the rows empty, so the list gets a count of 0.
    if (!ships || !ship) return;
    // Without equipment the map stays empty, each part value is 0 and the sheet shows the ship
    // alone.
    if (const auto equipment = ships->ShipEquipment().GetShipEquipmentInfo(type))
        _partAttribute = equipment->PartModule.GetAttribute();

    const auto number = [](auto value) { return Core::FormatValue(value); };
    // The cast loses nothing, since GetValue has already dropped the fraction.
    const auto partValue = [this](ShipAttributeType kind) { return int(GetValue(kind)); };
    // Worked out ahead of the rows because both the speed and the dodge need it.
    const float battleSpeed = F::GetBattleSpeed(std::trunc(ship->Speed), GetValue(Speed), 0);

    _info = {
        {"屬性能力", "詳細說明", 1},
        {"船艦種類", TypeName(type)},
        {"等級", number(level)},
        {"每秒傷害", number(F::GetFPS(ship->Attack, partValue(Attack)))},
        {"耐久", number(F::GetMaxHp(ship->MaxHP, partValue(MaxHp), 0, 0))},
        {"防禦", number(F::GetDefense(ship->Defense, partValue(Defense), 0, 0))},
        {"航速", number(battleSpeed)},
        {"攻擊力", number(F::GetAttack(ship->Attack, partValue(Attack), 0, 0))},
        {"攻擊速度", F::GetAttackSpeed(ship->Cooldown)},
        {"命中", number(F::GetAccuracy(ship->Accuracy, partValue(Accuracy)))},
        {"迴避", number(F::GetDodge(ship->Dodge, partValue(Dodge), battleSpeed))},
        {"暴擊", number(F::GetCritical(partValue(CriticalRate)))},
        {"減傷率", Percent(F::GetDRRate(ship->DamageReduceRate, GetValue(DamageReduceRate)))},
        {"攻擊範圍", F::GetDisplayAttackRange(ship->AttackRange)},
        {"偵潛範圍", number(F::GetDetect(ship->Detect, GetValue(Detect)))},
        {"反偵範圍", number(F::GetAntidetect(ship->Antidetect, GetValue(Antidetect)))},
        {"潛艦剋制加成", Percent(F::GetSuppressRateSubmarine(ship->SuppressRateSUB, 0))},
        {"驅逐艦剋制加成", Percent(F::GetSuppressRateDestroy(ship->SuppressRateDS, 0))},
        {"航空母艦剋制加成", Percent(F::GetSuppressRateAircraft(ship->SuppressRateAC, 0))},
        {"戰列艦剋制加成", Percent(F::GetSuppressRateBattleShip(ship->SuppressRateBT, 0))},
        {"行軍速度", number(F::GetDisplayTravelSpeed(ship->Speed, GetValue(Speed)))},
        {"討伐行軍速度", number(F::GetCruiseTravelSpeed(ship->Speed, GetValue(Speed)))},
        {"工程行軍速度", number(F::GetEngineerTravelSpeed(ship->Speed, GetValue(Speed)))},
    };
}

int ShipDetailContentFiller::GetItemCount() {
    return int(_info.size());
}

// The position decides and not the row's Type, so the heading has to stay first in the rows.
int ShipDetailContentFiller::GetItemType(int index) {
    return int(index == 0 ? CellType::SubTitle : CellType::Content);
}

// The index must lie below GetItemCount, as it is not checked. A content row fills column 1 and
// falls through to column 0; a heading fills column 0 alone and leaves column 1 as it is.
void ShipDetailContentFiller::UpdateListItem(int index, int itemType, FormUiItem& row) {
    const ShipDetailInfo& info = _info[std::size_t(index)];
    switch (CellType(itemType)) {
        case CellType::Content:
            row.collumnTexts[1]->SetStringKey(info.Value);
            [[fallthrough]];
        case CellType::SubTitle:
            row.collumnTexts[0]->SetStringKey(info.Describe);
            break;
    }
}

// An attribute that no part adds counts as 0. The fraction is cut towards zero, so 12.9 gives 12
// and -12.9 gives -12.
float ShipDetailContentFiller::GetValue(ShipAttributeType kind) const {
    const auto found = _partAttribute.find(int(kind));
    return found == _partAttribute.end() ? 0 : std::trunc(found->second);
}
