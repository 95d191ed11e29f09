#pragma once

#include <map>

/// The types of the abilities that change a ship.
namespace EAbilityType {

constexpr int eAttack = 1, eDefense = 2, eAccuracy = 3, eDodge = 4, eCritical = 5, eDamageReduceRate = 6, eSpeed = 7;
constexpr int eDetect = 8, eAntidetect = 9, eMaxHP = 10, eMaxFleetSize = 11, eDamageAddRate = 12, eAntiCritical = 13;
constexpr int eCriticalDamageRate = 14, ePenetrationRate = 15, eMaxPVEFleetCountAdd = 46;
constexpr int eArmyCapacityBonus = 1066, eTravelSpeedBonus = 1076, eCruiseTravelSpeedBonus = 1077;
constexpr int eEngineerTravelSpeedBonus = 1078, eSupplyTravelSpeedBonus = 1079;

/// A type plus this is the same ability as a fraction on top.
constexpr int BONUS_SHIFT = 1000;

}  // namespace EAbilityType

/// Sums by the type of ability.
class ShipAbilities {
public:
    /// 0 for a type to which nothing was added.
    float operator[](int type) const;

    void Add(int type, float value) { _sums[type] += value; }
    /// The first value of a row of the ability table. One that the table lacks adds nothing.
    void AddAbility(int abilityId);

private:
    std::map<int, float> _sums;
};
