#pragma once

#include <string>
#include <vector>

#include "tables/Table.h"

namespace TableManager {

class AbilitySetting;
class GuildTechLevelSetting;

/// A technology of the alliance.
class GuildTechSetting : public Tavrin::Table::TableRowParser {
public:
    int GuildTechID = 0;
    std::string Name;        ///< text key of the technology's name
    int GuildtechGroup = 0;  ///< GuildTechGroup id of the tab the technology belongs to
    int Order = 0;
    int IconResources = 0;  ///< IconResources id of the technology's icon
    std::string TechInfo;   ///< text key of the technology's description
    std::string LogName;

    /// Null when the technology has no such level.
    const GuildTechLevelSetting* GetLevelSetting(int lv) const;
    /// The bonus that all levels up to this one add up to, as a text; "Error" for a level that does not exist.
    std::string GetTechValueStr(int lv) const;
};

class GuildTechSettings : public Table<GuildTechSettings, GuildTechSetting> {
public:
    GuildTechSettings();

    /// The technologies of a tab.
    static std::vector<const GuildTechSetting*> GetTechGroup(int group);
};

/// A tab of alliance technologies.
class GuildTechGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Name;  ///< text key of the tab's caption
    int Order = 0;
    int RelativeBuilding = 0;  ///< WorldBuilding id of the alliance building that powers the group
};

class GuildTechGroupSettings : public Table<GuildTechGroupSettings, GuildTechGroupSetting> {
public:
    GuildTechGroupSettings();
};

/// A technology while it stands at one level, with the price and gain of donations.
class GuildTechLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int GuildTechLevelID = 0;  ///< GuildTechID × 100 + level, so a technology has at most 100 levels, 0 to 99
    int Level = 0;
    int Ability = 0;            ///< Ability id of the bonus that reaching this level adds
    int RequirementEnergy = 0;  ///< donation energy needed at this level to reach the next level
    int Type = 0;        ///< resource that a resource donation at this level takes: 1 food, 2 metal, 3 oil, 4 uranium
    int Amount = 0;      ///< amount of that resource one resource donation costs
    int GoldAmount = 0;  ///< gold one gold donation costs
    int GuildCoin = 0;   ///< alliance coins shown as the gain of one resource donation
    int GuildContribution = 0;  ///< contribution shown as the gain of one resource donation
    int TechEnergy = 0;         ///< technology energy shown as the gain of one resource donation
    int GuildPoint = 0;         ///< alliance points shown as the gain of one resource donation
    int GoldGuildCoin = 0;      ///< alliance coins shown as the gain of one gold donation
    int GoldContribution = 0;   ///< contribution shown as the gain of one gold donation
    int GoldTechEnergy = 0;     ///< technology energy shown as the gain of one gold donation
    int GoldGuildPoint = 0;     ///< alliance points shown as the gain of one gold donation

    /// Null when there is no such ability.
    const AbilitySetting* GetAbility() const;
};

class GuildTechLevelSettings : public Table<GuildTechLevelSettings, GuildTechLevelSetting> {
public:
    GuildTechLevelSettings();
};

}  // namespace TableManager
