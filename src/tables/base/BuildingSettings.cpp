#include "tables/base/BuildingSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

BuildingSettings::BuildingSettings()
    : Table("Building.bytes", {{"BuildingID", &Row::BuildingID},
                               {"Name", &Row::Name, TextKey},
                               {"Type", &Row::Type},
                               {"MaxCount", &Row::MaxCount},
                               {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                               {"UpgradeResources", &Row::UpgradeResources, BuildingResourcesSettings::Has},
                               {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                               {"BuildingInfo", &Row::BuildingInfo, TextKey},
                               {"Button1", &Row::Button1, BuildingButtonSettings::Has},
                               {"Button2", &Row::Button2, BuildingButtonSettings::Has},
                               {"Button3", &Row::Button3, BuildingButtonSettings::Has},
                               {"Button4", &Row::Button4, BuildingButtonSettings::Has},
                               {"Button5", &Row::Button5, BuildingButtonSettings::Has}}) {}

BuildingLevelUpSettings::BuildingLevelUpSettings()
    : Table("BuildingLevelUp.bytes",
            {{"BuildingLevelUpID", &Row::BuildingLevelUpID,
              [](const Row& row) { return BuildingSettings::Has(OwnerOf(row.BuildingLevelUpID)); }},
             {"Level", &Row::Level},
             {"Requirement", &Row::Requirement, ManufactureSettings::Has},
             {"Ability1", &Row::Ability1, AbilitySettings::Has},
             {"Ability2", &Row::Ability2, AbilitySettings::Has},
             {"Ability3", &Row::Ability3, AbilitySettings::Has},
             {"Ability4", &Row::Ability4, AbilitySettings::Has},
             {"Ability5", &Row::Ability5, AbilitySettings::Has},
             {"Unlock", &Row::Unlock, UnlockSettings::HasGroup},
             {"BuildingResources1", &Row::BuildingResources1, BuildingResourcesSettings::Has},
             {"BuildingResources2", &Row::BuildingResources2, BuildingResourcesSettings::Has},
             {"BuildingResources3", &Row::BuildingResources3, BuildingResourcesSettings::Has},
             {"BuildingResources4", &Row::BuildingResources4, BuildingResourcesSettings::Has},
             {"BasePower", &Row::BasePower}}) {}

BuildingButtonSettings::BuildingButtonSettings()
    : Table("BuildingButton.bytes", {{"BuildingButtonID", &Row::BuildingButtonID},
                                     {"Name", &Row::Name, TextKey},
                                     {"Resources", &Row::Resources},
                                     {"Condition", &Row::Condition}}) {}

}  // namespace TableManager
