#pragma once

#include <span>

#include "tables/Kept.h"
#include "tables/constants/Constant.h"

namespace TableManager {

/// The constants of the game as plain values: ParameterSettings::SingleSetting().MaxItemCount.
class ParameterSettingRemap {
public:
    /// Reads the rows of the Parameter table. Throws when one is missing or holds no number of the constant's type.
    explicit ParameterSettingRemap(ConstantsBy by);

    /// All constants in the order of their list.
    static std::span<const Constant<ParameterSettingRemap>> Header();

    // The greatest among all ships.
    int MaxCooldown() const { return OfShips().cooldown; }
    float MaxAttackRange() const { return OfShips().attackRange; }

private:
    struct ShipMaxima {
        int cooldown = 0;
        float attackRange = 0;
    };
    const ShipMaxima& OfShips() const;

    Kept<ShipMaxima> _shipMaxima;

public:
#define CONSTANT(Type, Name, RowId) Type Name = 0;
#include "tables/constants/ParameterConstants.def"
};

}  // namespace TableManager
