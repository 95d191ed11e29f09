#include "tables/growth/TechSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

TechSettings::TechSettings()
    : Table("Tech.bytes", {{"TechID", &Row::TechID},
                           {"Name", &Row::Name, TextKey},
                           {"TechGroup", &Row::TechGroup, TechGroupSettings::Has},
                           {"TechLocation", &Row::TechLocation},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"TechInfo", &Row::TechInfo, TextKey}}) {}

TechGroupSettings::TechGroupSettings()
    : Table("TechGroup.bytes", {{"TechGroupID", &Row::TechGroupID},
                                {"Name", &Row::Name, TextKey},
                                {"TechGroupLocation", &Row::TechGroupLocation},
                                {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                {"Show", &Row::Show},
                                {"ConditionID", &Row::ConditionID, ConditionSettings::HasGroup},
                                {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager
