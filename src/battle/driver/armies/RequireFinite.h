#pragma once

#include <cmath>
#include <stdexcept>
#include <string>

namespace GameLogic {

/// A number of a battle's input. Throws std::invalid_argument, which names it, for an infinity or a NaN.
inline float RequireFinite(float number, const char* name) {
    if (!std::isfinite(number)) throw std::invalid_argument(std::string(name) + " is not a finite number");
    return number;
}

}  // namespace GameLogic
