#include "tables/ships/PartSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/WeaponSettings.h"

namespace TableManager {

PartBaseSettings::PartBaseSettings()
    : Table("PartBase.bytes", {{"PartID", &Row::PartID},
                               {"Name", &Row::Name, TextKey},
                               {"Ship", &Row::Ship},
                               {"Type", &Row::Type},
                               {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                               {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                               {"WeaponIndex", &Row::WeaponIndex, WeaponIndexSettings::Has},
                               {"PartResources_Lv1", &Row::PartResources_Lv1, PartResourcesSettings::Has},
                               {"PartResources_Lv2", &Row::PartResources_Lv2, PartResourcesSettings::Has},
                               {"PartResources_Lv3", &Row::PartResources_Lv3, PartResourcesSettings::Has},
                               {"PartResources_Lv4", &Row::PartResources_Lv4, PartResourcesSettings::Has},
                               {"PartResources_Lv5", &Row::PartResources_Lv5, PartResourcesSettings::Has},
                               {"SubWeaponIndex", &Row::SubWeaponIndex, WeaponIndexSettings::Has},
                               {"SubShipType", &Row::SubShipType}}) {}

PartLevelSettings::PartLevelSettings()
    : Table("PartLevel.bytes", {{"PartLevelID", &Row::PartLevelID,
                                 [](const Row& row) { return PartBaseSettings::Has(OwnerOf(row.PartLevelID)); }},
                                {"UpgradeLevel", &Row::UpgradeLevel},
                                {"Ability1", &Row::Ability1, AbilitySettings::Has},
                                {"Ability2", &Row::Ability2, AbilitySettings::Has},
                                {"Ability3", &Row::Ability3, AbilitySettings::Has},
                                {"Requirement", &Row::Requirement, ManufactureSettings::Has}}) {}

PartQualitySettings::PartQualitySettings()
    : Table("PartQuality.bytes", {{"PartQualityID", &Row::PartQualityID,
                                   [](const Row& row) { return PartBaseSettings::Has(OwnerOf(row.PartQualityID)); }},
                                  {"Quality", &Row::Quality},
                                  {"QualityAbility1", &Row::QualityAbility1, AbilitySettings::Has},
                                  {"QualityAbility2", &Row::QualityAbility2, AbilitySettings::Has},
                                  {"Skill1", &Row::Skill1, SkillSettings::Has},
                                  {"Skill2", &Row::Skill2, SkillSettings::Has},
                                  {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                                  {"QualityAbility3", &Row::QualityAbility3, AbilitySettings::Has}}) {}

PartSetSettings::PartSetSettings()
    : Table("PartSet.bytes", {{"ID", &Row::ID},
                              {"Type", &Row::Type},
                              {"Value", &Row::Value},
                              {"Ability1", &Row::Ability1, AbilitySettings::Has},
                              {"Ability2", &Row::Ability2, AbilitySettings::Has},
                              {"Ability3", &Row::Ability3, AbilitySettings::Has}}) {}

PartResourcesSettings::PartResourcesSettings()
    : Table("PartResources.bytes",
            {{"PartResourcesID", &Row::PartResourcesID}, {"Path", &Row::Path}, {"Path_S", &Row::Path_S}}) {}

}  // namespace TableManager
