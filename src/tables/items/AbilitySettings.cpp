#include "tables/items/AbilitySettings.h"

namespace TableManager {

AbilitySettings::AbilitySettings()
    : Table("Ability.bytes", {{"AbilityID", &Row::AbilityID},
                              {"TargetType", &Row::TargetType},
                              {"Type", &Row::Type},
                              {"ValueQuality1", &Row::ValueQuality1},
                              {"ValueQuality2", &Row::ValueQuality2},
                              {"ValueQuality3", &Row::ValueQuality3},
                              {"ValueQuality4", &Row::ValueQuality4},
                              {"ValueQuality5", &Row::ValueQuality5}}) {}

}  // namespace TableManager
