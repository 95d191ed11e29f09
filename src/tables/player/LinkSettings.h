#pragma once

#include <string>

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

class PVEStageSetting;

/// A fan page for one language.
class FanGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Language = 0;  ///< Language id: the display language for which it is offered
    int Content = 0;   ///< the button style of the entry
    std::string URL;   ///< the web address that the button opens: a fan-group page or a forum page
};

class FanGroupSettings : public Table<FanGroupSettings, FanGroupSetting> {
public:
    FanGroupSettings();
};

/// A forum page for one language.
class ForumSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Language = 0;  ///< Language id: the display language for which it is offered
    int Content = 0;   ///< the button style of the entry
    std::string URL;   ///< the web address that the button opens: a fan-group page or a forum page
};

class ForumSettings : public Table<ForumSettings, ForumSetting> {
public:
    ForumSettings();
};

/// A place where items can be had.
class SourceLinkSetting : public Tavrin::Table::TableRowParser {
public:
    int SourceLinkID = 0;  ///< source group id × 100 + the place's number within the group
    int Type = 0;          ///< the kind of place: 1 for a stage
    int Parameter1 = 0;    ///< for a stage its PVEStage id
    int Parameter2 = 0;

    /// Null for any other kind of place.
    const PVEStageSetting* Stage() const;
};

class SourceLinkSettings : public Table<SourceLinkSettings, SourceLinkSetting> {
public:
    SourceLinkSettings();

    /// The places of a source group; null for an unknown one.
    static RowList<SourceLinkSetting> GetLinkList(int id) { return GetInstance()._byGroup.Find(id); }

private:
    void OnReload() override;

    RowGroups<SourceLinkSetting> _byGroup;
};

}  // namespace TableManager
