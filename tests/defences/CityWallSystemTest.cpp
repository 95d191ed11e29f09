#include "defences/wall/CityWallSystem.h"

#include "defences/wall/GateScheduleInfo.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/rules/defences/Gate.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CityWallSystemTest : public HomeClient {
protected:
    static constexpr int SetPriority = 14715;

    static CityWallSystem& Wall() { return Get<CityWallSystem>(); }
    // Starts the gate at 100 health with a rate of 2.55 a second and a change of state due in 30
    // seconds, so later readings depend on the state and on the time that has passed.
    void HearGate(EGateState state, int maxHp = 1000) {
        Wire::MSG_GS2CL_GATE_INFO_NOTIFY notice;
        Wire::GateInfo& gate = *(notice.gateInfo = std::make_shared<Wire::GateInfo>());
        gate.state = state;
        gate.hp = 100;
        gate.maxHp = maxHp;
        gate.value = 2.55f;
        gate.switchTimeOffset = OnServer().Now() + 30;
        Hear(notice);
    }
    void ChoosePower(int option) {
        Wall().BattlePriority().power = option;
        Wall().SendBattlePriority();
    }
};

TEST_F(CityWallSystemTest, TheGateFollowsTheClockAlsoBeyondItsBounds) {
    LogIn();
    struct Case {
        EGateState state;
        int hp;
        float share;
        int remaining;
    };
    for (const Case& c : {Case{EGateState::eFull, 100, 1, 0},
                          {EGateState::eRecovering, 227, 0.227f, -20},
                          {EGateState::eUnknown, 227, 1, -20},
                          {EGateState::eBurning, -27, -0.027f, -20}}) {
        SCOPED_TRACE(int(c.state));
        HearGate(c.state);
        // Fifty seconds at 2.55 make 127.5: recovering gives 227.5, cut to 227, and burning gives
        // -27.5, cut to -27. The share is taken from the cut number, and the 30 seconds have
        // become -20.
        world.GetClock().Advance(std::chrono::seconds(50));
        EXPECT_EQ(Wall().Gate()->Hp(), c.hp);
        EXPECT_FLOAT_EQ(Wall().Gate()->remainPercent(), c.share);
        EXPECT_NEAR(Wall().Gate()->remainTime(), c.remaining, 1);
    }

    const GateScheduleInfo line(Wall().Gate());
    EXPECT_FLOAT_EQ(line.GetPercent(), -0.027f);
    // The line was made before this message and must still follow it; a greatest health of 0
    // yields 0 rather than a division by zero.
    HearGate(EGateState::eBurning, 0);
    EXPECT_EQ(line.GetPercent(), 0);
}

TEST_F(CityWallSystemTest, TheGateIsAskedForOnceThePortHasItsPlace) {
    // Must come before LogIn: without a kingdom the gate is still unknown after the log in, until
    // the command below founds the capital.
    ProfileOf(OnServer()).KingdomId = 0;
    LogIn();
    EXPECT_EQ(Wall().Gate()->state, EGateState::eUnknown);
    EXPECT_TRUE(Wall().IsAmmoFull());
    Command("pm createcapital");
    EXPECT_TRUE(Wall().IsGateFull());
}

TEST_F(CityWallSystemTest, TheGateIsRepairedForGold) {
    LogIn();
    Command("pm setgatehp 4000");
    EXPECT_NEAR(Wall().Gate()->Hp(), 4000, 2);
    // Kept because the system's own id goes back to 0 with the repair, and the job must then be
    // looked up by its old number.
    const int job = Wall().gateScheduleId;
    EXPECT_NE(Get<ScheduleSystem>().TryGetScheduleByUId(job), nullptr);

    const std::int64_t gold = Get<PlayerSystem>().Gold().Value();
    Wall().SendInstantGateRecover();
    Settle();
    EXPECT_EQ(Wall().Gate()->Hp(), 10000);
    EXPECT_EQ(Wall().gateScheduleId, 0);
    EXPECT_EQ(Get<ScheduleSystem>().TryGetScheduleByUId(job), nullptr);
    EXPECT_LT(Get<PlayerSystem>().Gold().Value(), gold);

    Wall().SendInstantGateRecover();
    Settle();
    EXPECT_THAT(world.complaints, Contains(HasSubstr("MSG_GS2CL_GATE_INSTANT_RECOVER_RESPONSE nResult : 5657")));
}

