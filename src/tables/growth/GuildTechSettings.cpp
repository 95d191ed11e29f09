/*
 * Loads the alliance technologies, their tabs and their levels, and joins them on request. A level
 * is found by an id computed from the technology and the level number, and leads on to the ability
 * that holds its bonus. The text for a level needs this whole chain to be complete from level 1
 * up.
 */
#include "tables/growth/GuildTechSettings.h"

#include "core/log/Debug.h"
#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/world/WorldBuildingSettings.h"

namespace TableManager {

using CommonUtility::Debug;
using CommonUtility::LogTag;

GuildTechSettings::GuildTechSettings()
    : Table("GuildTech.bytes", {{"GuildTechID", &Row::GuildTechID},
                                {"Name", &Row::Name, TextKey},
                                {"GuildtechGroup", &Row::GuildtechGroup, GuildTechGroupSettings::Has},
                                {"Order", &Row::Order},
                                {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                {"TechInfo", &Row::TechInfo, TextKey},
                                {"LogName", &Row::LogName}}) {}

const GuildTechLevelSetting* GuildTechSetting::GetLevelSetting(int lv) const {
    // Technology 12 at level 3 has the key 1203. The level must stay within 0 to 99: 100 would
    // give 1300, which is level 0 of technology 13.
    return GuildTechLevelSettings::Get(GuildTechID * 100 + lv);
}

// Each level's ability holds just the gain of that level, so gains of 2, 2 and 3 make 7 at level
// 3. The sum is formatted by the ability of the last level, so the levels of a technology need the
// same kind of value.
std::string GuildTechSetting::GetTechValueStr(int lv) const {
    const AbilitySetting* ability = nullptr;
    float sum = 0;
    for (int level = 1; level <= lv; ++level) {
        const GuildTechLevelSetting* setting = GetLevelSetting(level);
        ability = setting ? setting->GetAbility() : nullptr;
        // One gap spoils the whole sum, so a missing level or ability ends the method instead of
        // giving too low a bonus.
        if (!ability) {
            Debug::LogErrorFormat("Level {0} of guild tech {1} has no ability", level, GuildTechID, LogTag::Designer);
            return "Error";
        }
        sum += ability->ValueQuality1;
    }
    // With a level below 1 the loop does not run and the ability is still null.
    if (!ability || ability->AbilityID == -1) return "Error";
    return AbilitySetting::GetValueString(ability->AbilityID, sum);
}

// Scans the whole table and keeps table order, without sorting by Order. An unknown tab gives an
// empty list. The pointers refer to the table's own rows.
std::vector<const GuildTechSetting*> GuildTechSettings::GetTechGroup(int group) {
    std::vector<const Row*> techs;
    for (const Row& tech : GetAll())
        if (tech.GuildtechGroup == group) techs.push_back(&tech);
    return techs;
}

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

const AbilitySetting* GuildTechLevelSetting::GetAbility() const {
    return AbilitySettings::Get(Ability);
}

}  // namespace TableManager
