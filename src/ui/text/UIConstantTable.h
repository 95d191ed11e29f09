#pragma once

#include <array>

#include "core/collections/EnumCache.h"

/// Texts and text keys by the values of enumerations. Keys stand in braces.
class UIConstantTable {
public:
    NESTED_NAMED_ENUM(WorksResourceBonus, Food = 0, Metal, Oil, Uranium);

    // For developers.
    static const EnumNameTable& AbilitySource();  ///< by EAbilitySource
    static const EnumNameTable& AbilityTarget();  ///< by EAbilityTarget
    static const EnumNameTable& PowerSource();    ///< by EPowerModuleType

    static constexpr std::array WorksResourceIconFileNames{"ui_icon_resource_food", "ui_icon_resource_metal",
                                                           "ui_icon_resource_oil", "ui_icon_resource_radiation"};
    static const EnumNameTable& WorksResourceBonusUIKeys();

    // By WorkingPolicy.
    static const EnumNameTable& WorksPolicyUIKeys();         ///< its name
    static const EnumNameTable& WorksPolicyMessageUIKeys();  ///< what it does
    static const EnumNameTable& WorksOrderUIKeys();          ///< the name of its order
    static const EnumNameTable& WorksOrderIdleUIKeys();      ///< there is nothing to do for it

    static const EnumNameTable& MessageBoxTextKeys();
};
