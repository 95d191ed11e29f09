#pragma once

#include "battle/memory/Pooled.h"

namespace GameLogic {

/// What a unit takes from the tables. A setting factory fills it once; after that it is only read.
class BaseSetting : public Pooled {
public:
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_SETTING_POOL;

    int Id = 0;  ///< the row of the weapon for projectiles and planes, otherwise 0
};

}  // namespace GameLogic
