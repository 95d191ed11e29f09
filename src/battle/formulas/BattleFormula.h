#pragma once

#include <functional>
#include <span>
#include <string>

#include "battle/formulas/GetFrag.h"
#include "core/memory/Counted.h"

class SuppressRateBind;

namespace GameLogic {

/// What the formulas know of one hit: the attacker's values (from), then the target's (to).
struct HitValues {
    int fromAttack = 0;
    int fromFleetSize = 0;  ///< of a ship
    int fromAmmoCount = 0;  ///< of a building
    int fromAccuracy = 0;
    int fromCritical = 0;
    float fromCriticalDamageRate = 0;
    float fromPenetrationRate = 0;
    float formulaSuppressRate = 1;
    float fromDARate = 0;  ///< share of damage added
    int toDefense = 0;
    int toDodge = 0;
    int toAntiCritical = 0;
    float toDRRate = 0;  ///< share of damage taken away
    bool isPVE = false;
};

/// Who hears how a hit went. Each battle has its own; any of them may be empty.
struct FormulaHooks {
    std::function<void()> onMissHappen;
    std::function<void()> onCriticalHappen;
    std::function<void()> onLowboundHappen;  ///< the least damage was consulted, whether or not it was the larger
    std::function<void()> onDRHappen;        ///< no formula raises it
    bool SHOW_LOG = false;                   ///< every pick traces its rates and damages to onOutPut
    std::function<void(const std::string&)> onOutPut;

    void ShowOutput(const std::string& s) const {
        if (onOutPut) onOutPut(s);
    }
};

/// The rules of hits and damage, with the constants of the BattleParameter table. Servers compute the same bits, so the
/// type and order of every operation is fixed. Nothing here draws a number or keeps any state.
namespace BattleFormula {

/// Whether the attack is so weak beside the defence that the least damage (the low bound) counts.
bool FormulaADRatio(int fromAttack, int toDefense);
float FormulaAccuracyRate(int fromAccuracy, int toDodge);
float FormulaMissRate(int fromAccuracy, int toDodge);
float FormulaCriticalRate(int fromCritical, int toAntiCritical);

// The damage of one hit. `calDamageTypeRate` is its random number: from 0 upward it gives a miss, a critical and then a
// normal hit, but exactly 0 is a normal one. The two with buildings hold toDRRate between 0 and 1 and warn when they
// must.

/// A ship hits a ship.
int FormulaDamageResult(float calDamageTypeRate, const HitValues& hit, const FormulaHooks& hooks = {});
/// A building hits a ship.
int BuildingDamageResult(float calDamageTypeRate, HitValues hit, const FormulaHooks& hooks = {});
/// A ship hits a building, `repeatedCruise` times over.
int VsBuildingDamageResult(float calDamageTypeRate, HitValues hit, int repeatedCruise, const FormulaHooks& hooks = {});

/// The four damages of one pairing, and the choice between them.
struct DamageFamily {
    using Formula = float (*)(const HitValues&);
    Formula damage, lowBoundDamage, criticalDamage, lowBoundCriticalDamage;

    int DoNormalDamage(const HitValues& hit, const FormulaHooks& hooks = {}) const;
    int DoCriticalDamage(const HitValues& hit, const FormulaHooks& hooks = {}) const;
    int DamageTypePick(float calDamageTypeRate, const HitValues& hit, const FormulaHooks& hooks = {}) const;
};

float FormulaDamage(const HitValues& hit);
float FormulaLowBoundDamage(const HitValues& hit);
float FormulaCriticalDamage(const HitValues& hit);
float FormulaLowBoundCriticalDamage(const HitValues& hit);
inline constexpr DamageFamily ShipToShip{FormulaDamage, FormulaLowBoundDamage, FormulaCriticalDamage,
                                         FormulaLowBoundCriticalDamage};

float BuildingDamage(const HitValues& hit);
float BuildingLowBoundDamage(const HitValues& hit);
float BuildingCriticalDamage(const HitValues& hit);
float BuildingLowBoundCriticalDamage(const HitValues& hit);
inline constexpr DamageFamily BuildingToShip{BuildingDamage, BuildingLowBoundDamage, BuildingCriticalDamage,
                                             BuildingLowBoundCriticalDamage};

float VsBuildingDamage(const HitValues& hit);
float VsBuildingLowBoundDamage(const HitValues& hit);
float VsBuildingCriticalDamage(const HitValues& hit);
float VsBuildingLowBoundCriticalDamage(const HitValues& hit);
inline constexpr DamageFamily ShipToBuilding{VsBuildingDamage, VsBuildingLowBoundDamage, VsBuildingCriticalDamage,
                                             VsBuildingLowBoundCriticalDamage};

// The damage of the player's tactic skills.
int FormulaTacticToShipDamage(float directDamageValue, int toDefense, int toFleetSize);
int FormulaTacticToBuildingDamage(float directDamageValue, int toDefense, int count, double PvESkillVsBuildingDamage);

int FormulaMaxFleetSize(int fleetSize, float bonus);
int FormulaGateAmmoSize(int allTowerCount, float ability);
/// What a hit of the towers takes from the ammunition that they share; `nowHP` is what the target had left.
int AmmoUse(int damage, float nowHP);
int BuildingDetectRange(int fromDetect, int toAntidetect);

using SuppressValues = std::span<const Utility::MemoryManagement::Counted<SuppressRateBind>>;
/// The factor of the damage that one kind deals to another, by the last row of the BattleSuppress table that applies.
/// The types are values of EShipType or, for a tower, of ETowerSuppressType.
float GetSuppressRate(int attackerType, SuppressValues attacker, int defenderType, SuppressValues defender);
/// The same for a submarine that attacks while it is seen.
float GetShownSubmarinSuppressRate(SuppressValues attacker, int defenderType, SuppressValues defender);

}  // namespace BattleFormula
}  // namespace GameLogic