TEST_F(CityWallSystemTest, AGateOnFireIsQuenchedOrBurnsForAWhile) {
    constexpr int FireFoam = 28002;
    LogIn();
    Command("pm setgatehp 9000");
    Grant({{FireFoam, 1}});
    SetGateOnFire(OnServer());
    Settle();
    Pass(100, 10);
    EXPECT_EQ(Wall().Gate()->state, EGateState::eBurning);
    EXPECT_NEAR(Wall().Gate()->Hp(), 9000 - 333, 10);
    EXPECT_THAT(Get<ScheduleSystem>().GetAllSchedule(), IsEmpty()) << "it mends itself afterwards";

    const TableManager::ConditionSetting* unmet = nullptr;
    Get<ItemSystem>().SendUseItem(FireFoam, unmet, 1);
    Settle();
    EXPECT_EQ(Wall().Gate()->state, EGateState::eRecovering);
    EXPECT_NEAR(Wall().Gate()->Hp(), 9000 - 333, 10);

    // The foam left 8667. At about 3.33 a second, 6000 are lost in 30 minutes, so the jump of 31
    // passes the end of the fire, and the second fire adds no loss of its own.
    for (int fire = 0; fire < 2; ++fire) SetGateOnFire(OnServer());
    server.Jump(std::chrono::minutes(31));
    Pass(2);
    EXPECT_EQ(Wall().Gate()->state, EGateState::eRecovering);
    EXPECT_NEAR(Wall().Gate()->Hp(), 9000 - 333 - 6000, 20);
}

TEST_F(CityWallSystemTest, AmmunitionComesBackWithTimeCardsAndGold) {
    constexpr int AmmoCard = 10401;
    LogIn();
    Command("pm setgateammo 10");
    Pass(100, 10);
    EXPECT_NEAR(Wall().Ammo().Count(), 62, 1) << "half a round a second, and 5 % from the gate";
    EXPECT_NE(Wall().Ammo().remainTime(), "");

    Grant({{AmmoCard, 1}});
    const TableManager::ConditionSetting* unmet = nullptr;
    Get<ItemSystem>().SendUseItem(AmmoCard, unmet, 1);
    Settle();
    EXPECT_NEAR(Wall().Ammo().Count(), 562, 2);
    EXPECT_EQ(Get<ScheduleSystem>().GetAllSchedule().size(), 1u);

    Get<PlayerSystem>().AddAttribute(AttributeType::Of(AmmoBind::eGateAmmoRestoreBonus, 0), 0.5f);
    Pass(100, 10);
    // The bonuses add up: 0.5 * (1 + 0.05 + 0.5) is 0.775 a second, which makes 77 in 100 seconds.
    EXPECT_NEAR(Wall().Ammo().Count(), 562 + 77, 2);

    Wall().SendInstantAmmoRecover();
    Settle();
    EXPECT_EQ(Wall().Ammo().Count(), 5000);
    EXPECT_EQ(Wall().Ammo().remainTime(), "");
}

