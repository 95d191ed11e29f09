#pragma once

#include <array>
#include <string>

#include "tables/Kept.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class AttributeTypeSetting;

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

    /// The attribute that the bonus changes.
    const AttributeTypeSetting* TypeSetting() const;
    /// The text key of the attribute's name; empty without an attribute.
    std::string Name() const;
    /// The values of the qualities 1 to 5.
    const std::array<float, 5>& ValueList() const;

    struct AbilityData {
        std::string name;
        int type;
        float value;
    };
    /// The bonus at quality 1, whatever the quality of its owner.
    AbilityData GetAbilityData() const { return {Name(), Type, ValueQuality1}; }

    // The value of an ability as a text: 0.125 is "+12.5%" and 1200 "+1,200", by the kind of the attribute. Without
    // `signal` there is no plus sign. Qualities are 1 to 5.
    std::string ValueString(int quality, bool signal) const;
    /// With the attribute's name in front.
    std::string AbilityValueString(int quality) const;
    static std::string GetValueStringByType(int abilityType, float value, int targetType, bool signal);
    static std::string GetAbilityValueString(int abilityType, float value, int targetType);
    static std::string GetValueString(int ability, float value);

private:
    Kept<std::array<float, 5>> _valueList;
    RowReference<AttributeTypeSetting> _typeSetting;
};

class AbilitySettings : public Table<AbilitySettings, AbilitySetting> {
public:
    AbilitySettings();
};

}  // namespace TableManager
