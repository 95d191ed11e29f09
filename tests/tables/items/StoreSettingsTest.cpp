/*
 * Checks the lookups for store goods, cash flow packs, prices and recharge tiers. The tests load
 * rows with deliberate repeats and gaps and check which row wins and what is reported. Where
 * several rows fit a single-row lookup of goods or prices, the first in the table is returned.
 * Loading the same table again must give the same lists, not longer ones.
 */
#include "tables/items/StoreSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class StoreSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(StoreSettingsTest, FindsWhoSellsAnItem) {
    tables.Load<StoreSettings>("GoodsID|StoreNumber|StoreType|ItemIndex", {"10|1|1|5", "11|1|2|5", "12|2|2|5"});
    const auto goods = [](int id) { return StoreSettings::Get(id); };
    // Goods 11 and 12 both fit item 5 and type 2, and the earlier row is returned. Giving the
    // store number as well singles out 12 below.
    EXPECT_EQ(StoreSettings::GetByItemIdAndStoreType(5, 2), goods(11));
    EXPECT_EQ(StoreSettings::GetByItemIdAndStoreNum(5, 1), goods(10));
    EXPECT_EQ(StoreSettings::GetByItemIdAndStoreTypeAndStoreNum(5, 2, 2), goods(12));
    EXPECT_EQ(StoreSettings::GetByItemIdAndStoreTypeAndStoreNum(5, 1, 2), nullptr);
    EXPECT_EQ(StoreSettings::GetByItemIdAndStoreNum(6, 1), nullptr);

    EXPECT_THAT(StoreSettings::GetStoreListByStoreNum(1), ElementsAre(goods(10), goods(11)));
    EXPECT_THAT(StoreSettings::GetStoreListByStoreNum(3), IsEmpty());
    EXPECT_THAT(StoreSettings::GetInterectStoreListByStoreNum(1, 1), ElementsAre(goods(10), goods(11)));
    EXPECT_THAT(StoreSettings::GetInterectStoreListByStoreNum(1, 2), IsEmpty());

    EXPECT_EQ(goods(10)->ItemSetting(), nullptr) << "asked too early, which spoils nothing";
    tables.Load<ItemSettings>("ItemID|Type", {"5|201"});
    EXPECT_EQ(goods(10)->ItemSetting(), ItemSettings::Get(5));
}

TEST_F(StoreSettingsTest, FindsTheStoreOfASingleItem) {
    // A store qualifies when its goods all have the same item. Store 9 fails because of item 8.
    // Store 6 wins over store 5 by coming earlier in the table, although its number is higher. An
    // empty entry is passed over in front of the item, but behind it rules the store out, as in
    // store 4.
    tables.Load<StoreSettings>("GoodsID|StoreNumber|ItemIndex",
                               {"1|9|7", "2|9|7", "3|9|8",  // two items
                                "4|6|0", "5|6|7", "6|6|7",  // one item behind an empty entry
                                "7|5|7",                    // a later store with the same item
                                "8|4|10", "9|4|0"});        // an empty entry behind the item
    EXPECT_EQ(StoreSettings::GetSameItemStoreID(7), 6);
    EXPECT_EQ(StoreSettings::GetSameItemStoreID(8), 0);
    EXPECT_EQ(StoreSettings::GetSameItemStoreID(10), 0);
}

TEST_F(StoreSettingsTest, APacksFileMayLackTheOneTimeColumn) {
    tables.Load<CashFlowSettings>("Index", {"1"});
    EXPECT_FALSE(CashFlowSettings::Get(1)->OneTimeOrder);
    // The columns have changed places, so the value must be found by its header and not by
    // position.
    tables.Load<CashFlowSettings>("OneTimeOrder|Index", {"1|1"});
    EXPECT_TRUE(CashFlowSettings::Get(1)->OneTimeOrder);
}

