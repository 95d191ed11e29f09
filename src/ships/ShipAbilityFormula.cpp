/*
 * Turns a ship's own value and what its equipment or captain adds into figures for display. The
 * integer figures pass through a shared sum, then take fractional rates or a factor from the
 * settings tables, and are truncated at the end. No result is kept between calls: settings are
 * fetched through Parameter and BattleParameter each time they are needed. Where a figure has a
 * cap it is an upper limit only, so a negative sum passes through.
 */
#include "ships/ShipAbilityFormula.h"

#include <algorithm>
#include <array>

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

namespace {

// Widened before adding, since two ints of 2,000,000,000 would overflow as an int sum. The float
// result holds whole numbers exactly only up to 16,777,216; larger sums may be rounded.
float SumOf(int ship, int equip) {
    return float(std::int64_t(ship) + equip);
}

// The rates multiply one another instead of being added: 1000 with rates 0.5 and 0.25 gives 1000 ×
// 1.5 × 1.25 = 1875, not 1750. Truncation comes once, after both rates, so no fraction is lost in
// between.
int WithRates(float value, float rate, float rate2, int most) {
    return std::min(Core::Truncate(value * (rate + 1) * (rate2 + 1)), most);
}

float InShownUnits(float rangeOrSpeed) {
    return rangeOrSpeed * float(ShipAbilityFormula::BattleParameter().ShipRangeSpeedRate);
}

// Equipment divides here, so the result falls as equip grows: with TravelSpeed_1 at 100, a ship
// value of 3 and equip 0.5 it is 300 / 1.5 = 200. equip must stay above -1, or the divisor reaches
// zero or turns negative.
int TravelSpeedOf(float ship, float equip) {
    return Core::Truncate(ShipAbilityFormula::Parameter().TravelSpeed_1 * ship / (equip + 1));
}

// The enumerator's number is the index into the words, without a range check, so enum and array
// must keep the same order and length.
std::string WordFor(ShipAbilityFormula::AttackSpeed speed) {
    return std::array{"慢", "中", "快"}[std::size_t(speed)];
}

std::string WordFor(ShipAbilityFormula::AttackRange range) {
    return std::array{"近程", "中程", "遠程"}[std::size_t(range)];
}

}  // namespace

const TableManager::ParameterSettingRemap& ShipAbilityFormula::Parameter() {
    return TableManager::ParameterSettings::SingleSetting();
}

const TableManager::BattleParameterSettingRemap& ShipAbilityFormula::BattleParameter() {
    return TableManager::BattleParameterSettings::SingleSetting();
}

int ShipAbilityFormula::GetFPS(int ship, int equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetFPS, ship, equip);
    return Core::Truncate(SumOf(ship, equip) * BattleParameter().FormulaDamage_2);
}

int ShipAbilityFormula::GetMaxHp(int ship, int equip, float rate, float rate2) {
    HOTFIX_STATIC(ShipAbilityFormula, GetMaxHp, ship, equip, rate, rate2);
    return WithRates(SumOf(ship, equip), rate, rate2, 9'999'999);
}

int ShipAbilityFormula::GetDefense(int ship, int equip, float rate, float rate2) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDefense, ship, equip, rate, rate2);
    return WithRates(SumOf(ship, equip), rate, rate2, 9'999);
}

int ShipAbilityFormula::GetAttack(int ship, int equip, float rate, float rate2) {
    HOTFIX_STATIC(ShipAbilityFormula, GetAttack, ship, equip, rate, rate2);
    return WithRates(SumOf(ship, equip), rate, rate2, 99'999);
}

float ShipAbilityFormula::GetBattleSpeed(float ship, float equip, float rate) {
    HOTFIX_STATIC(ShipAbilityFormula, GetBattleSpeed, ship, equip, rate);
    // The cap is applied last, to the value already in shown units and with the rate included, so
    // 999.99 limits what is displayed and not the raw speed.
    return std::min((rate + 1) * InShownUnits(ship + equip), 999.99f);
}

int ShipAbilityFormula::GetChangeAttackSpeed(int cooldown) {
    HOTFIX_STATIC(ShipAbilityFormula, GetChangeAttackSpeed, cooldown);
    // A cooldown of 0 or less counts as 1, which keeps the divisor positive.
    return BattleParameter().ChangeAttackSpeed_1 / std::max(cooldown, 1);
}

int ShipAbilityFormula::GetAccuracy(int ship, int equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetAccuracy, ship, equip);
    return Core::Truncate(SumOf(ship, equip));
}

