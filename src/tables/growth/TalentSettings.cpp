#include "tables/growth/TalentSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

TalentSettings::TalentSettings()
    : Table("Talent.bytes", {{"TalentID", &Row::TalentID},
                             {"Name", &Row::Name, TextKey},
                             {"TalentLocation", &Row::TalentLocation},
                             {"MultipleCondition", &Row::MultipleCondition},
                             {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                             {"AbilityIcon", &Row::AbilityIcon},
                             {"Info", &Row::Info, TextKey},
                             {"BasePower", &Row::BasePower}}) {}

TalentConditionSettings::TalentConditionSettings()
    : Table("TalentCondition.bytes",
            {{"TalentConditionID", &Row::TalentConditionID,
              [](const Row& row) { return TalentSettings::Has(OwnerOf(row.TalentConditionID)); }},
             {"TalentID", &Row::TalentID, TalentSettings::Has},
             {"Value1", &Row::Value1}}) {}

TalentLevelSettings::TalentLevelSettings()
    : Table("TalentLevel.bytes", {{"TalentLevelID", &Row::TalentLevelID,
                                   [](const Row& row) { return TalentSettings::Has(OwnerOf(row.TalentLevelID)); }},
                                  {"Level", &Row::Level},
                                  {"Ability", &Row::Ability, AbilitySettings::Has},
                                  {"UnlockID", &Row::UnlockID, UnlockSettings::Has},
                                  {"BasePower", &Row::BasePower}}) {}

}  // namespace TableManager
