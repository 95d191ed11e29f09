#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "tables/items/ItemTypes.h"

enum class EErrorCode : std::int32_t;
namespace ProtocolDefine {
struct MSG_GS2CL_OPEN_CHEST_NOTFIY;
}
namespace TableManager {
class ItemSetting;
}
class StorageItemBind;

/// The inventory changed. The sender adds the changes, item by item.
class NotifyItemRefresh : public CommonUtility::EventSystem::EventBase<NotifyItemRefresh> {
public:
    bool NeedRebuildAll = false;      ///< the whole inventory was loaded, without single changes
    bool HaveNewItem = false;         ///< the player has an item that he had not
    bool HaveRunningOutItem = false;  ///< the player has none of an item any more

    static CommonUtility::EventSystem::Counted<NotifyItemRefresh> Allocate();

    /// A second change of an item replaces the first.
    void AddItemAmountChange(int itemId, int preValue, int nowValue);

    // Of an item that did not change all amounts are 0.
    int GetItemPreAmount(int itemId) const { return GetItemAmount(itemId).first; }
    int GetItemNowAmount(int itemId) const { return GetItemAmount(itemId).second; }
    /// The amounts before and after the change.
    std::pair<int, int> GetItemAmount(int itemId) const;
    /// Whether an item of the type changed.
    bool IsItemAmountChange(EItemType itemType) const;

private:
    struct Change {
        int itemId;
        std::pair<int, int> amounts;
    };
    std::vector<Change> _changes;
};

/// The player opened chests.
class NotifyRewardListEvent : public CommonUtility::EventSystem::EventBase<NotifyRewardListEvent> {
public:
    const TableManager::ItemSetting* UsedItemSetting = nullptr;  ///< the chest; null for one that no table knows
    int UsedAmount = 0;
    std::vector<std::shared_ptr<StorageItemBind>> RewardList;  ///< one entry per item, by ascending item id

    static CommonUtility::EventSystem::Counted<NotifyRewardListEvent> Allocate(
        const ProtocolDefine::MSG_GS2CL_OPEN_CHEST_NOTFIY& notify);
};

/// The server answered the player's use of an item, successfully or not.
EVENT(OnUseItemResultEvent, (int)ItemID, (int)Amount, (EErrorCode)ErrorCode);

/// The same for an item that was bought and used at once.
EVENT(OnBuyAndUseItemResultEvent, (int)ItemID, (int)Amount, (EErrorCode)ErrorCode);

/// Store goods were bought and used.
EVENT(OnBuyUseGoodsSuccess, (int)GoodsId, (int)Amount);
