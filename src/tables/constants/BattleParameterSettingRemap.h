#pragma once

#include <span>

#include "tables/constants/Constant.h"

namespace TableManager {

/// The constants of the battle rules as plain values: BattleParameterSettings::SingleSetting().FullRudderTime.
class BattleParameterSettingRemap {
public:
    /// Reads the rows of the BattleParameter table. Throws when one is missing or holds no number of the constant's
    /// type.
    explicit BattleParameterSettingRemap(ConstantsBy by);

    /// All constants in the order of their list.
    static std::span<const Constant<BattleParameterSettingRemap>> Header();

#define CONSTANT(Type, Name, RowId) Type Name = 0;
#include "tables/constants/BattleParameterConstants.def"
};

}  // namespace TableManager
