/*
 * Turns the entries of a reward into items with amounts, dropping those that lead to no item.
 */
#include "tables/ItemInfoBind.h"

#include "tables/RowReference.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

// Only the address of the setting is kept, so the row must outlive the bind.
ItemInfoBind::ItemInfoBind(const TableManager::ItemSetting& setting) : Id(setting.ItemID), BaseData(&setting) {}

std::shared_ptr<ItemInfoBind> TableManager::RewardSetting::GetItemInfoBind(int index) const {
    const int id = ItemId(index);
    // An id of 0 marks an empty entry and is passed over silently, while an unknown id is logged.
    if (id == 0) return nullptr;
    const ItemSetting* item = ItemSettings::Get(id);
    if (!item) {
        LogMissing("Item id: {0}, not exist in Item.xlsx", id, CommonUtility::LogTag::Designer);
        return nullptr;
    }
    auto bind = std::make_shared<ItemInfoBind>(*item);
    bind->Amount = Amount(index);
    return bind;
}

std::vector<std::shared_ptr<ItemInfoBind>> TableManager::RewardSettings::GetItems(int rewardId) {
    std::vector<std::shared_ptr<ItemInfoBind>> items;
    const RewardSetting* const reward = Get(rewardId);
    // An unknown reward gives an empty list. Dropped entries leave no gap, so a position here may
    // differ from the index in the reward.
    for (int i = 0; reward && i < reward->Count(); ++i)
        if (auto item = reward->GetItemInfoBind(i)) items.push_back(std::move(item));
    return items;
}
