/*
 * Uses buff items and feeds schedule notices to the client, then checks which buffs run and what
 * attack bonus follows from them. Items go through the server, while the two notice helpers can
 * put jobs before the client that the server never started. A buff lives as long as its job: one
 * notice starts or changes it under the job's id, another ends it.
 */
#include "items/ItemSystem.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tools/standin/rules/world/Buffs.h"
#include "world/buffs/CapitalBuffEvent.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/TwoFleets.h"

namespace Standin {
namespace {

using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;
using testing::ElementsAre;

class CapitalBuffSystemTest : public TwoFleets {
protected:
    /// They exclude each other.
    static constexpr int AttackBuff = 14001, DefenceBuff = 15001;

    static CapitalBuffSystem& Buffs() { return Get<CapitalBuffSystem>(); }
    static float AttackBonus() { return Get<PlayerSystem>().GetAttributeValue(200100); }
    static std::vector<int> Running() { return Each(Buffs().GetAllBuff(), &CapitalBuffSchedule::BuffId); }

    void Use(int itemId) {
        Grant({{itemId, 1}});
        Send(Parsed<Wire::MSG_CL2GS_USE_ITEM_REQUEST>(Core::Format("itemId: {0} amount: 1", itemId)));
        SettleBoth();
    }
    void HearOfJob(int jobId, const std::string& state) {
        Hear(*Parsed<Wire::MSG_GS2CL_CAPITAL_BUFF_ADD_NOTIFY>(
            Core::Format("scheduleInfo {{ uId: {0} type: 13 duration: 5 {1} }}", jobId, state)));
        world.Step(0);
    }
    void HearOfEnd(int jobId) {
        Hear(*Parsed<Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY>(Core::Format("ScheduleUid: {0}", jobId)));
        world.Step(0);
    }
};

TEST_F(CapitalBuffSystemTest, ABuffCountsOnceFromItsItemToItsEndWhateverTheConnection) {
    const auto& events = Record<CapitalBuffEvent>([](auto& event) { return int(event.buffEvent); });
    Use(21401);
    // One item brings two events of the value 1, yet the bonus below must be 0.1 and not 0.2.
    EXPECT_THAT(events, ElementsAre(1, 1));
    EXPECT_FLOAT_EQ(AttackBonus(), 0.1f);
    EXPECT_EQ(PropertyManager::Instance().GetProperty<int>(PropertyKey::CapitalBuffCount)->Value(), 1);
    StayAWhile();
    Reconnect();
    EXPECT_FLOAT_EQ(AttackBonus(), 0.1f);
    // The server keeps its own sum, which has to match the client's after the new login.
    EXPECT_FLOAT_EQ(float(Attributes(Ann())[200100]), 0.1f);

    // Type 15 is asked about before its item is used: the running 14001 stands in its way, while
    // nothing stands in the way of type 16.
    EXPECT_EQ(Buffs().GetConflictBuff(*TableManager::CapitalBuffTypeSettings::Get(15))->CapitalBuffID, AttackBuff);
    EXPECT_FALSE(Buffs().GetConflictBuff(*TableManager::CapitalBuffTypeSettings::Get(16)));
    Use(21501);
    EXPECT_THAT(Running(), ElementsAre(DefenceBuff));
    EXPECT_EQ(AttackBonus(), 0);
    server.Jump(std::chrono::hours(24));
    SettleBoth();
    EXPECT_THAT(Running(), ElementsAre());
}

TEST_F(CapitalBuffSystemTest, ABuffThatComesWhileTheClientLoadsCountsOnce) {
    StayAWhile();
    const int resets = Get<PlayerSystem>().AttributeResetCount();
    server.Cut(Ann());
    ASSERT_TRUE(world.PumpUntil([&] { return Get<PlayerSystem>().AttributeResetCount() > resets; }));
    ASSERT_FALSE(Buffs().IsReady());
    // The job is started on the server as well as announced, so the client can learn of it from
    // the notice and again from its login data.
    HearOfJob(StartJob(Ann(), EScheduleType::eCapitalBuff, 600, {AttackBuff})->uId, "state: 14001");
    SettleBoth();
    EXPECT_FLOAT_EQ(AttackBonus(), 0.1f);
}

TEST_F(CapitalBuffSystemTest, BuffsFollowTheirJobsAndNoOthers) {
    // Jobs 900 and 901 carry the same buff, so the end of 901 leaves it running through 900. The
    // notice without a state and the one with state 77 add nothing.
    HearOfJob(900, "state: 14001");
    HearOfJob(901, "state: 14001");
    HearOfJob(902, "");
    HearOfJob(903, "state: 77");
    HearOfEnd(901);
    EXPECT_THAT(Running(), ElementsAre(AttackBuff));
    EXPECT_FLOAT_EQ(AttackBonus(), 0.1f);
    // A second notice for job 900 replaces its buff: 14001 goes with its 0.1, and 4001 comes with
    // 0.05.
    HearOfJob(900, "state: 4001");
    EXPECT_TRUE(Buffs().HasCapitalBuffType(CapitalBuffType::BattleFury));
    EXPECT_FALSE(Buffs().TryGetCapitalBuff(AttackBuff));
    EXPECT_FLOAT_EQ(AttackBonus(), 0.05f);
    JumpBy(10);
    EXPECT_THAT(Running(), ElementsAre(4001)) << "only the server ends it";
    HearOfEnd(900);
    EXPECT_EQ(AttackBonus(), 0);
}

TEST_F(CapitalBuffSystemTest, AnAttackDropsTheShieldAndFuryKeepsItDown) {
    Command("pm setcitybuildinglevel 1 2");
    Use(27401);
    EXPECT_EQ(CapitalOf(Ann()).capital->state, EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD);
    // The attack ends Ann's own shield and starts buff 4001, which is then the reason why the same
    // item is refused.
    Order(Fleets(), ETroopType::eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({{Destroyer, 1}}));
    EXPECT_THAT(Running(), ElementsAre(4001));
    EXPECT_EQ(CapitalOf(Ann()).capital->state, 0);
    Use(27401);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_CapitalBuff_NotAllowToOpenShieldDueToBattleFury);
}

}  // namespace
}  // namespace Standin
