#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// One level of the player.
class PlayerLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int PlayerLevel = 0;
    int Exp = 0;
    int RewardId = 0;   ///< Reward id: the reward shown on reaching this level
    int BasePower = 0;  ///< power credited to a player of this level
};

class PlayerLevelSettings : public Table<PlayerLevelSettings, PlayerLevelSetting> {
public:
    PlayerLevelSettings();
};

/// What a feature offers from one level on.
class LevelFunctionSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int Type = 0;   ///< the feature whose list the row belongs to
    int Level = 0;  ///< the level the row applies to
    int Value1 = 0;
    int Value2 = 0;
};

class LevelFunctionSettings : public Table<LevelFunctionSettings, LevelFunctionSetting> {
public:
    LevelFunctionSettings();
};

/// A privilege of one VIP level.
class VIPDataSetting : public Tavrin::Table::TableRowParser {
public:
    int VIPDataID = 0;  ///< group × 100 + VIP level
    int Type = 0;       ///< kind of privilege
    int Value1 = 0;     ///< the privilege's value
    int Value2 = 0;
    std::string Name;  ///< text key of the privilege's text, a format with the placeholder "{0}" for the value
};

class VIPDataSettings : public Table<VIPDataSettings, VIPDataSetting> {
public:
    VIPDataSettings();
};

/// A picture or frame for the player's profile.
class PortraitSetting : public Tavrin::Table::TableRowParser {
public:
    int PortraitID = 0;
    int IconResource = 0;
};

class PortraitSettings : public Table<PortraitSettings, PortraitSetting> {
public:
    PortraitSettings();
};

}  // namespace TableManager