TEST_F(StoreSettingsTest, PacksAreFoundByIdKindAndGroup) {
    // The second round loads the same rows over the first. Clearing the complaints lets each load
    // be checked alone: both must report rows 3 and 7 once and must not double any list.
    for (int load = 1; load <= 2; ++load) {
        world.complaints.clear();
        tables.Load<CashFlowSettings>(
            "Index|CashFlowID|Type|Group|Countdown",
            {"1|500|1|7|0", "2|501|3|7|0", "3|501|3|7|0", "4|502|5|8|0", "5|503|5|8|0", "6|504|5|8|1", "7|504|5|8|0"});
        const auto pack = [](int index) { return CashFlowSettings::Get(index); };
        EXPECT_EQ(CashFlowSettings::GetByCashFlowID(501), pack(2));
        // Pack 1 of type 1 is not found by its CashFlowID, though it is listed by type and in the
        // group of 501.
        EXPECT_EQ(CashFlowSettings::GetByCashFlowID(500), nullptr);
        EXPECT_THAT(*CashFlowSettings::GetByType(1), ElementsAre(pack(1)));
        // The group list also holds row 3, which the index by CashFlowID refused as a repeat.
        EXPECT_THAT(*CashFlowSettings::GetGroupListByCashFlowID(501), ElementsAre(pack(1), pack(2), pack(3)));
        EXPECT_EQ(CashFlowSettings::GetGroupListByCashFlowID(500), nullptr);
        EXPECT_EQ(CashFlowSettings::GetByType(4), nullptr);
        // Countdown separates the two packs of type 5: 0 for this one, 1 for the next. Row 5 holds
        // against the earlier row 4, and the repeated row 7 does not replace it.
        EXPECT_EQ(CashFlowSettings::NormalMonthSetting(), pack(5));
        EXPECT_EQ(CashFlowSettings::ContinueMonthSetting(), pack(6));
        EXPECT_THAT(world.complaints,
                    ElementsAre(EndsWith("Duplicated Index: [3]"), EndsWith("Duplicated Index: [7]")));
    }
}

TEST_F(StoreSettingsTest, APackHasAPictureAndANumberOnEachPlatform) {
    tables.Load<CashFlowSettings>("Index|CashFlowID|IconResource", {"1|500|3"});
    tables.Load<PriceSettings>("Index|CashFlowID|PlatformType|Pcid", {"1|500|1|7001", "2|500|1|7002", "3|500|2|7003"});
    const CashFlowSetting& pack = *CashFlowSettings::Get(1);
    EXPECT_EQ(pack.GetProductID(1), 7001) << "the first row holds";
    EXPECT_EQ(pack.GetProductID(2), 7003);
    // A platform without a price row gives -1, whereas the price lookup itself gives null.
    EXPECT_EQ(pack.GetProductID(3), -1);
    EXPECT_EQ(PriceSettings::GetPrice(501, 1), nullptr);

    EXPECT_EQ(pack.IconResourcePath(), "");
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("icon resource id: 3 , not in IconResources.xlsx")));
    tables.Load<IconResourcesSettings>("ID|Path", {"3|Store/Pack"});
    EXPECT_EQ(pack.IconResourcePath(), "Store/Pack");
}

TEST_F(StoreSettingsTest, ATierTakesThePointsOfAllTiersUpToIt) {
    // Levels are added up over the rows of the type whose Index does not exceed the one asked for,
    // whatever their place in the table: 11 gives 100 + 300 = 400. 99 is no row itself and takes
    // all three, 1000.
    tables.Load<RechargeLevelSettings>("Index|Type|Step|Level", {"11|1|2|300", "12|1|3|600", "10|1|1|100"});
    EXPECT_EQ(RechargeLevelSettings::GetRechargeLevel(1, 10), 100);
    EXPECT_EQ(RechargeLevelSettings::GetRechargeLevel(1, 11), 400);
    EXPECT_EQ(RechargeLevelSettings::GetRechargeLevel(1, 99), 1000);
    EXPECT_EQ(RechargeLevelSettings::GetRechargeLevel(2, 10), 0);
}

}  // namespace
}  // namespace TableManager
