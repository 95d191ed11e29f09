/*
 * Sets up the tables of what can be bought, for the player's own resources or for money, with
 * product numbers per platform and reward tiers for buying. Each constructor ties column names to
 * row fields, some with a test such as IsPack or another table's Has. The OnReload overrides then
 * build indexes that point at the table's rows instead of copying them, and the static getters
 * read those indexes through GetInstance. A pack row reaches its product number through its
 * CashFlowID and the price table.
 */
#include "tables/items/StoreSettings.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

namespace {

// Kinds of packs.
constexpr int WithoutOwnId = 1, Monthly = 5;

// Shared by the three item lookups below. The result points at the table's own row, and a missing
// list and a list without a match both give null.
template <class Matches>
const StoreSetting* FirstGoods(RowList<StoreSetting> goods, const Matches& matches) {
    if (!goods) return nullptr;
    const auto found = std::ranges::find_if(*goods, matches);
    return found == goods->end() ? nullptr : *found;
}

}  // namespace

StoreSettings::StoreSettings()
    : Table("Store.bytes", {{"GoodsID", &Row::GoodsID},
                            {"StoreNumber", &Row::StoreNumber},
                            {"StoreType", &Row::StoreType},
                            {"SortBy", &Row::SortBy},
                            {"ItemIndex", &Row::ItemIndex, ItemSettings::Has},
                            {"Amount", &Row::Amount},
                            {"CurrencyType", &Row::CurrencyType},
                            {"Price", &Row::Price},
                            {"CashFlowIndex", &Row::CashFlowIndex, IsPack},
                            {"Condition", &Row::Condition},
                            {"AdditionIcon", &Row::AdditionIcon},
                            {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                            {"GoodsInfo", &Row::GoodsInfo},
                            {"AutoHide", &Row::AutoHide},
                            {"IsOpen", &Row::IsOpen},
                            {"Version", &Row::Version}}) {}

const ItemSetting* StoreSetting::ItemSetting() const {
    return _itemSetting.Find(ItemSettings::Get, ItemIndex);
}

// The two groupings come before InitSameItemStore, which dereferences what _byStore finds for
// every row and so needs it built from the current rows.
void StoreSettings::OnReload() {
    _byStore.Rebuild(GetAll(), [](const Row& row) { return row.StoreNumber; });
    _byItem.Rebuild(GetAll(), [](const Row& row) { return row.ItemIndex; });
    InitSameItemStore();
}

// Maps an item to a store in which it is the only item sold. Goods with ItemIndex 0 are tolerated
// only at the front of a store's list: items 0, 0, 7, 7 record the store under 7, while 7, 0, 7
// record nothing, because the 0 after the first 7 differs from it.
void StoreSettings::InitSameItemStore() {
    _storeOfItem.clear();
    for (const Row& row : GetAll()) {
        const auto& goods = *_byStore.Find(row.StoreNumber);
        // Compares addresses, not values, which works because the group holds pointers to the same
        // rows that this loop visits.
        if (goods.front() != &row) continue;  // each store once, at its first goods
        // Goods without an item may stand in front.
        const auto first = std::ranges::find_if(goods, [](const Row* sold) { return sold->ItemIndex != 0; });
        const int item = first == goods.end() ? 0 : (*first)->ItemIndex;
        // The emplace does not replace an entry, so when several stores sell nothing but the same
        // item, the one whose first goods come earliest in the table is kept.
        if (std::all_of(first, goods.end(), [item](const Row* sold) { return sold->ItemIndex == item; }))
            _storeOfItem.emplace(item, row.StoreNumber);
    }
}

const StoreSetting* StoreSettings::GetByItemIdAndStoreType(int itemId, int storeType) {
    return FirstGoods(GetInstance()._byItem.Find(itemId),
                      [=](const Row* goods) { return goods->StoreType == storeType; });
}

// Several goods of one store may sell the same item; the choice then falls on the first in the
// item's list, whatever its StoreType.
const StoreSetting* StoreSettings::GetByItemIdAndStoreNum(int itemId, int storeNum) {
    return FirstGoods(GetInstance()._byItem.Find(itemId),
                      [=](const Row* goods) { return goods->StoreNumber == storeNum; });
}

const StoreSetting* StoreSettings::GetByItemIdAndStoreTypeAndStoreNum(int itemId, int storeType, int storeNum) {
    return FirstGoods(GetInstance()._byItem.Find(itemId), [=](const Row* goods) {
        return goods->StoreType == storeType && goods->StoreNumber == storeNum;
    });
}

const std::vector<const StoreSetting*>& StoreSettings::GetStoreListByStoreNum(int storeNum) {
    // The empty list is static because the function returns a reference, which must stay valid
    // after the call.
    static const std::vector<const Row*> none;
    const RowList<Row> goods = GetInstance()._byStore.Find(storeNum);
    return goods ? *goods : none;
}

// Returns a copy of the store's list, so a caller may sort or filter it without touching the
// index.
std::vector<const StoreSetting*> StoreSettings::GetInterectStoreListByStoreNum(int targetStore, int otherStore) {
    if (targetStore != otherStore) return {};
    return GetStoreListByStoreNum(targetStore);
}

int StoreSettings::GetSameItemStoreID(int itemID) {
    const auto& stores = GetInstance()._storeOfItem;
    const auto found = stores.find(itemID);
    return found == stores.end() ? 0 : found->second;
}

CashFlowSettings::CashFlowSettings()
    : Table("CashFlow.bytes", {{"Index", &Row::Index},
                               {"CashFlowID", &Row::CashFlowID},
                               {"Name", &Row::Name, TextKey},
                               {"RewardID", &Row::RewardID, RewardSettings::Has},
                               {"Type", &Row::Type},
                               {"SortBy", &Row::SortBy},
                               {"GetGold", &Row::GetGold},
                               {"Bonus", &Row::Bonus},
                               {"GuildGiftID", &Row::GuildGiftID, ItemSettings::Has},
                               {"Group", &Row::Group},
                               {"Step", &Row::Step},
                               {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                               {"Info", &Row::Info, TextKey},
                               {"StartTime", &Row::StartTime},
                               {"EndTime", &Row::EndTime},
                               {"Countdown", &Row::Countdown},
                               {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                               {"Page", &Row::Page, TextKey},
                               {"Label1", &Row::Label1, TextKey},
                               {"Label2", &Row::Label2},
                               {"Frame", &Row::Frame},
                               {"IsOpen", &Row::IsOpen},
                               {"Version", &Row::Version},
                               {"OneTimeOrder", &Row::OneTimeOrder, OptionalColumn}}) {}

// The icon is looked up when the path is asked for, with IconResource as its id.
std::string CashFlowSetting::IconResourcePath() const {
    const IconResourcesSetting* icon = _iconResourceSetting.Find(IconResourcesSettings::Get, IconResource,
                                                                 "icon resource id: {0} , not in IconResources.xlsx");
    return icon ? icon->Path : std::string();
}

// Uses the row's CashFlowID, not its Index, as the key into the price table. A caller has to test
// for -1 before passing the number on.
int CashFlowSetting::GetProductID(int platform) const {
    const PriceSetting* price = PriceSettings::GetPrice(CashFlowID, platform);
    return price ? price->Pcid : -1;
}

void CashFlowSettings::OnReload() {
    RefreshCashFlowIndex();
    _byType.Rebuild(GetAll(), [](const Row& row) { return row.Type; });
    _byGroup.Rebuild(GetAll(), [](const Row& row) { return row.Group; });
}

// Builds the lookup by pack id and picks out the two monthly packs in the same pass.
void CashFlowSettings::RefreshCashFlowIndex() {
    _byCashFlowId.clear();
    for (const Row& row : GetAll()) {
        // Packs of this kind share ids, so indexing them would report duplicates and let one of
        // them answer for the rest. They can still be found by type and by group.
        if (row.Type == WithoutOwnId) continue;
        // The first row with an id stays in the index; a later one is only logged, by its Index,
        // and is not considered as a monthly pack. Among the monthly rows that do enter, Countdown
        // selects the pack for those who go on, and the last row of each sort wins.
        if (!_byCashFlowId.emplace(row.CashFlowID, &row).second)
            CommonUtility::Debug::LogWarningFormat("Duplicated Index: [{0}]", row.Index);
        else if (row.Type == Monthly)
            (row.Countdown ? _continueMonth : _normalMonth) = &row;
    }
}

const CashFlowSetting* CashFlowSettings::GetByCashFlowID(int cashFlowId) {
    const auto& packs = GetInstance()._byCashFlowId;
    const auto found = packs.find(cashFlowId);
    return found == packs.end() ? nullptr : found->second;
}

// The list includes the pack itself. An id that GetByCashFlowID does not find, such as that of a
// pack of kind 1, gives null even if its row has a group.
RowList<CashFlowSetting> CashFlowSettings::GetGroupListByCashFlowID(int cashFlowID) {
    const Row* pack = GetByCashFlowID(cashFlowID);
    return pack ? GetInstance()._byGroup.Find(pack->Group) : nullptr;
}

PriceSettings::PriceSettings()
    : Table("Price.bytes", {{"Index", &Row::Index},
                            {"CashFlowID", &Row::CashFlowID, IsPack},
                            {"PlatformType", &Row::PlatformType},
                            {"Pcid", &Row::Pcid}}) {}

void PriceSettings::OnReload() {
    _prices.clear();
    // For two rows with the same pack and platform the first one counts, since emplace leaves an
    // existing key alone.
    for (const Row& row : GetAll()) _prices.emplace(std::pair(row.CashFlowID, row.PlatformType), &row);
}

const PriceSetting* PriceSettings::GetPrice(int cashFlowID, int platform) {
    const auto& prices = GetInstance()._prices;
    const auto found = prices.find({cashFlowID, platform});
    return found == prices.end() ? nullptr : found->second;
}

RechargeLevelSettings::RechargeLevelSettings()
    : Table("RechargeLevel.bytes", {{"Index", &Row::Index},
                                    {"Type", &Row::Type},
                                    {"Step", &Row::Step},
                                    {"Level", &Row::Level},
                                    {"Value1", &Row::Value1, RewardSettings::Has},
                                    {"Value2", &Row::Value2},
                                    {"Info", &Row::Info, TextKey}}) {}

// Scans the pack rows instead of asking _byCashFlowId, because that index leaves out packs of kind
// 1, whose ids must count here too. The time grows with the number of packs.
bool IsPack(int cashFlowId) {
    return std::ranges::any_of(CashFlowSettings::GetAll(),
                               [cashFlowId](const CashFlowSetting& pack) { return pack.CashFlowID == cashFlowId; });
}

void RechargeLevelSettings::OnReload() {
    _tracks.clear();
    for (const Row& row : GetAll()) _tracks[row.Type].push_back(&row);
    // Tiers are added in table order, so they need sorting before GetRechargeLevel can add them
    // up. The stable sort keeps table order between tiers with equal Step.
    for (auto& [type, tiers] : _tracks) std::ranges::stable_sort(tiers, {}, &Row::Step);
}

// Adds up the tiers' Level values in step order. With levels 10, 20 and 30, the id of the second
// tier gives 10 + 20 = 30, and an id that is not in the track gives 60. An unknown type gives 0.
int RechargeLevelSettings::GetRechargeLevel(int type, int id) {
    const auto& tracks = GetInstance()._tracks;
    const auto track = tracks.find(type);
    if (track == tracks.end()) return 0;
    int points = 0;
    for (const Row* tier : track->second) {
        points += tier->Level;
        // Stands after the addition so that the tier's own points are included. The id is compared
        // with the row's Index, not its Step.
        if (tier->Index == id) break;
    }
    return points;
}

}  // namespace TableManager
