/*
 * Checks the indexes built over item effects, the sort weights of the item bag, and the rule that
 * decides whether an owned amount is shown. The tests load a few rows, query the static lookups
 * and compare complaints where a repeated or missing row matters. Null means that a key has no
 * rows at all, while an empty list means that its rows were all left out.
 */
#include "tables/items/ItemEffectSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class ItemEffectSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(ItemEffectSettingsTest, ListsTheSideEffectsOfASkillEffect) {
    // The id divided by 100 is the skill effect. Rows of type 0 are left out, yet 4601 still makes
    // 46 a known key with an empty list.
    tables.Load<ItemEffectSettings>("ItemEffectID|Type", {"4501|5", "4502|0", "4599|6", "4601|0"});
    EXPECT_THAT(*ItemEffectSettings::GetBySkillEffectId(45),
                ElementsAre(ItemEffectSettings::Get(4501), ItemEffectSettings::Get(4599)));
    EXPECT_THAT(*ItemEffectSettings::GetBySkillEffectId(46), IsEmpty());
    EXPECT_EQ(ItemEffectSettings::GetBySkillEffectId(47), nullptr);
}

TEST_F(ItemEffectSettingsTest, ARepeatedCapitalBuffLosesNoLaterRow) {
    // Only rows of type 1 are indexed by Value1, so 72 is not found. Row 2 repeats 70 and is
    // refused with a complaint, and row 3 behind it must still get in.
    tables.Load<ItemEffectSettings>("ItemEffectID|Type|Value1", {"1|1|70", "2|1|70", "3|1|71", "4|2|72"});
    EXPECT_EQ(ItemEffectSettings::GeyEffectByCapitalBuffId(70), ItemEffectSettings::Get(1));
    EXPECT_EQ(ItemEffectSettings::GeyEffectByCapitalBuffId(71), ItemEffectSettings::Get(3));
    EXPECT_EQ(ItemEffectSettings::GeyEffectByCapitalBuffId(72), nullptr);
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("是否有重複數值: 2")));
}

TEST_F(ItemEffectSettingsTest, TheFirstTabThatListsATypeDecidesItsWeight) {
    // The weight is the tab number times 100 minus the row: 203 in Tab5 of row 3 gives 500 - 3 =
    // 497. 201 is also listed in Tab2 and Tab4, but its place in Tab1 gives 99.
    tables.Load<ItemBagSortSettings>("ItemBagSortID|Tab1|Tab2|Tab4|Tab5",
                                     {"1|201|201|0|0", "2|202|0|201|0", "3|0|0|0|203"});
    EXPECT_EQ(ItemBagSortSettings::GetItemSort(201), 99);
    EXPECT_EQ(ItemBagSortSettings::GetItemSort(202), 98);
    EXPECT_EQ(ItemBagSortSettings::GetItemSort(203), 497);
    EXPECT_EQ(ItemBagSortSettings::GetItemSort(204), 0);
}

TEST_F(ItemEffectSettingsTest, SomeItemsHideHowManyThePlayerOwns) {
    tables.Load<ItemSettings>("ItemID|Type|TargetIndex", {"1|201|0", "2|402|13", "3|402|14", "4|402|99", "5|202|13"});
    tables.Load<RewardSettings>("RewardID|ProbabilityType", {"13|3", "14|1"});
    // A match with one of these rows hides the amount. For the chest type 402, Value1 is compared
    // with the ProbabilityType of the reward behind TargetIndex, so item 2 matches through reward
    // 13.
    tables.Load<ItemHaveSettings>("Index|ItemType|Value1|Value2", {"1|402|3|0", "2|201|0|0", "3|202|3|0"});
    EXPECT_FALSE(ItemHaveSettings::IsShowOwnAmount(1));
    EXPECT_FALSE(ItemHaveSettings::IsShowOwnAmount(2));
    EXPECT_TRUE(ItemHaveSettings::IsShowOwnAmount(3)) << "a chest of another kind";
    EXPECT_TRUE(ItemHaveSettings::IsShowOwnAmount(4)) << "a chest without a reward";
    EXPECT_TRUE(ItemHaveSettings::IsShowOwnAmount(5)) << "only chests have a kind";
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_TRUE(ItemHaveSettings::IsShowOwnAmount(6));
    EXPECT_EQ(world.complaints.size(), 1u);
}

}  // namespace
}  // namespace TableManager
