/*
 * Plays a client against a test server and checks which tech levels the player ends up with. The
 * fixture logs in and raises the laboratory; a test then starts, ends or cancels research, or
 * delivers a server notice, and reads level ids and the food bonus back. Requests need a Settle or
 * a Reconnect before their outcome is checked.
 */
#include "research/tech/TechSystem.h"

#include "base/model/PortClient.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"

namespace Standin {
namespace {

class TechSystemTest : public PortClient {
protected:
    // Level ids append two digits to the tech id: level 1 of this one is 100101 * 100 + 1 =
    // 10010101.
    static constexpr int Farming = 100101;

    void SetUp() override {
        LogIn();
        SetLevel(LaboratorySpace, 3);
    }
    static TechSystem& Research() { return Get<TechSystem>(); }
    /// Each gives 5 % more food.
    static int FarmingLevelsInEffect() { return int(std::lround(Me().FoodRevenueBonus().Value() / 0.05)); }
    void Start(int techID) {
        Research().UpgradeTech(techID);
        Settle();
    }
    void HearOfLevel(int techLevelID) {
        Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY notice;
        notice.techLevelId = techLevelID;
        Hear(notice);
    }
};

TEST_F(TechSystemTest, AResearchEndsByTimeForNothingOrForGoldAndNotWhenItIsCancelled) {
    Start(Farming);
    EXPECT_EQ(Research().UpgradingTechLevelId(), 10010101);
    EXPECT_EQ(Research().GetNowTechLevel(Farming), nullptr);
    Research().CancelTech(0);
    Settle();
    Jump(60);
    EXPECT_EQ(Research().UpgradingTechLevelId(), 0);
    EXPECT_EQ(FarmingLevelsInEffect(), 0);

    Start(Farming);
    Research().FreeFinish();
    Settle();
    EXPECT_EQ(FarmingLevelsInEffect(), 1);
    Start(Farming);
    // Level 2 still has too long to run for a free finish, so the attempt leaves it under way even
    // after the reconnect, and the jump of 900 completes it by time.
    Research().FreeFinish();
    Reconnect();
    EXPECT_EQ(Research().UpgradingTechLevelId(), 10010102) << "too much time was left";
    Jump(900);
    EXPECT_EQ(FarmingLevelsInEffect(), 2);
    Start(Farming);
    Research().InstantFinish();
    Settle();
    EXPECT_EQ(FarmingLevelsInEffect(), 3);
    EXPECT_EQ(Research().UpgradingTechLevelId(), 0);
    EXPECT_EQ(Research().GetNextTechLevel(Farming), nullptr);
    EXPECT_EQ(Research().TechPower(), 450);
}

TEST_F(TechSystemTest, ALevelIsAskedForAtOnceOnlyOnceUntilAnyAnswerOrANewConnection) {
    using Request = Wire::MSG_CL2GS_TECH_AT_ONCE_REQUEST;
    const auto ask = [this] {
        Research().UpgradeTechAtOnce(10010101, false, 0);
        Settle();
    };
    // With the first request unanswered, the second call must be held back: had it gone out, the
    // level would have come and the bonus would count 1.
    Spoil<Request>(Fault::Silent);
    ask();
    ask();
    EXPECT_EQ(FarmingLevelsInEffect(), 0);
    // A new connection ends the wait for the lost answer. A refusal ends it too, so of the next
    // two calls the second brings the level.
    Reconnect();
    Spoil<Request>(Fault::Refuse);
    ask();
    ask();
    EXPECT_EQ(FarmingLevelsInEffect(), 1);
}

TEST_F(TechSystemTest, LevelsAreGivenAndTakenUpToTheOneThatTheServerNames) {
    HearOfLevel(10010103);
    HearOfLevel(10020203);
    HearOfLevel(10020203);
    EXPECT_THAT(Research().UnlockList(), testing::ElementsAre(10020201, 10020202, 10020203));
    int progress = 0;
    // Three levels in each of two techs make 6, but the progress stops at the 5 asked for.
    EXPECT_TRUE(Research().GetResearchCountCheck(5, progress));
    EXPECT_EQ(progress, 5);

    // Naming a lower level takes the higher ones back, which leaves 1 + 2 = 3 levels.
    HearOfLevel(10010101);
    HearOfLevel(10020202);
    EXPECT_EQ(FarmingLevelsInEffect(), 1);
    EXPECT_THAT(Research().UnlockList(), testing::ElementsAre(10020201, 10020202));
    EXPECT_FALSE(Research().GetResearchCountCheck(5, progress));
    EXPECT_EQ(progress, 3);
    EXPECT_FALSE(Research().IsAllTechResearched());

    for (const auto& tech : TableManager::TechSettings::GetAll())
        HearOfLevel(tech.TechID * 100 + TableManager::TechLevelSettings::GetMaxLevel(tech.TechID));
    EXPECT_TRUE(Research().IsAllTechResearched());
    // The entry under 99 must vanish: the check below accepts smaller keys only, so the method has
    // to clear the map before filling it.
    std::map<int, int> powers{{99, 1}};
    Research().GetShipTechPowerDict(powers);
    EXPECT_THAT(powers, testing::Each(testing::Pair(testing::Lt(99), testing::Gt(0))));
    EXPECT_FALSE(powers.empty());
}

TEST_F(TechSystemTest, EveryLevelHasConditionsWithoutWhichItCouldNotBegin) {
    for (const auto& level : TableManager::TechLevelSettings::GetAll()) {
        const auto* const requirement = level.RequirementSetting();
        EXPECT_TRUE(requirement && requirement->GetConditionList()) << level.TechLevelID;
    }
}

}  // namespace
}  // namespace Standin
