#include "tables/world/WorldBuildingSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

WorldBuildingSettings::WorldBuildingSettings()
    : Table("WorldBuilding.bytes", {{"WorldBuildingID", &Row::WorldBuildingID},
                                    {"Name", &Row::Name, TextKey},
                                    {"Type", &Row::Type},
                                    {"Info", &Row::Info, TextKey},
                                    {"Size", &Row::Size},
                                    {"Area", &Row::Area},
                                    {"HP", &Row::HP},
                                    {"GuildPoint", &Row::GuildPoint},
                                    {"Ability", &Row::Ability, AbilitySettings::Has},
                                    {"Ability2", &Row::Ability2, AbilitySettings::Has},
                                    {"Ability3", &Row::Ability3, AbilitySettings::Has},
                                    {"ArmySize", &Row::ArmySize},
                                    {"ShowType", &Row::ShowType}}) {}

WorldBuildingLevelSettings::WorldBuildingLevelSettings()
    : Table("WorldBuildingLevel.bytes",
            {{"WorldBuildingLevelID", &Row::WorldBuildingLevelID,
              [](const Row& row) { return WorldBuildingSettings::Has(OwnerOf(row.WorldBuildingLevelID)); }},
             {"Level", &Row::Level},
             {"Resource", &Row::Resource, BuildingResourcesSettings::Has},
             {"IconResource", &Row::IconResource, IconResourcesSettings::Has}}) {}

}  // namespace TableManager
