#include "research/talents/TalentSystem.h"

#include "base/model/PortClient.h"
#include "tables/TableFile.h"
#include "tables/growth/TalentSettings.h"

namespace Standin {
namespace {

class TalentSystemTest : public PortClient {
protected:
    void SetUp() override { LogIn(); }
    static TalentSystem& Talents() { return Get<TalentSystem>(); }
    /// Of the first talent; each gives 2 %.
    static int LevelsInEffect() { return int(std::lround(Me().GetAbilityValue(1001, 0) / 0.02)); }
    void Learn(int talentLevelID) {
        Talents().RequestLevelUpTalent(talentLevelID);
        Settle();
    }
    // The list replaces all that was held before and does not add to it.
    void HearOfTalents(std::vector<int> talentLevelIDs) {
        Wire::MSG_GS2CL_TALENT_INFO_NOTIFY notice;
        notice.talentLevelId = std::move(talentLevelIDs);
        Hear(notice);
    }
};

TEST_F(TalentSystemTest, PointsComeWithThePlayersLevelAndBuySeveralLevelsAtATime) {
    // There are no points yet, so the request changes nothing.
    Learn(101);
    EXPECT_TRUE(Talents().GetAllTalent().empty());
    Command("pm addattr exp 40600");
    ASSERT_EQ(Talents().TalentPoint(), 4);
    EXPECT_EQ(Talents().TalentPower(), 4000);
    // The ability is read before anything is learned, so that only the difference counts.
    const int before = LevelsInEffect();

    // This id stands for level 0, which leaves the talent without a current level and level 1 as
    // its next.
    Learn(100);
    EXPECT_EQ(Talents().GetNowTalentLevel(1), nullptr);
    EXPECT_EQ(Talents().GetNextTalentLevel(1)->Level, 1);
    // Three levels cost three of the four points.
    Learn(103);
    EXPECT_EQ(Talents().TalentPoint(), 1);
    EXPECT_EQ(Talents().GetNextTalentLevel(1), nullptr);
    Reconnect();
    // After a new login the levels must count once, not twice.
    EXPECT_EQ(LevelsInEffect(), before + 3);
    HearOfTalents({102});
    EXPECT_EQ(LevelsInEffect(), before + 2);
}

TEST_F(TalentSystemTest, ATalentNeedsAllItsConditionsOrAsManyAsItsRowSays) {
    struct Case {
        std::vector<int> held;
        int talent;
        bool isUnlocked;
    };
    // Talent 7 needs both of its conditions, while for talent 8 either 502 or 701 is enough. Level
    // 0, as in 100, meets nothing, and an unknown talent such as 99 is never unlocked.
    for (const Case& c : {Case{{}, 1, true},
                          {{100}, 2, false},
                          {{101}, 2, true},
                          {{201}, 7, false},
                          {{201, 301}, 7, true},
                          {{501}, 8, false},
                          {{502}, 8, true},
                          {{701}, 8, true},
                          {{101}, 99, false}}) {
        HearOfTalents(c.held);
        EXPECT_EQ(Talents().IsTalentUnlock(c.talent), c.isUnlocked) << c.talent << testing::PrintToString(c.held);
    }
}

TEST_F(TalentSystemTest, AGapEndsTheConditionsAndOnlyATalentWithALevelMeetsOne) {
    // Row 103 is a third condition of talent 1 without a first or second. Row 201 asks talent 2
    // for level 0 of talent 1.
    Tavrin::Table::TableFile conditions("TalentConditionID\tTalentID\tValue1\n\n103\t2\t1\n201\t1\t0\n");
    TableManager::TalentConditionSettings::GetInstance().LoadTable(conditions);
    EXPECT_TRUE(Talents().IsTalentUnlock(1)) << "its third condition has none before it";
    EXPECT_FALSE(Talents().IsTalentUnlock(2));
    // Holding level 0 is not enough even where the condition asks for 0.
    HearOfTalents({100});
    EXPECT_FALSE(Talents().IsTalentUnlock(2));
    HearOfTalents({101});
    EXPECT_TRUE(Talents().IsTalentUnlock(2));
}

TEST_F(TalentSystemTest, OnlyALevelWithoutAnAbilityUnlocksAndNoUnlockOutlivesItsConnection) {
    HearOfTalents({701});
    EXPECT_TRUE(Talents().IsWeapon(7));
    EXPECT_TRUE(Talents().UnlockList().empty());

    // The row has to lose its ability before the notice arrives, since the list of unlocks is
    // filled on hearing it.
    const_cast<TableManager::TalentLevelSetting*>(TableManager::TalentLevelSettings::Get(801))->Ability = 0;
    HearOfTalents({801});
    EXPECT_THAT(Talents().UnlockList(), testing::ElementsAre(801));
    Reconnect();
    EXPECT_TRUE(Talents().UnlockList().empty());
}

}  // namespace
}  // namespace Standin