TEST_F(CityWallSystemTest, ASpeedUpBringsWhatItsTimeWouldHave) {
    constexpr int OneMinute = 20101;
    LogIn();
    Grant({{OneMinute, 2}});
    Command("pm setgatehp 0");
    Command("pm setgateammo 0");
    const int hp = Wall().Gate()->Hp();
    const std::int64_t repairTime = Wall().Gate()->remainTime();
    // Both ids are read before the first card is used. Each card names its job in its parameters
    // and takes 60 seconds off: the gate's rest shrinks by 60, and the ammunition gains 60 *
    // 0.525, about 31.
    for (const int job : {Wall().gateScheduleId, Wall().ammoScheduleId}) {
        const auto target = std::make_shared<Wire::Parameters>();
        target->iParams = {job};
        const TableManager::ConditionSetting* unmet = nullptr;
        Get<ItemSystem>().SendUseItem(OneMinute, unmet, 1, target);
        Settle();
    }
    EXPECT_NEAR(Wall().Gate()->remainTime(), repairTime - 60, 2);
    EXPECT_GT(Wall().Gate()->Hp(), hp + 10);
    EXPECT_NEAR(Wall().Ammo().Count(), 31, 2);
}

TEST_F(CityWallSystemTest, CaptainsCloseRanksAndEmptySlotsFollow) {
    LogIn();
    Command("hirecaptain 1");
    const auto& refreshes = Record<NotifyBattlePriorityRefresh>();
    Wall().SendCaptainSetting({0, 1, 0});
    // The captain moves up past the leading 0, and zeros fill the list to five; 2, who was not
    // hired here, does not appear in it.
    Wall().SendCaptainSetting({1, 2});
    Settle();
    EXPECT_THAT(Wall().CaptainIds(), ElementsAre(1, 0, 0, 0, 0));
    EXPECT_FALSE(Wall().IsCaptainEquiped());
    EXPECT_EQ(refreshes.size(), 2u);

    Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE answer;
    answer.nResult = EErrorCode::eEC_Success;
    answer.captainId = {1, 2, 3, 4, 5};
    Hear(answer);
    EXPECT_TRUE(Wall().IsCaptainEquiped());
    // Five captains count as equipped; one or six do not.
    answer.captainId.push_back(6);
    Hear(answer);
    EXPECT_FALSE(Wall().IsCaptainEquiped());
}

TEST_F(CityWallSystemTest, ATowerHasTheHighestUnlockedLevelOfItsType) {
    constexpr int SecondLaser = 10020202, FirstCannon = 10020301, Empty = 4200000;
    OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {SecondLaser, FirstCannon};
    LogIn();
    // An event without an index is recorded as -1. The three commands below bring two events.
    const auto& changedSlots = Record<NotifyTowerRefresh>([](auto& event) { return event.Index.value_or(-1); });
    for (const char* const command : {"settower 0 2 0 1", "settower 0 2 0 1", "settower 3"}) Command(command);
    EXPECT_THAT(Wall().GetTowerInCityResourceID(), ElementsAre(Empty, 4200022, Empty, 4200011));
    EXPECT_EQ(Wall().GetTowerPowerCount(), 40 + 20);
    EXPECT_THAT(changedSlots, ElementsAre(3, -1));

    Command("settower 1 x 2 2");
    Reconnect();
    EXPECT_THAT(Wall().GetTowerInCityResourceID(), ElementsAre(4200011, Empty, Empty, Empty));
}

TEST_F(CityWallSystemTest, ARefusalBringsBackThePrioritiesThatWereSentAndAccepted) {
    LogIn();
    ChoosePower(1);
    // The fallback must be a copy taken when the request was sent; had it been taken when the
    // answer came, this 2 would survive the refusal below.
    Wall().BattlePriority().submarine = 2;  // while the request is under way
    Settle();
    server.Spoil(SetPriority, Fault::Refuse);
    ChoosePower(2);
    Settle();
    EXPECT_EQ(Wall().BattlePriority(), BattlePriorityBind{.power = 1});

    server.Spoil(SetPriority, Fault::Refuse);
    // The refusal of the older request must not undo the 3, which was sent after it and accepted.
    ChoosePower(2);
    ChoosePower(3);
    Settle();
    EXPECT_EQ(Wall().BattlePriority().power, 3);
    Wall().BattlePriority().power = 0;
    Reconnect();
    EXPECT_EQ(Wall().BattlePriority().power, 3);
}

}  // namespace
}  // namespace Standin
