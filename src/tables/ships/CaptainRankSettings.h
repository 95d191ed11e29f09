#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// One level of a captain.
class CaptainLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainLevel = 0;
    int Exp = 0;  ///< total experience at which a captain leaves this level
    int Ability1 = 0;
};

class CaptainLevelSettings : public Table<CaptainLevelSettings, CaptainLevelSetting> {
public:
    CaptainLevelSettings();
};

/// One rank of a captain.
class CaptainRankSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainRankID = 0;
    std::string Name;  ///< text key of the rank's name
    int Unlock = 0;    ///< how many of the captain's four fixed skills are active at this rank
    int Ability = 0;
    int LevelLimit = 0;  ///< the highest level a captain of this rank can reach
};

class CaptainRankSettings : public Table<CaptainRankSettings, CaptainRankSetting> {
public:
    CaptainRankSettings();
};

/// The price of one promotion.
class CaptainRankUpSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainRankUpID = 0;  ///< cost group × 100 + the rank the captain is promoted from
    int ItemIndex1 = 0;       ///< item table id of the first item the promotion needs (0 = none)
    int ItemAmount1 = 0;      ///< how many of the first item
    int ItemIndex2 = 0;       ///< item table id of the second item (0 = none)
    int ItemAmount2 = 0;      ///< how many of the second item
    int ItemIndex3 = 0;       ///< item table id of the third item (0 = none)
    int ItemAmount3 = 0;      ///< how many of the third item
};

class CaptainRankUpSettings : public Table<CaptainRankUpSettings, CaptainRankUpSetting> {
public:
    CaptainRankUpSettings();
};

}  // namespace TableManager
