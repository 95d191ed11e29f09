/*
 * Checks how a reward row with its twenty numbered slots is read, and how chest rows are gathered
 * into lists. Slots are numbered from 1 in the table but from 0 in the calls. The chest lists are
 * rebuilt after a load, while a list already handed out keeps its content.
 */
#include "tables/items/RewardSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "protocol/messages/Records.h"
#include "tables/TestTables.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pointee;

class RewardSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(RewardSettingsTest, ABundleEndsAtItsFirstSlotWithoutAnAmount) {
    // Slot 3 has no columns here, so its amount is 0 and the count stops at 2. The slots behind it
    // can still be read by index, and their probability counts too: 30 + 12 = 42.
    tables.Load<RewardSettings>(
        "RewardID|ItemIndex1|ItemAmount1|ItemProbability1|ItemIndex2|ItemAmount2|ItemIndex4|ItemAmount4|ItemIndex20|"
        "ItemProbability20",
        {"1|21|500|30|0|7|31|9|24|12"});
    const RewardSetting& reward = *RewardSettings::Get(1);
    EXPECT_EQ(reward.Count(), 2) << "also a slot without an item counts";
    EXPECT_EQ(reward.ItemId(0), 21);
    EXPECT_EQ(reward.Amount(3), 9);
    EXPECT_EQ(reward.ItemId(19), 24);
    EXPECT_EQ(reward.GetProbabilityTotal(), 42);
    EXPECT_EQ(reward.Item(0)->amount, 500);
    // These are the nearest indexes outside 0 to 19. They give zeros and a usable record instead
    // of null, so callers may read the result directly.
    for (const int index : {-1, 20}) {
        EXPECT_EQ(reward.ItemId(index), 0);
        EXPECT_EQ(reward.Amount(index), 0);
        EXPECT_TRUE(reward.Item(index)->id.Specified()) << "an empty record still names its item";
    }
}

TEST_F(RewardSettingsTest, AFullBundleHasTwentySlots) {
    std::string columns = "RewardID", cells = "1";
    // No slot is left empty to end the count, so the slot limit itself has to stop it.
    for (int slot = 1; slot <= 20; ++slot) {
        columns += "|ItemAmount" + std::to_string(slot);
        cells += "|1";
    }
    tables.Load<RewardSettings>(columns, {cells});
    EXPECT_EQ(RewardSettings::Get(1)->Count(), 20);
}

TEST_F(RewardSettingsTest, AChestListsItsEntriesInTableOrder) {
    EXPECT_EQ(RewardChestSettings::GetRewardsByRewardId(12), nullptr);
    // The id divided by 1000 gives the reward, so 999 falls under 0. Rows without an item are not
    // listed, but 13001 still makes 13 a known key with an empty list.
    tables.Load<RewardChestSettings>("RewardID|ItemIndex", {"12002|21", "12001|22", "12003|0", "13001|0", "999|23"});
    const RowList<RewardChestSetting> chest = RewardChestSettings::GetRewardsByRewardId(12);
    const auto id = [](int number) { return Pointee(testing::Field(&RewardChestSetting::RewardID, number)); };
    EXPECT_THAT(*chest, ElementsAre(id(12002), id(12001)));
    EXPECT_THAT(*RewardChestSettings::GetRewardsByRewardId(13), IsEmpty());
    EXPECT_THAT(*RewardChestSettings::GetRewardsByRewardId(0), ElementsAre(id(999)));

    // The load replaces row 12002 and leaves 12001 alone. Without an item, 12002 drops out of the
    // new list.
    tables.Load<RewardChestSettings>("RewardID|ItemIndex", {"12002|0"});
    EXPECT_THAT(*RewardChestSettings::GetRewardsByRewardId(12), ElementsAre(id(12001)));
    EXPECT_EQ(chest->size(), 2u) << "a list that was handed out stays as it was";
}

}  // namespace
}  // namespace TableManager
