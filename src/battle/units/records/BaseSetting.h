#pragma once

#include <string_view>

#include "battle/memory/Pooled.h"

namespace GameLogic {

/// What a unit takes from the tables. A setting factory fills it once; after that it is only read.
class BaseSetting : public Pooled {
public:
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_SETTING_POOL;

    int Id = 0;                     ///< the row of the weapon for projectiles and planes, otherwise 0
    bool IsClient = false;          ///< it was filled for a battle with views
    std::string_view TemplatePath;  ///< of the view, in its table row; only on the client
};

}  // namespace GameLogic
