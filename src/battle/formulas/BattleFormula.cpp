/*
 * Works out the damage of hits between ships and buildings from the values of both sides and the
 * table's constants. A result function passes a roll to DamageTypePick of its DamageFamily, which
 * settles on a miss, a critical or a normal hit. DamageOrLowBound then evaluates the formula of
 * that family, and its low bound too when the attack is weak against the defence. The formulas are
 * built from shared factors for size, resistance and rates, and hooks tell the caller what
 * happened. Suppression, tactic damage, ammunition and detection have functions of their own,
 * which the caller combines.
 */
#include "battle/formulas/BattleFormula.h"

#include <algorithm>
#include <limits>

#include "battle/formulas/SuppressRateBind.h"
#include "battle/formulas/Wrapping.h"
#include "battle/maths/Mathf.h"
#include "core/log/Debug.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/ShipTypes.h"

namespace GameLogic::BattleFormula {
namespace {

using Core::Truncate;
using Parameters = TableManager::BattleParameterSettingRemap;

const Parameters& Constants() {
    return TableManager::BattleParameterSettings::SingleSetting();
}

void Raise(const std::function<void()>& hook) {
    // Calling an empty std::function would throw, so a hook may be left unset.
    if (hook) hook();
}

double RoundedPower(int count, float exponent) {
    return Mathf::RoundTiesTowardZero(PortableMath::Pow(count, exponent), 100);
}

/// How much harder than a single ship a unit hits that stands for `count` of them.
float SizeFactor(int count, float exponent) {
    // The power is narrowed to float before GetFrag sees it. Tactic damage to buildings uses
    // RoundedPower directly and so skips this step.
    return GetFrag(float(RoundedPower(count, exponent)), 2);
}

float DamageSizeFactor(int count, const HitValues& hit) {
    return SizeFactor(count, hit.isPVE ? Constants().PVEFormulaDamage_3 : Constants().FormulaDamage_3);
}

// Against the environment all families share one exponent; against players each brings its own,
// hence the parameter.
float LowBoundSizeFactor(int count, const HitValues& hit, float exponentAgainstPlayers) {
    return SizeFactor(count, hit.isPVE ? Constants().PVELowBoundDamage_3 : exponentAgainstPlayers);
}

/// The damage of a single ship against some resistance.
double SingleDamage(const HitValues& hit, double resistance) {
    // Resistance weakens the attack less and less as it grows. If both constants were 100, an
    // attack of 50 would give 51 against no resistance and 26 against a resistance of 100. The
    // added 1 keeps some damage even for an attack of 0.
    return hit.fromAttack * (Constants().FormulaDamage_1 / (Constants().FormulaDamage_2 + resistance)) + 1.0;
}

double DamageThroughDefense(const HitValues& hit, float defenseWeight) {
    // Penetration takes away its share of the defence first: at a rate of 0.25 and a weight of 1,
    // a defence of 200 resists like 150.
    return SingleDamage(hit, (1.0 - hit.fromPenetrationRate) * hit.toDefense * defenseWeight);
}

/// The low bound takes the attack itself for the resistance.
double LeastDamage(const HitValues& hit, float attackWeight) {
    // The attack stands above and below the fraction line, so with positive constants the damage
    // levels off towards FormulaDamage_1 / attackWeight + 1, whatever the defence is.
    return SingleDamage(hit, double(hit.fromAttack) * attackWeight);
}

// The rates are added up, not multiplied: 0.2 more and 0.5 less damage leave a factor of 0.7, not
// 0.6. The three variants differ in rounding and width, which can shift a result by one after the
// cut, so they are not interchangeable.
double CutRates(const HitValues& hit) {
    return GetFrag(hit.fromDARate, 2) + 1.0 - GetFrag(hit.toDRRate, 2);
}
double WideRates(const HitValues& hit) {
    return hit.fromDARate + 1.0 - hit.toDRRate;
}
float NarrowRates(const HitValues& hit) {
    return hit.fromDARate + 1.0f - hit.toDRRate;
}

// With a rate of 0.5 and a constant of 1.5, a damage of 100 becomes 200.
float Critical(float damage, const HitValues& hit) {
    return float(damage * (double(hit.fromCriticalDamageRate) + Constants().FormulaCriticalDamage_1));
}

/// The critical damage rate is added here, not multiplied in.
float ShipLowBoundCritical(const HitValues& hit, float factor) {
    // A low bound of 80.9 is cut to 80 first; with a factor of 1.5 and a rate of 0.5 the result is
    // 120.5.
    return float(hit.fromCriticalDamageRate + Truncate(FormulaLowBoundDamage(hit)) * double(factor));
}

int DamageOrLowBound(DamageFamily::Formula damage, DamageFamily::Formula lowBound, const HitValues& hit,
                     const FormulaHooks& hooks) {
    if (!FormulaADRatio(hit.fromAttack, hit.toDefense)) return Truncate(damage(hit));
    // The hook tells that the ratio was low, not that the low bound won; the ordinary damage may
    // still be the larger one below.
    Raise(hooks.onLowboundHappen);
    // Both are cut before they are compared: 40.8 and 55.2 give 55.
    return std::max(Truncate(damage(hit)), Truncate(lowBound(hit)));
}

// Evaluates every formula of the family, whichever the roll will pick, and raises none of the
// hooks for misses, criticals or low bounds.
void Trace(const DamageFamily& family, const HitValues& hit, const FormulaHooks& hooks) {
    const auto show = [&](const char* label, auto value) { hooks.ShowOutput(Core::Format("{0} {1}", label, value)); };
    show("ADRatio", FormulaADRatio(hit.fromAttack, hit.toDefense));
    show("MissRate", FormulaMissRate(hit.fromAccuracy, hit.toDodge));
    show("AccuracyRate", GetFrag(FormulaAccuracyRate(hit.fromAccuracy, hit.toDodge), 2));
    show("CriticalRate", GetFrag(FormulaCriticalRate(hit.fromCritical, hit.toAntiCritical), 2));
    show("LowBoundCritical", Truncate(family.lowBoundCriticalDamage(hit)));
    show("Critical", Truncate(family.criticalDamage(hit)));
    show("LowBound", Truncate(family.lowBoundDamage(hit)));
    show("Damage", Truncate(family.damage(hit)));
}

// Out of range rates are reported and then used at the nearest limit: 1.3 counts as 1, and -0.2 as
// 0.
float CheckedReduceRate(float rate) {
    if (rate > 1) CommonUtility::Debug::LogWarningFormat("toFormulaDRRate > 1 {0}", rate);
    if (rate < 0) CommonUtility::Debug::LogWarningFormat("toFormulaDRRate < 0 {0}", rate);
    return std::clamp(rate, 0.0f, 1.0f);
}

double TacticDamage(float directDamageValue, int toDefense) {
    // If the constant were 0.01, a defence of 100 would halve the damage, so 200 would become 101
    // with the added 1.
    return directDamageValue * (1.0 / (double(toDefense) * Constants().PvESkillDamage_Defense + 1.0)) + 1.0;
}

float SuppressConstant(int parameterType) {
    // The order of this table is the meaning of the parameter type, which counts from 1: type 3
    // reads BattleSuppress_sub_up1. Types outside the table give the neutral factor 1.
    static constexpr float Parameters::*byType[] = {
        &Parameters::BattleSuppress_down,    &Parameters::BattleSuppress_up,      &Parameters::BattleSuppress_sub_up1,
        &Parameters::BattleSuppress_sub_up2, &Parameters::BattleSuppress_ds_down, &Parameters::BattleSuppress_ds_up,
        &Parameters::BattleSuppress_ar_down, &Parameters::BattleSuppress_ar_up,   &Parameters::BattleSuppress_bt_down,
        &Parameters::BattleSuppress_bt_up};
    return parameterType >= 1 && parameterType <= std::ssize(byType) ? Constants().*byType[parameterType - 1] : 1.0f;
}

const SuppressRateBind* LastWithId(SuppressValues values, int id) {
    // Searched from the back, so the latest of several records with the same id counts.
    const auto found =
        std::find_if(values.rbegin(), values.rend(), [id](const auto& value) { return value->id == id; });
    return found == values.rend() ? nullptr : found->Get();
}

float SuppressRate(int attackerType, SuppressValues attacker, int defenderType, SuppressValues defender,
                   int TableManager::BattleSuppressSetting::*parameterType) {
    const TableManager::BattleSuppressSetting* rule = nullptr;
    // There is no break, so the last matching row wins. A row with DefenderType 0 fits every
    // defender and therefore overrides a specific row that stands before it.
    for (const auto& row : TableManager::BattleSuppressSettings::GetAll())
        if (row.AttackerType == attackerType && (row.DefenderType == defenderType || row.DefenderType == 0))
            rule = &row;
    if (!rule) return 1;

    const SuppressRateBind* const own = LastWithId(attacker, rule->AttackerAbility);
    const SuppressRateBind* const other = LastWithId(defender, rule->DefenderAbilityType);
    // A lead needs a record on both sides. With a constant of 1.2, values of 0.5 against 0.25 give
    // 1.45, while 0.1 against 0.25 leaves 1.2.
    const float lead = own && other ? own->value - other->value : 0;
    const float constant = SuppressConstant(rule->*parameterType);
    return lead > 0 ? constant + lead : constant;
}

}  // namespace

bool FormulaADRatio(int fromAttack, int toDefense) {
    // A defence of 0 is taken as 1 to avoid the division by zero. The limit itself still counts as
    // a weak attack.
    return float(fromAttack) / (toDefense == 0 ? 1.0f : float(toDefense)) <= Constants().FormulaADRatio_1;
}

float FormulaAccuracyRate(int fromAccuracy, int toDodge) {
    const Parameters& constants = Constants();
    // Both sides count as at least 1, which keeps the divisor positive. Only their proportion
    // matters above that: a dodge of 100 against an accuracy of 50 weighs the same as 200 against
    // 100.
    const float dodging =
        float(std::max(toDodge, 1)) * constants.FormulaAccuracyRate_Dodge / float(std::max(fromAccuracy, 1));
    const float rate =
        constants.FormulaAccuracyRate_3 + constants.FormulaAccuracyRate_1 / (constants.FormulaAccuracyRate_2 + dodging);
    if (rate >= constants.MaxFormulaAccuracyRate) return constants.MaxFormulaAccuracyRate;
    return rate <= constants.MinFormulaAccuracyRate ? constants.MinFormulaAccuracyRate : rate;
}

float FormulaMissRate(int fromAccuracy, int toDodge) {
    return 1.0f - GetFrag(FormulaAccuracyRate(fromAccuracy, toDodge), 2);
}

float FormulaCriticalRate(int fromCritical, int toAntiCritical) {
    // Below 2 there is no critical chance at all, which also keeps zero out of the division below.
    if (fromCritical < 2) return 0;
    const Parameters& constants = Constants();
    const float resisting =
        float(std::max(toAntiCritical, 1)) * constants.FormulaCriticalRate_AntiCritical / float(fromCritical);
    const float rate = constants.FormulaCriticalRate_1 / (resisting + constants.FormulaCriticalRate_2) -
                       constants.FormulaCriticalRate_3;
    return GetFrag(rate < 0 ? 0 : std::min(rate, constants.MaxFormulaCriticalRate), 2);
}

int DamageFamily::DoNormalDamage(const HitValues& hit, const FormulaHooks& hooks) const {
    return DamageOrLowBound(damage, lowBoundDamage, hit, hooks);
}

int DamageFamily::DoCriticalDamage(const HitValues& hit, const FormulaHooks& hooks) const {
    // Raised before the damage is worked out, so it precedes a possible onLowboundHappen.
    Raise(hooks.onCriticalHappen);
    return DamageOrLowBound(criticalDamage, lowBoundCriticalDamage, hit, hooks);
}

// The roll is laid along the miss rate, then the critical rate, then the rest. With 0.25 for each
// of the two, a roll of 0.2 misses, 0.4 is critical and 0.6 is normal.
int DamageFamily::DamageTypePick(float calDamageTypeRate, const HitValues& hit, const FormulaHooks& hooks) const {
    if (hooks.SHOW_LOG) Trace(*this, hit, hooks);
    // A roll of exactly 0 asks for plain damage; without this line it would fall into the range of
    // the misses.
    if (calDamageTypeRate == 0) return DoNormalDamage(hit, hooks);
    const float missRate = FormulaMissRate(hit.fromAccuracy, hit.toDodge);
    if (calDamageTypeRate <= missRate) {
        Raise(hooks.onMissHappen);
        return 0;
    }
    const bool critical = calDamageTypeRate <= missRate + FormulaCriticalRate(hit.fromCritical, hit.toAntiCritical);
    return critical ? DoCriticalDamage(hit, hooks) : DoNormalDamage(hit, hooks);
}

int FormulaDamageResult(float calDamageTypeRate, const HitValues& hit, const FormulaHooks& hooks) {
    return ShipToShip.DamageTypePick(calDamageTypeRate, hit, hooks);
}

int BuildingDamageResult(float calDamageTypeRate, HitValues hit, const FormulaHooks& hooks) {
    // The hit is a copy, so the caller's reduce rate stays as it was. FormulaDamageResult does no
    // such check.
    hit.toDRRate = CheckedReduceRate(hit.toDRRate);
    return BuildingToShip.DamageTypePick(calDamageTypeRate, hit, hooks);
}

int VsBuildingDamageResult(float calDamageTypeRate, HitValues hit, int repeatedCruise, const FormulaHooks& hooks) {
    hit.toDRRate = CheckedReduceRate(hit.toDRRate);
    // A count below 1 is taken as one pass. The single result is multiplied, so there is one roll
    // for all passes: 120 with a count of 3 makes 360, and a miss stays 0.
    return WrappingProduct(std::max(repeatedCruise, 1), ShipToBuilding.DamageTypePick(calDamageTypeRate, hit, hooks));
}

float FormulaDamage(const HitValues& hit) {
    const double fleet = double(hit.formulaSuppressRate) * DamageSizeFactor(hit.fromFleetSize, hit);
    // The cut happens here already, so FormulaCriticalDamage multiplies a whole number: 99.7 at a
    // factor of 1.5 gives 148.5, not 149.55.
    return float(Truncate(CutRates(hit) * (fleet * DamageThroughDefense(hit, Constants().FormulaDamage_Defense))));
}

float FormulaLowBoundDamage(const HitValues& hit) {
    const float size = LowBoundSizeFactor(hit.fromFleetSize, hit, Constants().FormulaLowBoundDamage_3);
    return float(WideRates(hit) *
                 (hit.formulaSuppressRate * (size * LeastDamage(hit, Constants().FormulaLowBoundDamage_Attack))));
}

float FormulaCriticalDamage(const HitValues& hit) {
    return Critical(FormulaDamage(hit), hit);
}

float FormulaLowBoundCriticalDamage(const HitValues& hit) {
    return ShipLowBoundCritical(hit, Constants().FormulaCriticalDamage_1);
}

float BuildingDamage(const HitValues& hit) {
    const double single = DamageThroughDefense(hit, Constants().BuildingDamage_Defense);
    // For a building the ammunition count takes the place that the fleet size has for ships.
    return float(NarrowRates(hit) * (hit.formulaSuppressRate * (single * DamageSizeFactor(hit.fromAmmoCount, hit))));
}

// Unlike the others this one is all in single precision and takes the constants of the accuracy.
float BuildingLowBoundDamage(const HitValues& hit) {
    const Parameters& constants = Constants();
    const float attack = float(hit.fromAttack);
    const float resistance = constants.FormulaAccuracyRate_2 + attack * constants.BuildingLowBoundDamage_Attack;
    const float single = attack * (constants.FormulaAccuracyRate_1 / resistance) + 1.0f;
    const float size = LowBoundSizeFactor(hit.fromAmmoCount, hit, constants.BuildingLowBoundDamage_3);
    return NarrowRates(hit) * (single * size * hit.formulaSuppressRate);
}

float BuildingCriticalDamage(const HitValues& hit) {
    return Critical(BuildingDamage(hit), hit);
}

float BuildingLowBoundCriticalDamage(const HitValues& hit) {
    // Here the low bound is the building's own, and the sum is in single precision, unlike in
    // ShipLowBoundCritical.
    return float(Truncate(BuildingLowBoundDamage(hit))) * Constants().FormulaCriticalDamage_1 +
           hit.fromCriticalDamageRate;
}

float VsBuildingDamage(const HitValues& hit) {
    const double single = DamageThroughDefense(hit, Constants().VsBuildingDamage_Defense);
    // Unlike FormulaDamage, this takes no suppression rate and leaves the cut to the caller.
    return float(CutRates(hit) * (DamageSizeFactor(hit.fromFleetSize, hit) * single));
}

float VsBuildingLowBoundDamage(const HitValues& hit) {
    const float size = LowBoundSizeFactor(hit.fromFleetSize, hit, Constants().BuildingLowBoundDamage_3);
    return float(WideRates(hit) * (size * LeastDamage(hit, Constants().BuildingLowBoundDamage_Attack)));
}

float VsBuildingCriticalDamage(const HitValues& hit) {
    return Critical(VsBuildingDamage(hit), hit);
}

float VsBuildingLowBoundCriticalDamage(const HitValues& hit) {
    return ShipLowBoundCritical(hit, Constants().FormulaLowBoundCriticalDamage_1);
}

int FormulaTacticToShipDamage(float directDamageValue, int toDefense, int toFleetSize) {
    // The exponent against the environment is used in both tactic formulas, without asking for
    // isPVE.
    const float size = SizeFactor(toFleetSize, Constants().PVEFormulaDamage_3);
    return Truncate(TacticDamage(directDamageValue, toDefense) * size * Constants().PvESkillVsShipDamage_1);
}

int FormulaTacticToBuildingDamage(float directDamageValue, int toDefense, int count, double PvESkillVsBuildingDamage) {
    const double size = RoundedPower(count, Constants().PVEFormulaDamage_3);
    return Truncate(TacticDamage(directDamageValue, toDefense) * size * PvESkillVsBuildingDamage);
}

int FormulaMaxFleetSize(int fleetSize, float bonus) {
    // A fleet size of 10 with a bonus of 0.25 becomes 12.
    return Truncate(float(fleetSize) * (bonus + 1.0f));
}

int FormulaGateAmmoSize(int allTowerCount, float ability) {
    return Core::RoundDown(float(allTowerCount) * (ability + 1.0f));
}

int AmmoUse(int damage, float nowHP) {
    const int base = Constants().GateAmmoResult_Base;
    if (damage == 0) return 0;
    if (float(damage) < nowHP) return base;
    // A damage of 1 is settled apart because the divisor below would be 0. It gets here only when
    // the hit points are not above 1.
    if (damage == 1) return nowHP > 0 ? std::numeric_limits<int>::max() : nowHP == 0 ? 0 : base;
    return Core::RoundUp(std::max(1.0f, nowHP / (1 - float(damage))) * float(base));
}

int BuildingDetectRange(int fromDetect, int toAntidetect) {
    // Only the detection is scaled: at a rate of 10, 30 against 50 gives 250. The result may be
    // negative.
    return int(std::int64_t(fromDetect) * Constants().ShipRangeSpeedRate - toAntidetect);
}

float GetSuppressRate(int attackerType, SuppressValues attacker, int defenderType, SuppressValues defender) {
    // Both public functions follow the same rule and differ in the column that names the constant.
    return SuppressRate(attackerType, attacker, defenderType, defender,
                        &TableManager::BattleSuppressSetting::UseParameterType);
}

float GetShownSubmarinSuppressRate(SuppressValues attacker, int defenderType, SuppressValues defender) {
    return SuppressRate(int(EShipType::ESubmarine), attacker, defenderType, defender,
                        &TableManager::BattleSuppressSetting::UseParameterType2);
}

}  // namespace GameLogic::BattleFormula
