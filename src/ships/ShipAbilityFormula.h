#pragma once

#include <string>

namespace TableManager {
class BattleParameterSettingRemap;
class ParameterSettingRemap;
}  // namespace TableManager

/// A ship's figures as the player sees them, from its own value in the ship table and what its equipment adds.
class ShipAbilityFormula {
public:
    enum class AttackSpeed { Slow = 0, Middle = 1, Fast = 2 };
    enum class AttackRange { ShortRange = 0, MiddledRange = 1, LongRange = 2 };

    static const TableManager::ParameterSettingRemap& Parameter();
    static const TableManager::BattleParameterSettingRemap& BattleParameter();

    /// Damage per second.
    static int GetFPS(int ship, int equip);
    // The rates are fractions on top, one after the other.
    static int GetMaxHp(int ship, int equip, float rate, float rate2);
    static int GetDefense(int ship, int equip, float rate, float rate2);
    static int GetAttack(int ship, int equip, float rate, float rate2);
    static float GetBattleSpeed(float ship, float equip, float rate);

    static int GetChangeAttackSpeed(int cooldown);
    static int GetAccuracy(int ship, int equip);
    static int GetDodge(int ship, int equip, float battleSpeed);
    /// Speed adds nothing at present.
    static float GetSpeedDodgeRate(float battleSpeed);
    /// At most 1.
    static float GetDRRate(float ship, float equip);
    static float GetDetect(float ship, float equip);
    static float GetAntidetect(float ship, float equip);

    // What only equipment gives.
    static int GetCritical(int equip);
    static int GetAntiCritical(int equip);
    static float GetCriticalDamageRate(float equip);
    static float GetDARate(float equip);
    static float GetPenetrationRate(float equip);

    static float GetSuppressRateSubmarine(float ship, float captain);
    static float GetSuppressRateDestroy(float ship, float captain);
    static float GetSuppressRateAircraft(float ship, float captain);
    static float GetSuppressRateBattleShip(float ship, float captain);

    static int GetDisplayTravelSpeed(float ship, float equip);
    static int GetCruiseTravelSpeed(float ship, float equip);
    static int GetEngineerTravelSpeed(float ship, float equip);

    /// A word for the third of all cooldowns in which it lies. The shortest cooldowns are called slow.
    static std::string GetAttackSpeed(int cooldown);
    /// Short up to seven ninths of the longest range, middle up to eight.
    static std::string GetDisplayAttackRange(float range);
};
