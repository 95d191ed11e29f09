#pragma once

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

/// One level of a research.
class TechLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int TechLevelID = 0;    ///< research id × 100 + level
    int Level = 0;          ///< level number, from 1
    int ManufactureID = 0;  ///< Manufacture id that researching this level requires
    int Ability = 0;        ///< Ability id granted at this level
    int UnlockID = 0;       ///< the unlock granted at this level
    int BasePower = 0;      ///< power of the research at this level
};

class TechLevelSettings : public Table<TechLevelSettings, TechLevelSetting> {
public:
    TechLevelSettings();

    static const TechLevelSetting* GetTechLevelSetting(int techID, int level) { return Get(techID * 100 + level); }
};

/// A feature that a level unlocks.
class UnlockSetting : public Tavrin::Table::TableRowParser {
public:
    int UnlockID = 0;
    int Type = 0;
    int Value1 = 0;  ///< what is unlocked, by kind
};

class UnlockSettings : public Table<UnlockSettings, UnlockSetting> {
public:
    UnlockSettings();

    /// What an owner, such as a level of a building, unlocks. Null when it has no rows.
    static RowList<UnlockSetting> GetUnlockSetting(int id) { return GetInstance()._byOwner.Find(id); }
    static bool HasGroup(int id) { return GetUnlockSetting(id) != nullptr; }

private:
    void OnReload() override;

    RowGroups<UnlockSetting> _byOwner;
};

}  // namespace TableManager
