#include "tables/growth/TalentSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

TalentSettings::TalentSettings()
    : Table("Talent.bytes", {{"TalentID", &Row::TalentID},
                             {"Name", &Row::Name},
                             {"TalentLocation", &Row::TalentLocation},
                             {"MultipleCondition", &Row::MultipleCondition},
                             {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                             {"AbilityIcon", &Row::AbilityIcon},
                             {"Info", &Row::Info},
                             {"BasePower", &Row::BasePower}}) {}

TalentConditionSettings::TalentConditionSettings()
    : Table("TalentCondition.bytes",
            {{"TalentConditionID", &Row::TalentConditionID}, {"TalentID", &Row::TalentID}, {"Value1", &Row::Value1}}) {}

TalentLevelSettings::TalentLevelSettings()
    : Table("TalentLevel.bytes", {{"TalentLevelID", &Row::TalentLevelID},
                                  {"Level", &Row::Level},
                                  {"Ability", &Row::Ability, AbilitySettings::Has},
                                  {"UnlockID", &Row::UnlockID, UnlockSettings::Has},
                                  {"BasePower", &Row::BasePower}}) {}

}  // namespace TableManager
