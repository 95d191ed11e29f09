#include "tables/items/AbilitySettings.h"

#include "tables/items/AttributeTypeSettings.h"

namespace TableManager {

AbilitySettings::AbilitySettings()
    : Table("Ability.bytes",
            {{"AbilityID", &Row::AbilityID},
             {"TargetType", &Row::TargetType},
             {"Type", &Row::Type,
              [](const Row& row) { return AttributeTypeSettings::Has(row.Type * 100 + row.TargetType); }},
             {"ValueQuality1", &Row::ValueQuality1},
             {"ValueQuality2", &Row::ValueQuality2},
             {"ValueQuality3", &Row::ValueQuality3},
             {"ValueQuality4", &Row::ValueQuality4},
             {"ValueQuality5", &Row::ValueQuality5}}) {}

}  // namespace TableManager
