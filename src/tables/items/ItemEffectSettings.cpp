/*
 * Checks and indexes item effects, and derives from two further tables how item types are sorted
 * and whether an item's owned amount is shown. The effect index by buff and the sort weights are
 * rebuilt in OnReload, and the static getters only read them. The owned amount is decided from the
 * rows on each call.
 */
#include "tables/items/ItemEffectSettings.h"

#include "core/log/Debug.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace {

// What Value1 means depends on Type: a buff id, a ship id, or for other types a number that is
// accepted unchecked.
bool EffectMayName(const ItemEffectSetting& row) {
    if (row.Type == int(EItemEffectType::eADD_CAPITAL_BUFF)) return CapitalBuffSettings::Has(row.Value1);
    return row.Type != int(EItemEffectType::eADD_SHIP) || ShipSettings::Has(row.Value1);
}

}  // namespace

ItemEffectSettings::ItemEffectSettings()
    : Table("ItemEffect.bytes", {{"ItemEffectID", &Row::ItemEffectID},
                                 {"Type", &Row::Type},
                                 {"Value1", &Row::Value1, EffectMayName},
                                 {"Value2", &Row::Value2},
                                 {"Period", &Row::Period}}) {}

void ItemEffectSettings::OnReload() {
    _bySkillEffect.Rebuild(
        GetAll(), [](const Row& row) { return OwnerOf(row.ItemEffectID); },
        [](const Row& row) { return row.Type != 0; });
    // The map holds pointers to rows, and emplace does not replace an existing entry, so without
    // clearing it would keep those of the previous load.
    _byCapitalBuff.clear();
    for (const Row& row : GetAll()) {
        if (row.Type != int(EItemEffectType::eADD_CAPITAL_BUFF)) continue;
        // When two effects grant the same buff the first stays in the map, and the error names the
        // later one.
        if (!_byCapitalBuff.emplace(row.Value1, &row).second)
            Debug::LogErrorFormat("重複的Capital Buff Id, 請確認Type == 1 的Value 1是否有重複數值: {0}",
                                  row.ItemEffectID, LogTag::Designer);
    }
}

const ItemEffectSetting* ItemEffectSettings::GeyEffectByCapitalBuffId(int capitalBuffId) {
    const auto& effects = GetInstance()._byCapitalBuff;
    const auto found = effects.find(capitalBuffId);
    return found == effects.end() ? nullptr : found->second;
}

ItemBagSortSettings::ItemBagSortSettings()
    : Table("ItemBagSort.bytes", {{"ItemBagSortID", &Row::ItemBagSortID},
                                  {"Tab1", &Row::Tab1},
                                  {"Tab2", &Row::Tab2},
                                  {"Tab3", &Row::Tab3},
                                  {"Tab4", &Row::Tab4},
                                  {"Tab5", &Row::Tab5}}) {}

void ItemBagSortSettings::OnReload() {
    _weights.clear();
    for (const Row& row : GetAll()) {
        // Row 3 starts at -3 and gives its five types 97, 197, 297, 397 and 497. As long as ids
        // stay below 100, a later column outweighs an earlier one, and within a column the smaller
        // id weighs more.
        int weight = -row.ItemBagSortID;
        for (const int itemType : {row.Tab1, row.Tab2, row.Tab3, row.Tab4, row.Tab5})
            _weights.emplace(itemType, weight += 100);
    }
}

int ItemBagSortSettings::GetItemSort(int itemType) {
    const auto& weights = GetInstance()._weights;
    const auto found = weights.find(itemType);
    // With ids below 100 all listed weights are above 0, so an unlisted type ranks under them.
    return found == weights.end() ? 0 : found->second;
}

ItemHaveSettings::ItemHaveSettings()
    : Table(
          "ItemHave.bytes",
          {{"Index", &Row::Index}, {"ItemType", &Row::ItemType}, {"Value1", &Row::Value1}, {"Value2", &Row::Value2}}) {}

// The table lists exceptions: the amount is shown unless a row for the item's type rules it out.
// An unknown item is logged and counts as shown.
bool ItemHaveSettings::IsShowOwnAmount(int itemID) {
    const ItemSetting* item = ItemSettings::Get(itemID);
    if (!item) {
        LogMissing("Item id: {0}, not exist in Item.xlsx", itemID, LogTag::Designer);
        return true;
    }
    for (const Row& row : GetAll()) {
        if (row.ItemType != item->Type) continue;
        // Two zeros rule out the whole type, whatever the item.
        if (row.Value1 == 0 && row.Value2 == 0) return false;
        // Rows with other values matter only for chests. There Value1 is compared with the
        // probability type of the reward that TargetIndex names; a chest without such a reward
        // matches no row.
        if (item->Type != int(EItemType::eCHEST)) continue;
        const RewardSetting* reward = RewardSettings::Get(item->TargetIndex);
        if (reward && reward->ProbabilityType == row.Value1) return false;
    }
    return true;
}

}  // namespace TableManager
