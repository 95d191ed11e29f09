#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A bonus on one attribute.
class AbilitySetting : public Tavrin::Table::TableRowParser {
public:
    int AbilityID = 0;
    int TargetType = 0;  ///< what the bonus applies to
    int Type = 0;        ///< the attribute kind
    float ValueQuality1 = 0;
    float ValueQuality2 = 0;
    float ValueQuality3 = 0;
    float ValueQuality4 = 0;
    float ValueQuality5 = 0;

    // The value of an ability as a text: 0.125 is "12.5%" or "1,200" by the kind of the attribute. With `signal` a
    // value that is not negative has a plus sign.
    std::string ValueString(int quality, bool signal) const;
    /// With the attribute's name in front.
    std::string AbilityValueString(int quality) const;
    static std::string GetValueStringByType(int abilityType, float value, int targetType, bool signal);
    static std::string GetAbilityValueString(int abilityType, float value, int targetType);
    static std::string GetValueString(int ability, float value);
};

class AbilitySettings : public Table<AbilitySettings, AbilitySetting> {
public:
    AbilitySettings();
};

}  // namespace TableManager
