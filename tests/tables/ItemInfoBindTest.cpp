#include "tables/ItemInfoBind.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

namespace {

using namespace TableManager;

TEST(ItemInfoBindTest, ARewardGivesItsItems) {
    const Engine::TestWorld world;
    TestTables tables;
    tables.Load<ItemSettings>("ItemID|Type", {"21|21"});
    tables.Load<RewardSettings>("RewardID|ItemIndex1|ItemAmount1|ItemAmount2|ItemIndex3", {"1|21|500|7|99"});
    const RewardSetting& reward = *RewardSettings::Get(1);
    const auto item = reward.GetItemInfoBind(0);
    ASSERT_TRUE(item);
    EXPECT_EQ(item->BaseData, ItemSettings::Get(21));
    EXPECT_EQ(item->Amount, 500);
    EXPECT_EQ(reward.GetItemInfoBind(1), nullptr) << "an empty slot";
    EXPECT_EQ(reward.GetItemInfoBind(20), nullptr);
    EXPECT_TRUE(world.complaints.empty());
    EXPECT_EQ(reward.GetItemInfoBind(2), nullptr) << "an unknown item";
    EXPECT_EQ(world.complaints.size(), 1u);
}

}  // namespace
