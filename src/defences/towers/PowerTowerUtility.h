#pragma once

#include <string>

class PowerTowerUtility {
public:
    /// "I" to "IV", in mainland China "1" to "4". Any other level reads as the first.
    static std::string LevelToString(int level);
};
