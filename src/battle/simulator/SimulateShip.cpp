/*
 * Works out the combat values of one fleet from its row in the ship table and the abilities of its
 * equipment and captains. The constructor that takes equipment refreshes it and copies the sums
 * for the ship's own kind; the other leaves all abilities empty. Each formula method then gathers
 * the table column and the summed abilities and hands them to ShipAbilityFormula, which does the
 * arithmetic. Nothing is cached, so a value is worked out anew at each call.
 */
#include "battle/simulator/SimulateShip.h"

#include <algorithm>

#include "battle/formulas/ArmyBind.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "core/types/ToInteger.h"
#include "ships/ShipAbilities.h"
#include "ships/ShipAbilityFormula.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/ShipTypes.h"

namespace SimulateEditor {

using TableManager::ShipSetting;
using namespace EAbilityType;

namespace {

// The share that goes with a flat ability is stored under the same type, moved up by one shift.
constexpr int BonusOf(int type) {
    return type + EAbilityType::BONUS_SHIFT;
}

// A second share, two shifts up, which the formulas for attack, defense and hit points take as a
// separate argument.
constexpr int TotalBonusOf(int type) {
    return type + 2 * EAbilityType::BONUS_SHIFT;
}

float Find(const AbilityDict& abilities, int type) {
    const auto found = abilities.find(type);
    return found == abilities.end() ? 0 : found->second;
}

// Returns a copy, so the ship keeps its values when the equipment is refreshed or changed later.
AbilityDict OfKind(const Core::OrderedMap<int, AbilityDict>& abilities, GameLogic::UnitType kind) {
    const auto found = abilities.find(int(kind));
    return found == abilities.end() ? AbilityDict() : found->second;
}

}  // namespace

// The id 0 is not looked up at all. Without a row UnitType keeps its zero value.
SimulateShip::SimulateShip(int id, int count)
    : ID(id), Count(count), _setting(id == 0 ? nullptr : TableManager::ShipSettings::Get(id)) {
    if (_setting) UnitType = GameLogic::BaseShipSetting::GetUnitTypeByShipType(_setting->Type);
}

SimulateShip::SimulateShip(int id, int count, SimulatePlayerShipEquipment& equipment, AbilityDict captainAbilities)
    : SimulateShip(id, count) {
    otherAbilityDict = std::move(captainAbilities);
    if (!_setting) return;
    // Has to come before the two copies below, which would otherwise show the slots as they were
    // at the last refresh. A ship without a row never gets here, but it has its captains'
    // abilities already.
    equipment.RefreshAbility();
    _equipmentAbilityDict = OfKind(equipment.EquipmentAbilityDict, UnitType);
    _equipmentSetAbilityDict = OfKind(equipment.EquipmentSetAbilityDict, UnitType);
}

// The lower bound gives a ship of no known kind the submarine's value, so that the result is
// always usable as an EShipType.
int SimulateShip::ShipType() const {
    return std::max(ArmyBind::TypeToValue(UnitType), int(EShipType::ESubmarine));
}

const TableManager::ParameterSettingRemap& SimulateShip::Parameter() {
    return ShipAbilityFormula::Parameter();
}

// The bonus of the set is included here, unlike in the equipment's own GetAbility.
float SimulateShip::GetEquipmentAbility(int type) const {
    return Find(_equipmentAbilityDict, type) + Find(_equipmentSetAbilityDict, type);
}

float SimulateShip::GetOtherAbility(int type) const {
    return Find(otherAbilityDict, type);
}

// Truncates the sum, not its parts: 10.6 from equipment and 5.6 from captains make 16, where
// truncating each would make 15.
int SimulateShip::WholeAbility(int type) const {
    return Core::Truncate(GetAbilityValue(type));
}

// Reads a column through a member pointer, and gives zero for a ship without a row, so the
// formulas need no check of their own.
template <class Value>
Value SimulateShip::Column(Value TableManager::ShipSetting::*column) const {
    return _setting ? _setting->*column : Value();
}

// The flat ability goes in as a whole number, but the two shares keep their fractions, which would
// be lost by truncation.
int SimulateShip::FormulaAttack() const {
    return ShipAbilityFormula::GetAttack(Column(&ShipSetting::Attack), WholeAbility(eAttack),
                                         GetAbilityValue(BonusOf(eAttack)), GetAbilityValue(TotalBonusOf(eAttack)));
}

int SimulateShip::FormulaDefense() const {
    return ShipAbilityFormula::GetDefense(Column(&ShipSetting::Defense), WholeAbility(eDefense),
                                          GetAbilityValue(BonusOf(eDefense)), GetAbilityValue(TotalBonusOf(eDefense)));
}

int SimulateShip::FormulaMaxHP() const {
    return ShipAbilityFormula::GetMaxHp(Column(&ShipSetting::MaxHP), WholeAbility(eMaxHP),
                                        GetAbilityValue(BonusOf(eMaxHP)), GetAbilityValue(TotalBonusOf(eMaxHP)));
}

int SimulateShip::FormulaAccuracy() const {
    return ShipAbilityFormula::GetAccuracy(Column(&ShipSetting::Accuracy), WholeAbility(eAccuracy));
}

// Speed enters into dodge, so whatever changes an ability for speed changes this value too.
int SimulateShip::FormulaDodge() const {
    return ShipAbilityFormula::GetDodge(Column(&ShipSetting::Dodge), WholeAbility(eDodge), FormulaBattleSpeed());
}

// Depends on abilities alone; no column of the ship table goes in.
int SimulateShip::FormulaCritical() const {
    return ShipAbilityFormula::GetCritical(WholeAbility(eCritical));
}

int SimulateShip::FormulaAntiCritical() const {
    return ShipAbilityFormula::GetAntiCritical(WholeAbility(eAntiCritical));
}

float SimulateShip::FormulaCriticalDamageRate() const {
    return ShipAbilityFormula::GetCriticalDamageRate(GetAbilityValue(eCriticalDamageRate));
}

float SimulateShip::FormulaDARate() const {
    return ShipAbilityFormula::GetDARate(GetAbilityValue(eDamageAddRate));
}

float SimulateShip::FormulaDRRate() const {
    return ShipAbilityFormula::GetDRRate(Column(&ShipSetting::DamageReduceRate), GetAbilityValue(eDamageReduceRate));
}

float SimulateShip::FormulaPenetrationRate() const {
    return ShipAbilityFormula::GetPenetrationRate(GetAbilityValue(ePenetrationRate));
}

// Takes the flat ability untruncated and a single share, without the second one that attack has.
float SimulateShip::FormulaBattleSpeed() const {
    return ShipAbilityFormula::GetBattleSpeed(Column(&ShipSetting::Speed), GetAbilityValue(eSpeed),
                                              GetAbilityValue(BonusOf(eSpeed)));
}

float SimulateShip::FormulaDetect() const {
    return ShipAbilityFormula::GetDetect(Column(&ShipSetting::Detect), GetAbilityValue(eDetect));
}

float SimulateShip::FormulaAntidetect() const {
    return ShipAbilityFormula::GetAntidetect(Column(&ShipSetting::Antidetect), GetAbilityValue(eAntidetect));
}

// Uses the flat attack only, so the shares that raise FormulaAttack leave this value as it is.
int SimulateShip::GetFPS() const {
    return ShipAbilityFormula::GetFPS(Column(&ShipSetting::Attack), WholeAbility(eAttack));
}

// Gives an entry for each type from 1031 to 1038, eight in all, including those whose rate is 0.
SuppressRates SimulateShip::GetSuppressRate() const {
    SuppressRates rates;
    for (int type = FirstSuppressRate; type <= LastSuppressRate; ++type)
        rates.push_back(SuppressRateBind::AllocateSelf(type, GetAbilityValue(type)));
    return rates;
}

}  // namespace SimulateEditor
