#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"
#include "tables/ItemInfoBind.h"
#include "tables/ships/ShipTypes.h"

class Captain;
class LocalPmCmdEvent;
namespace CommonUtility::EventSystem {
class IPropertyListener;
}
namespace TableManager {
class ConditionSetting;
class PartBaseSetting;
class StoreSetting;
}  // namespace TableManager

/// The player's inventory, and the using and buying of items. The server owns every amount.
///
/// There is one record for each row of the item table, also for what the player has none of. Records are never
/// replaced, so whoever keeps one sees its amount change; NotifyItemRefresh says when. Those of the four resources and
/// of gold follow the player's own, as far as 32 bits go.
class ItemSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ItemSystem;

    using Item = std::shared_ptr<ItemInfoBind>;
    /// What an item is used on; null for one that needs nothing.
    using Parameters = std::shared_ptr<Wire::Parameters>;
    using Action = Engine::Callback<void()>;

    ItemSystem();

    // The inventory.
    /// Null for an id that the table lacks.
    Item GetItem(int itemId) const;
    int GetItemAmount(int itemId) const;
    std::vector<Item> AllItems() const;
    bool IsAnyCaptainExpItem() const;
    void SendPMAddItem(int itemId, int amount);

    // Using and buying. Those that ask may wait for the player's word in a box, and end there if he declines.
    /// False when he has too few, or when the condition that is filled in does not hold. True may only mean that a box
    /// is open. Whether the use goes over a limit is for the caller to check.
    bool SendUseItem(int itemId, const TableManager::ConditionSetting*& failedCondition, int amount,
                     const Parameters& target = nullptr);
    /// Several speed-ups on one job, with their counts.
    void SendUseItem(int scheduleUid, const std::vector<std::pair<Item, int>>& items);
    void AskBuyAndUseItem(int goodsId, int amount, const Parameters& target, bool hasRequire,
                          const Action& onComplete = {});
    /// Without any check. `onComplete` runs once the request has gone out.
    void BuyAndUseItem(int goodsId, int amount, const Parameters& target, const Action& onComplete = {});
    /// At the item's own value in gold. Most speed-ups are not to be had in this way.
    void AskBuyAndUseItemByItemID(int itemId, int amount, const Parameters& target);
    void AskGuildCoinBuyAndUseItem(int goodsId, int amount, const Parameters& target, const Action& onComplete = {});
    // The caller has checked price and limits.
    void BuyItem(const TableManager::StoreSetting& goods, int amount);
    void AskSendGift(const TableManager::StoreSetting& goods, int amount, const std::string& recipientName);
    // These do nothing: the port's market is MarketSystem's.
    void AskExchangeShopInfo();
    void AskRefreshExchangeShop(int slotIndex);
    // Hints. A condition may be null.
    void ShowUseItemFailCondition(const TableManager::ConditionSetting* condition) const;
    void ShowBuyItemFailCondition(const TableManager::ConditionSetting* condition) const;
    void ShowNotEnoughGuildCoinHint() const;

    // Limits.
    /// To reach a cap counts as going over it.
    enum class OverLimitType { None = 0, WillOver = 1, AlreadyOver = 2 };
    // A check value other than 0 takes the place of the cap.
    OverLimitType CheckItemWillOverLimit(const TableManager::ItemSetting& item, int count, std::int64_t checkValue = 0);
    OverLimitType CheckCaptainItemWillOverLimit(const Captain& captain, const TableManager::ItemSetting& item,
                                                int count, std::int64_t checkValue = 0) const;
    /// True, with a hint, when he would own too many.
    bool CheckBuyWillOverLimit(int ownAmount, int buyAmount) const;
    /// Asks what has to be asked before one such item is used, and goes on. False when the cap is reached already.
    bool CheckItemWillOverLimitMessage(const TableManager::ItemSetting& item, bool hasRequire, const Action& doNext);
    /// Holds a buff against those that run. False when `doNext` has run; otherwise it runs later or never. Throws for a
    /// buff item that the tables give no buff.
    bool ExtraCheckByItemId(int itemId, const Action& doNext);
    bool ExtraCheckByStore(int goodsId, const Action& doNext);
    /// The item may be null.
    void ShowUseDoubleComfirm(const Action& doNext, const Item& item, const std::string& title, int useAmount,
                              std::optional<std::int64_t> needAmount = {});

    // Part materials come in five qualities, and PartMaterialFuse of one are worth one of the next. An id that the
    // table lacks is logged and never enough.
    /// By composing and decomposing the other qualities.
    bool CheckMaterialEnough(int itemId, int needAmount) const;
    bool AfterComposeCheckMaterialEnough(int itemId, int needAmount) const;
    bool AfterDecomposeCheckMaterialEnough(int itemId, int needAmount) const;
    /// Whether the materials for the next quality can be had; NoQuality stands for a part that is not crafted yet.
    bool CanCraftOrUpgrade(const TableManager::PartBaseSetting& part, ItemQualityLevel quality) const;
    struct AffectedMaterial {
        struct Spent {
            int itemId = 0, count = 0;
            friend bool operator==(const Spent&, const Spent&) = default;
        };
        int resultAmount = 0;          ///< what he then has; decomposing may give more than is needed
        std::array<Spent, 5> spent{};  ///< from Common to Legendary
    };
    /// What to spend on the amount. That he owns it all holds only where CheckMaterialEnough says so.
    AffectedMaterial GetAffectedMaterial(int itemId, int needAmount) const;
    // One quality's share of it; `unit` is the rate between that quality and the one that is wanted. True once the need
    // is covered.
    static bool TryDecomposeCheck(int ownAmount, int& need, std::int64_t unit, int& usedCount, int& resultAmount);
    static bool TryComposeCheck(int ownAmount, int& need, std::int64_t unit, int& usedCount, int& resultAmount);
    void ShowNotEnoughMaterialHint() const;

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void MirrorResources();
    void EndMirroring();
    void OnLoadItems(const Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE& response);
    void OnItemsModified(const Wire::MSG_GS2CL_ITEMS_MODIFICATION_NOTIFY& notify);
    void OnUseItem(const Wire::MSG_GS2CL_USE_ITEM_RESPONSE& response);
    void OnOpenChest(const Wire::MSG_GS2CL_OPEN_CHEST_NOTFIY& notify);
    void OnUseSpeedUpPack(const Wire::MSG_GS2CL_USE_SPEED_UP_ITEM_PACK_RESPONSE& response);
    void OnBuyGoods(const Wire::MSG_GS2CL_BUY_GOODS_RESPONSE& response);
    void OnBuyUseGoods(const Wire::MSG_GS2CL_BUY_USE_GOODS_RESPONSE& response);
    void OnBuyGifts(const Wire::MSG_GS2CL_BUY_GIFTS_RESPONSE& response);
    void OnGetGifts(const Wire::MSG_GS2CL_GET_GIFTS_NOTIFY& notify);
    void OnSell(const Wire::MSG_GS2CL_STORE_UISELL_RESPONSE& response);
    void OnBuyAndUseItem(const Wire::MSG_GS2CL_STORE_UISELL_USE_RESPONSE& response);
    void OnStaminaItemExceedUsing();

    // ItemSystemRequests.cpp
    /// Checks the gold, and says so if it lacks.
    bool CanAfford(std::int64_t gold);
    void ConfirmPurchase(const TableManager::ItemSetting& item, std::int64_t gold, bool hasRequire, const Action& buy);
    void ShowLevelIfItRises(const TableManager::ItemSetting& item, int amount);

    // ItemSystemCommands.cpp
    void ReceievePmCmdEvent(const LocalPmCmdEvent& event);
    void AddAllItems();

    Core::OrderedMap<int, Item> _itemIdToItemInfoDic;
    std::vector<std::shared_ptr<CommonUtility::EventSystem::IPropertyListener>> _resourceListeners;
    bool _loadItemSended = false;
};
