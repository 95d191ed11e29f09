#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A right of alliance members and the positions that have it.
class AuthoritySetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;                ///< 1 to 32: the right is the bit ID − 1 of a position's flags
    std::string PositionInfo;  ///< text key of the right's name, shown in the position list and the position editor
    int LevelLimit = 0;        ///< lowest position level that holds the right by default
    int DisableLevel = 0;      ///< highest position level that cannot be given the right
    int Type = 0;              ///< group of the right in the position editor
};

class AuthoritySettings : public Table<AuthoritySettings, AuthoritySetting> {
public:
    AuthoritySettings();
};

/// An element of the alliance flag.
class GuildFlagSetting : public Tavrin::Table::TableRowParser {
public:
    int GuildFlagID = 0;
    int Type = 0;  ///< 1 colour, 2 shape, 3 logo, 4 frame; 0 the mask of the shape 200 rows before
    std::string Color;
    int ResourceId = 0;  ///< IconResources id of the element's picture

    /// Empty when there is no such picture.
    std::string IconResourcePath() const;
};

class GuildFlagSettings : public Table<GuildFlagSettings, GuildFlagSetting> {
public:
    GuildFlagSettings();
};

/// An exchange of the alliance warehouse.
class GuildWarehouseSetting : public Tavrin::Table::TableRowParser {
public:
    int ExchangeID = 0;
    int RequirementID = 0;      ///< Item id of the alliance warehouse stock that the exchange converts
    int RequirementAmount = 0;  ///< amount of that item required per alliance member
    int ItemID = 0;
};

class GuildWarehouseSettings : public Table<GuildWarehouseSettings, GuildWarehouseSetting> {
public:
    GuildWarehouseSettings();
};

}  // namespace TableManager
