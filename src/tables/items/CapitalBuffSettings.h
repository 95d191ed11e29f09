#pragma once

#include <string>

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

class AbilitySetting;

/// A temporary bonus of the home port.
class CapitalBuffSetting : public Tavrin::Table::TableRowParser {
public:
    int CapitalBuffID = 0;
    int BuffTypeIndex = 0;  ///< the buff's type: a BuffTypeID of the CapitalBuffType table
    int SpecialType = 0;
    int AbilityID = 0;   ///< ability table id of the first effect granted to the player while the buff is active
    int AbilityID2 = 0;  ///< ability table id of the second effect (0 = none)
    int AbilityID3 = 0;  ///< ability table id of the third effect (0 = none)

    /// The first effect; null without one.
    const AbilitySetting* GetAbility() const;
    /// The name of the item that grants the buff.
    std::string GetBuffName() const;
};

class CapitalBuffSettings : public Table<CapitalBuffSettings, CapitalBuffSetting> {
public:
    CapitalBuffSettings();
};

/// A line of the list of bonuses.
class CapitalBuffTypeSetting : public Tavrin::Table::TableRowParser {
public:
    int BuffTypeID = 0;
    int Tab = 0;  ///< the tab of the buff menu that lists the type
    int AutoHide = 0;
    int GroupID = 0;  ///< heading group within the tab
    int Order = 0;
    std::string Name;       ///< text key of the type's name
    std::string Info;       ///< text key of the type's description
    int IconResources = 0;  ///< id in the IconResources table of the type's icon
    int Multibuff = 0;      ///< exclusion group across types
    int StoreID = 0;        ///< the in-game store menu that the type's detail view opens
};

class CapitalBuffTypeSettings : public Table<CapitalBuffTypeSettings, CapitalBuffTypeSetting> {
public:
    CapitalBuffTypeSettings();

    /// The types on a tab of the buff menu, and for 0 those on none. Null for a tab without types.
    static RowList<CapitalBuffTypeSetting> GetCapitalBuffTypeByTab(int tab) { return GetInstance()._byTab.Find(tab); }

private:
    void OnReload() override;

    RowGroups<CapitalBuffTypeSetting> _byTab;
};

}  // namespace TableManager
