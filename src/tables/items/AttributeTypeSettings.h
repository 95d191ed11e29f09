#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// An attribute and how its values are shown.
class AttributeTypeSetting : public Tavrin::Table::TableRowParser {
public:
    int AttributeTypeID = 0;
    std::string Name;     ///< text key of the attribute's name
    int Type = 0;         ///< kind of number that the player's attribute store keeps for this attribute
    int DisplayType = 0;  ///< how values of the attribute are shown: 1 = a whole number, 2 = a percentage
    std::string Info;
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
};

}  // namespace TableManager
