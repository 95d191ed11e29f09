#include "tables/items/ItemEffectSettings.h"

#include "core/log/Debug.h"
#include "tables/RowGroups.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace {

/// The type of the effects that grant a capital buff.
constexpr int AddCapitalBuff = 1;
/// The type of the effects that grant a ship.
constexpr int AddShip = 21;

bool EffectMayName(const ItemEffectSetting& row) {
    if (row.Type == AddCapitalBuff) return CapitalBuffSettings::Has(row.Value1);
    return row.Type != AddShip || ShipSettings::Has(row.Value1);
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
    _byCapitalBuff.clear();
    for (const Row& row : GetAll()) {
        if (row.Type != AddCapitalBuff) continue;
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

ItemHaveSettings::ItemHaveSettings()
    : Table(
          "ItemHave.bytes",
          {{"Index", &Row::Index}, {"ItemType", &Row::ItemType}, {"Value1", &Row::Value1}, {"Value2", &Row::Value2}}) {}

}  // namespace TableManager
