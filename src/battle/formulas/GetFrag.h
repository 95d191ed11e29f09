#pragma once

#include <cmath>

namespace GameLogic::BattleFormula {

/// Cuts a number toward zero to this many decimals, in single precision throughout. A negative count rounds it down.
inline float GetFrag(float input, int digit) {
    if (digit < 0) return std::floor(input);
    double power = 1;
    for (int i = 0; i < digit; ++i) power *= 10;
    const float scale = float(power);
    const float sign = input >= 0 ? 1.0f : -1.0f;
    return sign * std::floor(sign * input * scale) / scale;
}

}  // namespace GameLogic::BattleFormula
