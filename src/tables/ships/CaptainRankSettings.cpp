/*
 * Binds the captain level, rank and promotion tables and works out at which rank each further
 * fixed skill opens. OnReload distils the rank rows into _moreSkillRanks, where index i stands for
 * the rank that brings skill i + 1. The three rank lookups read that list rather than the table,
 * so they depend on its order.
 */
#include "tables/ships/CaptainRankSettings.h"

#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemSettings.h"

namespace TableManager {

CaptainLevelSettings::CaptainLevelSettings()
    : Table("CaptainLevel.bytes", {{"CaptainLevel", &Row::CaptainLevel},
                                   {"Exp", &Row::Exp},
                                   {"Ability1", &Row::Ability1, AbilitySettings::Has}}) {}

CaptainRankSettings::CaptainRankSettings()
    : Table("CaptainRank.bytes", {{"CaptainRankID", &Row::CaptainRankID},
                                  {"Name", &Row::Name, TextKey},
                                  {"Unlock", &Row::Unlock},
                                  {"Ability", &Row::Ability, AbilitySettings::Has},
                                  {"LevelLimit", &Row::LevelLimit}}) {}

void CaptainRankSettings::OnReload() {
    _moreSkillRanks.clear();
    // A row is taken only if it unlocks exactly one skill more than the list already holds, so
    // Unlock values 0, 1, 1, 2 keep the second and the fourth row. The result depends on row
    // order, and a count that no row has ends the list there.
    for (const Row& row : GetAll())
        if (row.Unlock == int(_moreSkillRanks.size()) + 1) _moreSkillRanks.push_back(&row);
}

const CaptainRankSetting* CaptainRankSettings::GetSkillRank(int unlock) {
    const auto& ranks = GetInstance()._moreSkillRanks;
    return unlock >= 1 && unlock <= int(ranks.size()) ? ranks[std::size_t(unlock - 1)] : nullptr;
}

// Searches from the back for the last listed rank not above the given one; base() points just
// behind it, so the distance from the start is the count. With listed ranks 2, 4 and 6, rank 5
// gives 2 and rank 1 gives 0.
int CaptainRankSettings::GetMaxUnlockSkillCount(int rank) {
    const auto& ranks = GetInstance()._moreSkillRanks;
    const auto isReached = [rank](const Row* row) { return row->CaptainRankID <= rank; };
    return int(std::find_if(ranks.rbegin(), ranks.rend(), isReached).base() - ranks.begin());
}

// Needs an exact match, unlike GetMaxUnlockSkillCount: with listed ranks 2, 4 and 6, rank 4 gives
// 2 but rank 5 gives 0.
int CaptainRankSettings::GetUnlockSkillIndex(int rank) {
    const auto& ranks = GetInstance()._moreSkillRanks;
    const auto found = std::ranges::find(ranks, rank, &Row::CaptainRankID);
    return found == ranks.end() ? 0 : int(found - ranks.begin()) + 1;
}

CaptainRankUpSettings::CaptainRankUpSettings()
    : Table("CaptainRankUp.bytes", {{"CaptainRankUpID", &Row::CaptainRankUpID},
                                    {"ItemIndex1", &Row::ItemIndex1, ItemSettings::Has},
                                    {"ItemAmount1", &Row::ItemAmount1},
                                    {"ItemIndex2", &Row::ItemIndex2, ItemSettings::Has},
                                    {"ItemAmount2", &Row::ItemAmount2},
                                    {"ItemIndex3", &Row::ItemIndex3, ItemSettings::Has},
                                    {"ItemAmount3", &Row::ItemAmount3}}) {}

// Slots with the same item are added up, and a slot lacking an id or an amount leaves no entry:
// (7, 2), (7, 3), (0, 5) becomes 7 with 5.
Core::OrderedMap<int, int> CaptainRankUpSetting::GetItemDict() const {
    Core::OrderedMap<int, int> items;
    for (const auto& [id, amount] :
         {std::pair(ItemIndex1, ItemAmount1), std::pair(ItemIndex2, ItemAmount2), std::pair(ItemIndex3, ItemAmount3)})
        if (id > 0 && amount > 0) items[id] += amount;
    return items;
}

}  // namespace TableManager
