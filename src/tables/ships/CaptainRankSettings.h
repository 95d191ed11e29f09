#pragma once

#include <string>
#include <vector>

#include "core/types/OrderedMap.h"
#include "tables/Table.h"

namespace TableManager {

/// One level of a captain.
class CaptainLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainLevel = 0;
    int Exp = 0;       ///< total experience at which a captain leaves this level
    int Ability1 = 0;  ///< Ability id: how many ships a captain of this level leads
};

class CaptainLevelSettings : public Table<CaptainLevelSettings, CaptainLevelSetting> {
public:
    CaptainLevelSettings();

    // The total experience at which a level begins and ends. A level that the table lacks ends at 0.
    static int StartOf(int level) { return EndOf(level - 1); }
    static int EndOf(int level) {
        const Row* const row = Get(level);
        return row ? row->Exp : 0;
    }
};

/// One rank of a captain.
class CaptainRankSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainRankID = 0;
    std::string Name;    ///< text key of the rank's name
    int Unlock = 0;      ///< how many of the captain's four fixed skills are active at this rank
    int Ability = 0;     ///< Ability id: how many more ships a captain of this rank leads
    int LevelLimit = 0;  ///< the highest level a captain of this rank can reach
};

class CaptainRankSettings : public Table<CaptainRankSettings, CaptainRankSetting> {
public:
    CaptainRankSettings();

    // At which ranks the fixed skills become active.
    /// The first rank with so many active skills; null when there is none.
    static const CaptainRankSetting* GetSkillRank(int unlock);
    static int GetMaxUnlockSkillCount(int rank);
    /// The number of the skill that a promotion to this rank opens, from 1 on; 0 for none.
    static int GetUnlockSkillIndex(int rank);

private:
    void OnReload() override;

    std::vector<const CaptainRankSetting*> _moreSkillRanks;  ///< the first rank with 1 skill, with 2, ...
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

    /// The amounts by item id.
    Core::OrderedMap<int, int> GetItemDict() const;
};

class CaptainRankUpSettings : public Table<CaptainRankUpSettings, CaptainRankUpSetting> {
public:
    CaptainRankUpSettings();
};

}  // namespace TableManager
