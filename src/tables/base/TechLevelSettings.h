#pragma once

#include <vector>

#include "core/types/EnumNames.h"
#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

/// What opens up for the player, as far as the code tells the kinds apart.
NAMED_ENUM(UnlockType, Area = 5, Shipyard = 41);

namespace TableManager {

class AbilitySetting;
class ManufactureSetting;
class UnlockSetting;

/// One level of a research.
class TechLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int TechLevelID = 0;    ///< research id × 100 + level
    int Level = 0;          ///< level number, from 1
    int ManufactureID = 0;  ///< Manufacture id that researching this level requires
    int Ability = 0;        ///< Ability id granted at this level
    int UnlockID = 0;       ///< the unlock granted at this level
    int BasePower = 0;      ///< power of the research at this level

    const ManufactureSetting* RequirementSetting() const;
    /// The ability of this level; empty without one.
    const std::vector<const AbilitySetting*>& GetAbilitySettingList() const;
    /// The rows of the owner that UnlockID names; null without any.
    RowList<UnlockSetting> GetUnlockList() const;
    /// Whether the screens list what this level unlocks as a text of its own.
    bool IsShowInfo() const;

private:
    Kept<std::vector<const AbilitySetting*>> _abilities;
    RowListReference<UnlockSetting> _unlocks;
    RowReference<ManufactureSetting> _requirement;
};

class TechLevelSettings : public Table<TechLevelSettings, TechLevelSetting> {
public:
    TechLevelSettings();

    static const TechLevelSetting* GetTechLevelSetting(int techID, int level) { return Get(techID * 100 + level); }
    /// The number of levels that a research has.
    static int GetMaxLevel(int techID);

private:
    void OnReload() override;

    RowGroups<TechLevelSetting> _byTech;
};

/// A feature that a level unlocks.
class UnlockSetting : public Tavrin::Table::TableRowParser {
public:
    int UnlockID = 0;
    int Type = 0;    ///< among others an UnlockType value
    int Value1 = 0;  ///< what is unlocked, by kind
};

class UnlockSettings : public Table<UnlockSettings, UnlockSetting> {
public:
    UnlockSettings();

    /// What an owner, such as a level of a building, unlocks. Null when it has no rows.
    static RowList<UnlockSetting> GetUnlockSetting(int id) { return GetInstance()._byOwner.Find(id); }
    static bool HasGroup(int id) { return GetUnlockSetting(id) != nullptr; }
    /// All rows of a kind.
    static std::vector<const UnlockSetting*> GetUnlockSettingByType(int type);

private:
    void OnReload() override;

    RowGroups<UnlockSetting> _byOwner;
};

}  // namespace TableManager
