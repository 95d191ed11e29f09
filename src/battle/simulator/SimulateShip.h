#pragma once

#include "battle/UnitType.h"
#include "battle/formulas/SuppressRateBind.h"
#include "battle/simulator/SimulatePlayerShipEquipment.h"

namespace TableManager {
class ParameterSettingRemap;
class ShipSetting;
}  // namespace TableManager

namespace SimulateEditor {

/// The first and the last of the bonuses against, or for, a kind of ship.
constexpr int FirstSuppressRate = 1031, LastSuppressRate = 1038;

/// A fleet: a number of ships of one kind. One that is made with equipment and captains also knows its combat values.
class SimulateShip {
public:
    /// The id 0 stands for no fleet. One that the ship table lacks has no `Setting`.
    explicit SimulateShip(int id = 0, int count = 0);
    /// Refreshes the equipment's abilities.
    SimulateShip(int id, int count, SimulatePlayerShipEquipment& equipment, AbilityDict captainAbilities);

    int ID;
    int Count;
    GameLogic::UnitType UnitType{};
    int FleetCount = 1;  ///< how many times as many ships the main defender has

    const TableManager::ShipSetting* Setting() const { return _setting; }
    /// A value of EShipType.
    int ShipType() const;
    static const TableManager::ParameterSettingRemap& Parameter();

    float GetEquipmentAbility(int type) const;
    float GetOtherAbility(int type) const;
    float GetAbilityValue(int type) const { return GetEquipmentAbility(type) + GetOtherAbility(type); }

    int FormulaAttack() const;
    int FormulaDefense() const;
    int FormulaMaxHP() const;
    int FormulaAccuracy() const;
    int FormulaDodge() const;
    int FormulaCritical() const;
    int FormulaAntiCritical() const;
    float FormulaCriticalDamageRate() const;
    float FormulaDARate() const;
    float FormulaDRRate() const;
    float FormulaPenetrationRate() const;
    // These three are in the units that players see, ShipRangeSpeedRate times those of the battlefield.
    float FormulaBattleSpeed() const;
    float FormulaDetect() const;
    float FormulaAntidetect() const;
    int GetFPS() const;
    SuppressRates GetSuppressRate() const;

private:
    int WholeAbility(int type) const;
    template <class Value>
    Value Column(Value TableManager::ShipSetting::*column) const;

    const TableManager::ShipSetting* _setting = nullptr;
    AbilityDict _equipmentAbilityDict, _equipmentSetAbilityDict, otherAbilityDict;
};

}  // namespace SimulateEditor