int ShipAbilityFormula::GetDodge(int ship, int equip, float battleSpeed) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDodge, ship, equip, battleSpeed);
    // The rate is a fraction on top. GetSpeedDodgeRate returns 0, so the factor is 1 and a ship
    // value of 40 with 10 from equipment gives 50 at every speed.
    return Core::Truncate(SumOf(ship, equip) * (GetSpeedDodgeRate(battleSpeed) + 1));
}

float ShipAbilityFormula::GetSpeedDodgeRate(float battleSpeed) {
    HOTFIX_STATIC(ShipAbilityFormula, GetSpeedDodgeRate, battleSpeed);
    return 0;
}

float ShipAbilityFormula::GetDRRate(float ship, float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDRRate, ship, equip);
    return std::min(ship + equip, 1.0f);
}

float ShipAbilityFormula::GetDetect(float ship, float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDetect, ship, equip);
    return std::min(InShownUnits(ship + equip), 9999.99f);
}

float ShipAbilityFormula::GetAntidetect(float ship, float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetAntidetect, ship, equip);
    return std::min(InShownUnits(ship + equip), 9999.99f);
}

int ShipAbilityFormula::GetCritical(int equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetCritical, equip);
    return equip;
}

int ShipAbilityFormula::GetAntiCritical(int equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetAntiCritical, equip);
    return equip;
}

float ShipAbilityFormula::GetCriticalDamageRate(float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetCriticalDamageRate, equip);
    return equip;
}

float ShipAbilityFormula::GetDARate(float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDARate, equip);
    return equip;
}

float ShipAbilityFormula::GetPenetrationRate(float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetPenetrationRate, equip);
    return equip;
}

float ShipAbilityFormula::GetSuppressRateSubmarine(float ship, float captain) {
    HOTFIX_STATIC(ShipAbilityFormula, GetSuppressRateSubmarine, ship, captain);
    return ship + captain;
}

float ShipAbilityFormula::GetSuppressRateDestroy(float ship, float captain) {
    HOTFIX_STATIC(ShipAbilityFormula, GetSuppressRateDestroy, ship, captain);
    return ship + captain;
}

float ShipAbilityFormula::GetSuppressRateAircraft(float ship, float captain) {
    HOTFIX_STATIC(ShipAbilityFormula, GetSuppressRateAircraft, ship, captain);
    return ship + captain;
}

float ShipAbilityFormula::GetSuppressRateBattleShip(float ship, float captain) {
    HOTFIX_STATIC(ShipAbilityFormula, GetSuppressRateBattleShip, ship, captain);
    return ship + captain;
}

int ShipAbilityFormula::GetDisplayTravelSpeed(float ship, float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDisplayTravelSpeed, ship, equip);
    return TravelSpeedOf(ship, equip);
}

int ShipAbilityFormula::GetCruiseTravelSpeed(float ship, float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetCruiseTravelSpeed, ship, equip);
    return TravelSpeedOf(ship, equip);
}

int ShipAbilityFormula::GetEngineerTravelSpeed(float ship, float equip) {
    HOTFIX_STATIC(ShipAbilityFormula, GetEngineerTravelSpeed, ship, equip);
    return TravelSpeedOf(ship, equip);
}

std::string ShipAbilityFormula::GetAttackSpeed(int cooldown) {
    HOTFIX_STATIC(ShipAbilityFormula, GetAttackSpeed, cooldown);
    // The third is a whole number and the remainder falls to the last class: with a longest
    // cooldown of 10 the third is 3, so up to 3 is Slow, 4 to 6 Middle and 7 to 10 Fast.
    const int third = Parameter().MaxCooldown() / 3;
    return WordFor(cooldown <= third       ? AttackSpeed::Slow
                   : cooldown <= 2 * third ? AttackSpeed::Middle
                                           : AttackSpeed::Fast);
}

std::string ShipAbilityFormula::GetDisplayAttackRange(float range) {
    HOTFIX_STATIC(ShipAbilityFormula, GetDisplayAttackRange, range);
    using enum AttackRange;
    // Kept as a float so that the limits can be fractional. With a longest range of 900 a ninth is
    // 100: 700 is still ShortRange, 800 still MiddledRange, and anything above is LongRange.
    const float ninth = Parameter().MaxAttackRange() / 9;
    return WordFor(range <= 7 * ninth ? ShortRange : range <= 8 * ninth ? MiddledRange : LongRange);
}
