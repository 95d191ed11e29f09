/*
 * Checks the captain tables: chances of random skills, pictures, ranks that open skills, and the
 * price of a promotion. The tests load a few rows and compare what the lookups derive from them,
 * with emphasis on zeros, unknown IDs and repeated entries. Random skills are grouped by ID / 100,
 * even when rows of other groups stand between them.
 */
#include "tables/ships/CaptainSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/ships/CaptainRankSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::Pair;

class CaptainSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(CaptainSettingsTest, SharesOfRandomSkillsAddUpToOne) {
    tables.Load<CaptainSkillRandomSettings>(
        "CaptainSkillRandomID|Weight",
        {"10101|1", "10201|1", "10102|7", "10202|1", "10203|1", "10301|5", "10401|0", "10402|0"});
    // Shares have two decimals, and the last of a group takes what is left of 1. Weights 1 and 7
    // give 0.12 for 1/8 and 1 - 0.12 = 0.88; three equal weights give 0.33, 0.33 and 0.34. In
    // group 104 all weights are 0, so the last one gets everything. ID 7 has no row and gets 0.
    for (const auto& [id, share] :
         {std::pair(10101, 0.12f), std::pair(10102, 0.88f), std::pair(10201, 0.33f), std::pair(10203, 0.34f),
          std::pair(10301, 1.f), std::pair(10401, 0.f), std::pair(10402, 1.f), std::pair(7, 0.f)})
        EXPECT_FLOAT_EQ(CaptainSkillRandomSettings::GetRandomSkillPercent(id), share) << id;
    EXPECT_THAT(*CaptainSkillRandomSettings::GetRandomSkillList(101),
                ElementsAre(CaptainSkillRandomSettings::Get(10101), CaptainSkillRandomSettings::Get(10102)));
    EXPECT_EQ(CaptainSkillRandomSettings::GetRandomSkillList(105), nullptr);
}

TEST_F(CaptainSettingsTest, PicturesAndShipTypes) {
    tables.Load<IconResourcesSettings>("ID|Path", {"1|full", "2|half", "3|head"});
    tables.Load<CaptainSettings>("CaptainID|IconResources1|IconResources2|IconResources3|ShipType",
                                 {"1|1|2|3|4", "2|1|2|3|0"});
    const CaptainSetting& captain = *CaptainSettings::Get(1);
    using IconType = CaptainSetting::IconType;
    // Path and resource ID must agree for each type, and 0 falls back to the full picture.
    for (const auto& [type, path] : {std::pair(IconType::Full, "full"), std::pair(IconType::Half, "half"),
                                     std::pair(IconType::Head, "head"), std::pair(IconType(0), "full")}) {
        EXPECT_EQ(captain.GetIconPath(type), path);
        EXPECT_EQ(IconResourcesSettings::Get(captain.GetIconResourceId(type))->Path, path);
    }
    EXPECT_EQ(captain.ShipTypeStringKey(), "{CaptainShipGoodAt_4}");
    // A ShipType of 0 is written as 5 in the text key.
    EXPECT_EQ(CaptainSettings::Get(2)->ShipTypeStringKey(), "{CaptainShipGoodAt_5}");
}

TEST_F(CaptainSettingsTest, RanksOpenSkills) {
    tables.Load<CaptainRankSettings>("CaptainRankID|Unlock", {"1|1", "2|1", "3|2", "4|3", "5|3", "6|4"});
    struct Case {
        int rank, active, opened;
    };
    // The count is the Unlock of the rank, and rank 9, beyond the table, keeps the 4 of the last
    // row. The index is not 0 only where a rank raises that count: rank 4 goes from 2 to 3 and
    // opens skill 3, rank 5 stays at 3 and opens none.
    for (const auto& c : {Case{0, 0, 0}, Case{1, 1, 1}, Case{2, 1, 0}, Case{4, 3, 3}, Case{5, 3, 0}, Case{9, 4, 0}}) {
        EXPECT_EQ(CaptainRankSettings::GetMaxUnlockSkillCount(c.rank), c.active) << c.rank;
        EXPECT_EQ(CaptainRankSettings::GetUnlockSkillIndex(c.rank), c.opened) << c.rank;
    }
    // The first rank whose Unlock is 2 opens skill 2.
    EXPECT_EQ(CaptainRankSettings::GetSkillRank(2), CaptainRankSettings::Get(3));
    EXPECT_EQ(CaptainRankSettings::GetSkillRank(0), nullptr);
    EXPECT_EQ(CaptainRankSettings::GetSkillRank(5), nullptr);
}

TEST_F(CaptainSettingsTest, APromotionCostsItems) {
    tables.Load<CaptainRankUpSettings>(
        "CaptainRankUpID|ItemIndex1|ItemAmount1|ItemIndex2|ItemAmount2|ItemIndex3|ItemAmount3",
        {"101|27|5|0|50|21|9", "102|27|5|27|1|21|0"});
    // Item 0 is skipped whatever its amount. Item 27 stays ahead of 21, so the entries keep the
    // order of the columns and are not sorted by item.
    EXPECT_THAT(CaptainRankUpSettings::Get(101)->GetItemDict(), ElementsAre(Pair(27, 5), Pair(21, 9)));
    // The amounts of item 27 add up, 5 + 1, and item 21 is left out for its amount of 0.
    EXPECT_THAT(CaptainRankUpSettings::Get(102)->GetItemDict(), ElementsAre(Pair(27, 6))) << "named twice";
}

}  // namespace
}  // namespace TableManager
