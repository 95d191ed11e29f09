#include "tables/growth/GuildTechSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/world/WorldBuildingSettings.h"

namespace TableManager {

GuildTechSettings::GuildTechSettings()
    : Table("GuildTech.bytes", {{"GuildTechID", &Row::GuildTechID},
                                {"Name", &Row::Name, TextKey},
                                {"GuildtechGroup", &Row::GuildtechGroup, GuildTechGroupSettings::Has},
                                {"Order", &Row::Order},
                                {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                {"TechInfo", &Row::TechInfo, TextKey},
                                {"LogName", &Row::LogName}}) {}

GuildTechGroupSettings::GuildTechGroupSettings()
    : Table("GuildTechGroup.bytes", {{"ID", &Row::ID},
                                     {"Name", &Row::Name, TextKey},
                                     {"Order", &Row::Order},
                                     {"RelativeBuilding", &Row::RelativeBuilding, WorldBuildingSettings::Has}}) {}

GuildTechLevelSettings::GuildTechLevelSettings()
    : Table("GuildTechLevel.bytes",
            {{"GuildTechLevelID", &Row::GuildTechLevelID,
              [](const Row& row) { return GuildTechSettings::Has(OwnerOf(row.GuildTechLevelID)); }},
             {"Level", &Row::Level},
             {"Ability", &Row::Ability, AbilitySettings::Has},
             {"RequirementEnergy", &Row::RequirementEnergy},
             {"Type", &Row::Type},
             {"Amount", &Row::Amount},
             {"GoldAmount", &Row::GoldAmount},
             {"GuildCoin", &Row::GuildCoin},
             {"GuildContribution", &Row::GuildContribution},
             {"TechEnergy", &Row::TechEnergy},
             {"GuildPoint", &Row::GuildPoint},
             {"GoldGuildCoin", &Row::GoldGuildCoin},
             {"GoldContribution", &Row::GoldContribution},
             {"GoldTechEnergy", &Row::GoldTechEnergy},
             {"GoldGuildPoint", &Row::GoldGuildPoint}}) {}

}  // namespace TableManager
