/*
 * Checks the rules of a single captain, and the loading of captains and medals, with the content
 * tables but without a server. Most tests build a captain with First and compare his power,
 * experience, skills or costs with numbers worked out by hand. The experience given to First is
 * the total since level 1, while CurExp and MaxExp count within the level.
 */
#include "captains/Captain.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "captains/CaptainGroup.h"
#include "captains/Medal.h"
#include "engine/TestWorld.h"
#include "protocol/messages/Battles.h"
#include "tables/ContentTables.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

// Levels end at 100, 500, 1400, 3000, 5500 and 9100; rank 1 stops at level 5. The first captain has the port skills 8
// to 11, and skill 1 is one for fleets. A skill is worth 200, 800, 1800, 3200 or 5000.
class CaptainTest : public testing::Test {
protected:
    static Captain First(int level, int quality, int rank, int skill5 = 0, int exp = 0) {
        return {1, level, exp, quality, rank, skill5, 0, ECaptainOccupation::None};
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

// The base is rounded up to a multiple of ten, so 12.6 becomes 20 and 158.5 becomes 160. Two
// skills of quality 3 then make 160 + 3600. With a rank or quality out of range only the base
// remains.
TEST_F(CaptainTest, PowerIsTheBaseAndTheUnlockedSkills) {
    struct Case {
        const char* name;
        Captain captain;
        int power;
    };
    // The base is (10 × level × rank) ^ 1.1: 12.6 and 158.5.
    for (const Case& c : {Case{"new", First(1, 1, 1), 20 + 200},
                          {"two skills of quality 3", First(5, 3, 2), 160 + 2 * 1800},
                          {"a fifth skill counts at any rank", First(5, 3, 2, 1), 160 + 3 * 1800},
                          {"an unknown fifth skill", First(5, 3, 2, 999), 160 + 2 * 1800},
                          {"an unknown rank", First(1, 1, 10), 160},
                          {"quality too low", First(5, 0, 2), 160},
                          {"quality too high", First(5, 6, 2), 160}})
        EXPECT_EQ(c.captain.Power(), c.power) << c.name;
}

TEST_F(CaptainTest, OnlyAnUpdateRenewsThePowerAndItTakesWhatIsPresent) {
    Captain captain = First(1, 1, 1, 0, 40);
    EXPECT_EQ(captain.Power(), 220);
    captain.Quality = 2;
    Wire::CaptainInfo changes;
    // The captain already has this quality, so the update finds nothing new and keeps the stored
    // 220, where quality 2 would give 820. Quality 3 below does differ, and brings 20 + 1800.
    changes.quality = 2;
    changes.occupied = ECaptainOccupation::Troop;
    captain.Update(changes);
    EXPECT_EQ(captain.Power(), 220);
    EXPECT_TRUE(captain.IsUsing());

    changes.quality = 3;
    captain.Update(changes);
    EXPECT_EQ(captain.Power(), 1820);
    // The changes carried no experience, so the old value stays.
    EXPECT_EQ(captain.Exp, 40);
}

// From 30, another 1500 make 1530, which is 130 into level 4. At rank 1 the total stops at 5499,
// because 5500 would be the next level: 2499 of 2500 counted from 3000. A captain of level 6 is
// shown as level 5 too, but up to the end of his own level, 9100 - 3000 = 6100. The sum with
// INT_MAX must not overflow.
TEST_F(CaptainTest, ExperienceClimbsLevelsAndStopsOneShortAtTheLimit) {
    struct Case {
        const char* name;
        int level, exp, added;
        Captain::Progress expected;
    };
    for (const Case& c : {Case{"within the first level", 1, 30, 69, {1, 99, 100}},
                          {"exactly to the next", 1, 30, 70, {2, 0, 400}},
                          {"several at once", 1, 30, 1500, {4, 130, 1600}},
                          {"to the limit", 4, 1400, 9000, {5, 2499, 2500}},
                          {"more than an int holds", 4, 1400, INT_MAX, {5, 2499, 2500}},
                          {"from above the limit", 6, 6000, 3100, {5, 6099, 6100}}})
        EXPECT_EQ(Captain::CalculateCaptainExp(c.level, c.exp, 1, c.added), c.expected) << c.name;

    const Captain parked = First(5, 1, 1, 0, 5499);
    EXPECT_EQ(parked.CurExp(), 2499);
    EXPECT_EQ(parked.MaxExp(), 2500);
    EXPECT_TRUE(parked.IsMaxExp());
    EXPECT_FALSE(First(5, 1, 1, 0, 5498).IsMaxExp());
    // The same experience is not the end at rank 2, which allows higher levels.
    EXPECT_FALSE(First(5, 1, 2, 0, 5499).IsMaxExp());
    EXPECT_THROW(First(99, 1, 1).MaxExp(), std::out_of_range);
}

TEST_F(CaptainTest, ListsSkillsWithOrWithoutThoseOfThePort) {
    const Captain captain = First(1, 1, 2, 1);
    // Rank 2 has unlocked two of the four port skills; the fifth skill comes last.
    EXPECT_THAT(captain.GetSkillList(true), ElementsAre(8, 9, 1));
    EXPECT_THAT(captain.GetSkillAbilityList(false), ElementsAre(600001));
    EXPECT_FALSE(First(1, 1, 4).IsOverSkillRank());
    EXPECT_TRUE(First(1, 1, 5).IsOverSkillRank());
}

TEST_F(CaptainTest, KnowsWhatRankAndQualityCost) {
    const Captain captain = First(8, 1, 2);
    EXPECT_THAT(*captain.GetRankUpItemDict(), ElementsAre(Pair(28801, 10), Pair(28802, 6)));
    EXPECT_TRUE(captain.IsRankUpItemEnough([](int item) { return item == 28801 ? 10 : 6; }));
    // One piece short of a single item is enough to refuse.
    EXPECT_FALSE(captain.IsRankUpItemEnough([](int item) { return item == 28801 ? 10 : 5; }));

    // The price is for leaving the given quality: 10 at 0, which is the hire, and nothing at 5 or
    // below 0.
    for (const auto& [quality, medals] : {std::pair(-1, 0), {0, 10}, {1, 20}, {4, 160}, {5, 0}})
        EXPECT_EQ(Captain::GetUpgradeMedalAmount(quality), medals) << quality;
    EXPECT_EQ(Captain::CaptainQualityString(4), "{CaptainQuality_Epic}");
    EXPECT_EQ(Captain::CaptainQualityString(0), "{CaptainQuality_Legendary}");
}

TEST_F(CaptainTest, ThePreviewHasReachedEverything) {
    const auto best = Captain::GetFullCaptain(1);
    EXPECT_TRUE(best->IsMaxExp() && best->IsMaxRank() && best->IsMaxQuality());
    EXPECT_FALSE(best->InHeadquarter);
    EXPECT_THAT(best->GetSkillList(true), ElementsAre(8, 9, 10, 11, 1));
    // Owning nothing is enough, as the last rank asks for no items.
    EXPECT_TRUE(best->IsRankUpItemEnough([](int) { return 0; }));
    EXPECT_EQ(best->GetMaxFleetSize(), Captain::GetMaxFleetSize(20, 0) + Captain::GetMaxFleetSize(0, 5));
    EXPECT_GT(best->GetMaxFleetSize(), Captain::GetMaxFleetSize(20, 0));
}

TEST_F(CaptainTest, ALoadPassesOverRepeatedAndUnknownIds) {
    Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE load;
    for (const auto& [id, amount] : {std::pair(2, 7), {2, 8}, {999, 1}}) {
        auto& captain = *load.captains.emplace_back(std::make_shared<Wire::CaptainInfo>());
        auto& medal = *load.medals.emplace_back(std::make_shared<Wire::MedalInfo>());
        captain.id = medal.id = id;
        captain.level = medal.count = amount;
    }
    CaptainGroup captains;
    captains.Load(load.captains);
    ASSERT_EQ(captains.CaptainDict.size(), 1u);
    EXPECT_EQ(captains.CaptainDict[2]->Level, 7);

    MedalGroup medals;
    medals.Load(load.medals);
    Wire::MedalInfo withoutCount;
    withoutCount.id = 2;
    EXPECT_EQ(medals.UpdateMedal(withoutCount)->Count, 7);
    // The first entry of an id wins, so level and count stay 7. The unknown 999 is complained
    // about among the captains but not among the medals.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("twice"), HasSubstr("no captain 999"), HasSubstr("twice")));
}

}  // namespace
