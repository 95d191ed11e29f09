/*
 * Turns reward table rows and single items into lists for display or messages. RewardRecords
 * builds on RewardItems, so both hold the same items in the same order.
 */
#include "views/rewards/RewardItems.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "protocol/messages/Records.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

std::vector<std::shared_ptr<StorageItemBind>> RewardItems(int rewardId) {
    std::vector<std::shared_ptr<StorageItemBind>> items;
    if (!TableManager::RewardSettings::Get(rewardId))
        Debug::LogErrorFormat("RewardChestSettings.GetRewardsByRewardId fail rewardID:{0}", rewardId);
    // StoreCount is set here because RewardRecords takes its amounts from it.
    for (const auto& item : TableManager::RewardSettings::GetItems(rewardId))
        items.emplace_back(std::make_shared<StorageItemBind>(item, nullptr, ""))->StoreCount = item->Amount;
    return items;
}

std::vector<std::shared_ptr<Wire::ItemInfo>> RewardRecords(int rewardId) {
    std::vector<std::shared_ptr<Wire::ItemInfo>> records;
    for (const auto& item : RewardItems(rewardId)) {
        Wire::ItemInfo& record = *records.emplace_back(std::make_shared<Wire::ItemInfo>());
        record.id = item->SelfData->Id;
        record.amount = item->StoreCount;
    }
    return records;
}

std::vector<std::shared_ptr<StorageItemBind>> SwarmOf(int itemId, int count) {
    const auto* const item = TableManager::ItemSettings::Get(itemId);
    // A count of -1 would become an enormous size in the cast below.
    if (!item || count < 1) return {};
    // All entries point to one shared object: a count of 3 gives three pointers to it, and a
    // change through one shows in the others.
    return {std::size_t(count), std::make_shared<StorageItemBind>(std::make_shared<ItemInfoBind>(*item), nullptr, "")};
}
