#include "tables/world/ResourceTileSettings.h"

#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

ResourceTileSettings::ResourceTileSettings()
    : Table("ResourceTile.bytes", {{"ResourceTileID", &Row::ResourceTileID},
                                   {"Name", &Row::Name, TextKey},
                                   {"Level", &Row::Level},
                                   {"Type", &Row::Type},
                                   {"Resources", &Row::Resources, BuildingResourcesSettings::Has},
                                   {"Resources2", &Row::Resources2, BuildingResourcesSettings::Has},
                                   {"ResourceAmount", &Row::ResourceAmount},
                                   {"GatherSpeed", &Row::GatherSpeed},
                                   {"RefreshTime", &Row::RefreshTime},
                                   {"Area", &Row::Area},
                                   {"IconResources1", &Row::IconResources1, IconResourcesSettings::Has},
                                   {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                                   {"Info", &Row::Info, TextKey}}) {}

SuperResourceTileSettings::SuperResourceTileSettings()
    : Table("SuperResourceTile.bytes", {{"SuperResourceTileID", &Row::SuperResourceTileID},
                                        {"Name", &Row::Name, TextKey},
                                        {"Level", &Row::Level},
                                        {"Type", &Row::Type},
                                        {"Resources", &Row::Resources, BuildingResourcesSettings::Has},
                                        {"Resources2", &Row::Resources2, BuildingResourcesSettings::Has},
                                        {"ResourceAmount", &Row::ResourceAmount},
                                        {"GatherSpeed", &Row::GatherSpeed},
                                        {"RestoreTime", &Row::RestoreTime},
                                        {"RefreshTime", &Row::RefreshTime},
                                        {"Area", &Row::Area},
                                        {"IconResources1", &Row::IconResources1, IconResourcesSettings::Has},
                                        {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                                        {"SuperFarmProbability", &Row::SuperFarmProbability},
                                        {"SuperMetalProbability", &Row::SuperMetalProbability},
                                        {"SuperOilProbability", &Row::SuperOilProbability},
                                        {"SuperUraniumProbability", &Row::SuperUraniumProbability},
                                        {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager
