/*
 * Rounds powers up to tens: the overloads split off the decimals, and a shared helper rounds the
 * whole part.
 */
#include "tables/PowerFormula.h"

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"

namespace {

/// `whole` is the power without its decimals, `hasDecimals` says whether there were any.
int RoundUpToTen(int whole, bool hasDecimals) {
    if (!hasDecimals && whole % 10 <= 0) return whole;
    // 21 gives 2 * 10 + 10 = 30. 20.5 arrives as 20 with decimals and also gives 30, while an
    // exact 20 has already returned.
    return Core::Saturate(Core::RoundDown<std::int64_t>(float(whole) * 0.1f) * 10 + 10);
}

}  // namespace

int PowerFormula::RoundUp(float power) {
    HOTFIX_STATIC(PowerFormula, RoundUp, power);
    const int whole = Core::RoundDown(power);
    return RoundUpToTen(whole, float(whole) < power);
}

int PowerFormula::RoundUp(double power) {
    HOTFIX_STATIC(PowerFormula, RoundUp, power);
    const int whole = Core::Truncate(power);
    return RoundUpToTen(whole, whole < power);
}
