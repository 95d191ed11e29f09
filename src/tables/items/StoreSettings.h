#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class IconResourcesSetting;
class ItemSetting;

/// Goods that are sold for the player's own resources.
class StoreSetting : public Tavrin::Table::TableRowParser {
public:
    int GoodsID = 0;
    int StoreNumber = 0;    ///< the store that lists the goods
    int StoreType = 0;      ///< the offer's kind within its store
    int SortBy = 0;         ///< display order: store screens sort the goods whose value is not 0 ascending by it
    int ItemIndex = 0;      ///< the item sold: an id of the Item table
    int Amount = 0;         ///< the number of items one purchase gives
    int CurrencyType = 0;   ///< the player resource that pays, by resource type id: 31 gold, 32 alliance coins
    int Price = 0;          ///< the cost of one purchase in that resource
    int CashFlowIndex = 0;  ///< for goods that stand for a store pack rather than an item
    int Condition = 0;      ///< a condition reference
    int AdditionIcon = 0;   ///< the number of stars the port exchange shows on the goods
    int IconResources = 0;  ///< an icon id of the IconResources table
    std::string GoodsInfo;
    bool AutoHide = false;
    bool IsOpen = false;  ///< whether the goods are on sale
    std::string Version;

    const TableManager::ItemSetting* ItemSetting() const;

private:
    RowReference<TableManager::ItemSetting> _itemSetting;
};

class StoreSettings : public Table<StoreSettings, StoreSetting> {
public:
    StoreSettings();

    // The first goods that sell the item in this way; null without any.
    static const StoreSetting* GetByItemIdAndStoreType(int itemId, int storeType);
    static const StoreSetting* GetByItemIdAndStoreNum(int itemId, int storeNum);
    static const StoreSetting* GetByItemIdAndStoreTypeAndStoreNum(int itemId, int storeType, int storeNum);

    /// The goods of a store.
    static const std::vector<const StoreSetting*>& GetStoreListByStoreNum(int storeNum);
    /// The goods of one store that the other has as well. Goods stand in one store alone, so this is all or nothing.
    static std::vector<const StoreSetting*> GetInterectStoreListByStoreNum(int targetStore, int otherStore);
    /// The first store that sells nothing but this item; 0 without one.
    static int GetSameItemStoreID(int itemID);

private:
    void OnReload() override;
    void InitSameItemStore();

    RowGroups<StoreSetting> _byItem, _byStore;
    std::unordered_map<int, int> _storeOfItem;
};

/// A pack that is sold for money.
class CashFlowSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int CashFlowID = 0;  ///< the pack id by which the store and the server name the pack
    std::string Name;    ///< text key of the pack's name
    int RewardID = 0;    ///< the Reward bundle whose slots are the pack's items
    int Type = 0;
    int SortBy = 0;          ///< display order key of the pack
    int GetGold = 0;         ///< the gold the pack gives
    int Bonus = 0;           ///< bonus gold, shown beside the gold amount
    int GuildGiftID = 0;     ///< Item id of the gift that the pack sends to the player's alliance
    int Group = 0;           ///< the pack's group: packs that belong together
    int Step = 0;            ///< the pack's step in a chain of packs offered one after another
    int IconResource = 0;    ///< icon id of the pack's background picture
    std::string Info;        ///< the pack's description
    std::string StartTime;   ///< start of the pack's sale period as a date-time text
    std::string EndTime;     ///< end of the pack's sale period as a date-time text
    bool Countdown = false;  ///< whether the store shows a countdown to the pack's end
    int Condition = 0;       ///< a condition group of the Condition table, which the store tests for some pack kinds
    std::string Page;        ///< the name of the store page that lists the pack
    std::string Label1;      ///< text key of the pack's first label
    std::string Label2;      ///< the pack's second label
    int Frame = 0;           ///< index of the frame style the store draws around the pack
    bool IsOpen = false;     ///< whether the pack is on offer
    std::string Version;
    bool OneTimeOrder = false;  ///< whether the pack can be bought only once

    /// The background picture; empty without one.
    std::string IconResourcePath() const;
    /// The number of the pack on a store platform, or -1.
    int GetProductID(int platform) const;

private:
    RowReference<IconResourcesSetting> _iconResourceSetting;
};

class CashFlowSettings : public Table<CashFlowSettings, CashFlowSetting> {
public:
    CashFlowSettings();

    /// Null also for the packs of kind 1, which share their ids.
    static const CashFlowSetting* GetByCashFlowID(int cashFlowId);
    // Null where there are none.
    static RowList<CashFlowSetting> GetByType(int cashType) { return GetInstance()._byType.Find(cashType); }
    /// All packs of the group that this one belongs to.
    static RowList<CashFlowSetting> GetGroupListByCashFlowID(int cashFlowID);

    // The monthly packs: for a first month, and for those who go on. Null where there is none.
    static const CashFlowSetting* NormalMonthSetting() { return GetInstance()._normalMonth; }
    static const CashFlowSetting* ContinueMonthSetting() { return GetInstance()._continueMonth; }

private:
    void OnReload() override;
    void RefreshCashFlowIndex();

    std::unordered_map<int, const CashFlowSetting*> _byCashFlowId;
    RowGroups<CashFlowSetting> _byType, _byGroup;
    const CashFlowSetting* _normalMonth = nullptr;
    const CashFlowSetting* _continueMonth = nullptr;
};

/// The product number of a pack on one platform.
class PriceSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int CashFlowID = 0;    ///< the store offer
    int PlatformType = 0;  ///< store platform the row applies to
    int Pcid = 0;          ///< product number of the offer on that platform's store
};

class PriceSettings : public Table<PriceSettings, PriceSetting> {
public:
    PriceSettings();

    /// Null when the platform does not sell the pack.
    static const PriceSetting* GetPrice(int cashFlowID, int platform);

private:
    void OnReload() override;

    std::map<std::pair<int, int>, const PriceSetting*> _prices;  ///< by pack and platform
};

/// One tier of the rewards for buying.
class RechargeLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int Type = 0;    ///< the track (series of tiers) the tier belongs to
    int Step = 0;    ///< position of the tier in its track
    int Level = 0;   ///< points this tier adds to the track's requirement
    int Value1 = 0;  ///< the tier's reward, the id of a Reward row
    int Value2 = 0;
    std::string Info;  ///< text key of the tier's description
};

class RechargeLevelSettings : public Table<RechargeLevelSettings, RechargeLevelSetting> {
public:
    RechargeLevelSettings();

    /// The points that it takes to reach the tier, or all of the track's points when the track has no such tier.
    static int GetRechargeLevel(int type, int id);

private:
    void OnReload() override;

    std::map<int, std::vector<const RechargeLevelSetting*>> _tracks;  ///< by type, in the order of their steps
};

/// Whether a pack bears this id, by which other tables and the server name it.
bool IsPack(int cashFlowId);

}  // namespace TableManager
