#pragma once

#include <string>
#include <string_view>

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

/// The value in hundredths, without the noise of its last bits: halves go to the even neighbour.
double InHundredths(float value, int decimals);

/// An attribute and how its values are shown.
class AttributeTypeSetting : public Tavrin::Table::TableRowParser {
public:
    static constexpr int Percentage = 2;  ///< a display type

    int AttributeTypeID = 0;
    std::string Name;     ///< text key of the attribute's name
    int Type = 0;         ///< kind of number that the player's attribute store keeps for this attribute
    int DisplayType = 0;  ///< how values of the attribute are shown: 1 = a whole number, 2 = a percentage
    std::string Info;

    // The value as a text: 0.125 is "12.5%" or "0.125" by the display type. With `signal` a value that is not negative
    // has a plus sign.
    std::string ValueString(float value) const { return GetValueString(DisplayType, value, false); }
    static std::string GetValueString(int displayType, float value, bool signal);
    /// With the attribute's name in front and always with a sign.
    std::string AttributeValueString(float value) const { return GetAttributeValueString(Name, DisplayType, value); }
    static std::string GetAttributeValueString(std::string_view name, int displayType, float value);
};

class AttributeTypeSettings : public Table<AttributeTypeSettings, AttributeTypeSetting> {
public:
    AttributeTypeSettings();
};

/// The text that stands for a range of numbers.
class ApproximateSetting : public Tavrin::Table::TableRowParser {
public:
    int No = 0;        ///< row id: format group × 1000 + n
    int Min = 0;       ///< lowest value of the row's range, inclusive
    int Max = 0;       ///< highest value of the row's range, inclusive
    std::string Text;  ///< the approximate text shown for values in the range (a text key)
};

class ApproximateSettings : public Table<ApproximateSettings, ApproximateSetting> {
public:
    ApproximateSettings();

    /// The text of the first range in the format group that holds the value. A gap in the table shows in the text.
    static std::string ToApproximate(int formatTypeId, int value);

private:
    void OnReload() override;

    RowGroups<ApproximateSetting> _byFormat;
};

}  // namespace TableManager
