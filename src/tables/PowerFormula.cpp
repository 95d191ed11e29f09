#include "tables/PowerFormula.h"

#include <cmath>

#include "engine/script/Hotfix.h"

namespace {

/// `whole` is the power without its decimals, `hasDecimals` says whether there were any.
int RoundUpToTen(int whole, bool hasDecimals) {
    return hasDecimals || whole % 10 > 0 ? int(std::floor(float(whole) * 0.1f)) * 10 + 10 : whole;
}

}  // namespace

int PowerFormula::RoundUp(float power) {
    HOTFIX_STATIC(PowerFormula, RoundUp, power);
    const int whole = int(std::floor(power));
    return RoundUpToTen(whole, float(whole) < power);
}

int PowerFormula::RoundUp(double power) {
    HOTFIX_STATIC(PowerFormula, RoundUp, power);
    const int whole = int(power);
    return RoundUpToTen(whole, whole < power);
}
