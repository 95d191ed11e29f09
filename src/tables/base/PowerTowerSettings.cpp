#include "tables/base/PowerTowerSettings.h"

#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

PowerTowerSettings::PowerTowerSettings()
    : Table("PowerTower.bytes", {{"PowerTowerID", &Row::PowerTowerID},
                                 {"Name", &Row::Name, TextKey},
                                 {"Level", &Row::Level},
                                 {"Type", &Row::Type},
                                 {"BuildingResources", &Row::BuildingResources, BuildingResourcesSettings::Has},
                                 {"RandomEffect1", &Row::RandomEffect1, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate1", &Row::RandomEffectRate1},
                                 {"RandomEffect2", &Row::RandomEffect2, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate2", &Row::RandomEffectRate2},
                                 {"RandomEffect3", &Row::RandomEffect3, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate3", &Row::RandomEffectRate3},
                                 {"RandomEffect4", &Row::RandomEffect4, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate4", &Row::RandomEffectRate4},
                                 {"RandomEffect5", &Row::RandomEffect5, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate5", &Row::RandomEffectRate5},
                                 {"RandomEffect6", &Row::RandomEffect6, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate6", &Row::RandomEffectRate6},
                                 {"RandomEffect7", &Row::RandomEffect7, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate7", &Row::RandomEffectRate7},
                                 {"RandomEffect8", &Row::RandomEffect8, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate8", &Row::RandomEffectRate8},
                                 {"RandomEffect9", &Row::RandomEffect9, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate9", &Row::RandomEffectRate9},
                                 {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                                 {"ExtractItem", &Row::ExtractItem, ItemSettings::Has},
                                 {"ItemAmount", &Row::ItemAmount},
                                 {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                 {"Info", &Row::Info, TextKey},
                                 {"BuildingResources2", &Row::BuildingResources2, BuildingResourcesSettings::Has},
                                 {"ChargeEffect", &Row::ChargeEffect, EffectResourcesSettings::Has},
                                 {"BuildingName", &Row::BuildingName, TextKey},
                                 {"LogName", &Row::LogName}}) {}

PowerTowerEffectSettings::PowerTowerEffectSettings()
    : Table("PowerTowerEffect.bytes",
            {{"PowerTowerEffectID", &Row::PowerTowerEffectID},
             {"Name", &Row::Name, TextKey},
             {"TargetType", &Row::TargetType},
             {"Type", &Row::Type,
              [](const Row& row) { return AttributeTypeSettings::Has(row.Type * 100 + row.TargetType); }},
             {"ValueMin", &Row::ValueMin},
             {"ValueMax", &Row::ValueMax},
             {"Time", &Row::Time},
             {"Info", &Row::Info, TextKey},
             {"BasePower", &Row::BasePower}}) {}

}  // namespace TableManager
