/*
 * Checks the scripted triggers of units: a trigger in a unit's info waits for an event and then
 * issues an order, such as calling a group of waiting units into battle. Triggers and handlers go
 * into the info before the unit is added. What they cause shows after a step, in the called units,
 * in the group numbers gathered by the fixture's listener, or in the battle log.
 */
#include "battle/TestBattle.h"
#include "battle/units/records/UnitEvents.h"

namespace GameLogic {
namespace {

class UnitScript : public testing::Test, public TestBattle {
protected:
    UnitScript() {
        module.SetIsPVE(true);
        module.EventSystem().RegisterListenerWithObject<UnitActionEvent>(
            [this](auto& event) { calledGroups.push_back(event.GroupId); }, this);
    }
    // The listeners capture the fixture, so they are taken out by the key they were registered
    // with, before its members are gone.
    ~UnitScript() override { module.EventSystem().UnregisterAll(this); }

    Handle<TargetBuoy> WithTriggers(std::initializer_list<EventListenerInfo> triggers,
                                    CampType camp = CampType::Attacker) {
        const auto info = Info(camp);
        // Fills just the listening half of an entry; WaitingFor fills the handling half.
        for (const EventListenerInfo& trigger : triggers) info->EventInfo.push_back({trigger});
        return Add<TargetBuoy>(info);
    }
    // Gives a unit that is placed at (7, 0, 7) but has not appeared and is disabled, until an
    // order for its group and action wakes it.
    Handle<Buoy> WaitingFor(int group, UnitAction action = UnitAction::UnitAppear) {
        const auto info = Info();
        info->IsAppear = false;
        info->EventInfo.push_back({.EventHandler = EventHandlerInfo{action, group}});
        auto unit = Add(info, {7, 0, 7});
        unit->SetEnabled(false);
        return unit;
    }

    std::vector<int> calledGroups;
};

TEST_F(UnitScript, ASpawnCallsItsGroupInTheNextFrame) {
    // One bystander differs in its group, the other in its action, so each condition is tested by
    // itself.
    const auto called = WaitingFor(7), other = WaitingFor(8), deaf = WaitingFor(7, UnitAction::None);
    WithTriggers({{InvokeEvent::UnitSpawn, 0, EventAction::UnitAction, 7},
                  {InvokeEvent::TimePassed, 0, EventAction::UnitAction, 8},
                  {InvokeEvent::UnitSpawn, 0, EventAction::StrategicAccack, 8}});
    // Adding the unit with the trigger does not call the group at once; the order is carried out
    // in the step, and the called unit is already updated in it.
    EXPECT_FALSE(called->Enabled());
    Step();
    EXPECT_TRUE(called->UnitInfo()->IsAppear);
    EXPECT_EQ(called->updates, 1);
    EXPECT_EQ(called->unitPosition(), Vector3(7, 0, 7));
    EXPECT_FALSE(other->Enabled() || deaf->Enabled());
}

TEST_F(UnitScript, AnOrderCarriesThePlaceOfTheLastArrivalButNotIntoTheNextBattle) {
    for (const bool hasArrival : {true, false}) {
        // A turn of 90 degrees about the vertical axis makes forward point along x, hence the
        // expected 1. Without an arrival the unit keeps its own place and direction.
        if (hasArrival) module.Context().lastArrival = {Vector3(1, 0, 2), Vector3(0, 90, 0)};
        const auto called = WaitingFor(7);
        WithTriggers({{InvokeEvent::UnitSpawn, 0, EventAction::UnitAction, 7}});
        Step();
        EXPECT_EQ(called->unitPosition(), hasArrival ? Vector3(1, 0, 2) : Vector3(7, 0, 7));
        EXPECT_NEAR(called->Transform().forward().x(), hasArrival ? 1 : 0, 0.001);
        // Starts a new battle, which must not inherit the arrival set in the first round.
        Begin();
    }
}

TEST_F(UnitScript, AnApproachFiresOnceAndCountsItsEdge) {
    WithTriggers({{InvokeEvent::UnitApproach, 5, EventAction::UnitAction, 1}});
    // The distance is the root of 9 + 16.08, just above the trigger's 5. Moved to z = 4 it is
    // exactly 5, which counts, and the later steps do not fire again.
    const auto visitor = Add<TargetBuoy>(Info(), {3, 0, 4.01f});
    Step(3);
    EXPECT_EQ(calledGroups, std::vector<int>{});
    visitor->Transform().SetPosition({3, 0, 4});
    Step(5);
    EXPECT_EQ(calledGroups, std::vector{1});
}

TEST_F(UnitScript, TwoKillTriggersWatchTheLastIdAndFireTwiceEach) {
    const auto first = Add<TargetBuoy>(Info()), second = Add<TargetBuoy>(Info());
    WithTriggers({{InvokeEvent::OnUnitKilled, float(first->UnitInfo()->Id), EventAction::UnitAction, 1},
                  {InvokeEvent::OnUnitKilled, float(second->UnitInfo()->Id), EventAction::UnitAction, 2}});
    module.AddDeadInfo(*first);
    module.AddDeadInfo(*second);
    Step();
    // Two deaths and two triggers give four orders, not one for each trigger.
    EXPECT_EQ(calledGroups, (std::vector{1, 2, 1, 2}));
}

TEST_F(UnitScript, TheOrdersOfADestroyedUnitStillNameItAndEndTheBattleForItsCamp) {
    std::string heard;
    module.EventSystem().RegisterListenerWithObject<IssueUseSkill>(
        [&](auto& event) { heard += Core::Format("skill {0} of {1}, ", event.SkillId, event.Unit->UnitInfo()->Id); },
        this);
    module.EventSystem().RegisterListenerWithObject<IssueKillUnit>(
        [&](auto& event) { heard += "kill " + event.Unit->ProfilerTag(); }, this);
    // The unit is destroyed before the step that delivers its orders, and the test keeps no handle
    // to it, yet each event must still lead to its info.
    WithTriggers({{InvokeEvent::UnitDestroy, 0, EventAction::UseSkill, 30},
                  {InvokeEvent::UnitDestroy, 0, EventAction::KillSelf},
                  {InvokeEvent::UnitDestroy, 0, EventAction::BattleFinish}},
                 CampType::Defender)
        ->Destroy(false);
    Step();
    EXPECT_EQ(heard, "skill 30 of 1001, kill Defender:TargetableBuilding");
    // The order to finish comes from a defender and counts as the loss of that camp.
    EXPECT_EQ(module.UpdateResult(), BattleUpdateResult::AttackerWin);
}

TEST_F(UnitScript, IsLogged) {
    // Set before the units are added, because registering a trigger is logged too.
    module.Context().switches.LOG_BATTLE = true;
    WaitingFor(7);
    WithTriggers({{InvokeEvent::UnitSpawn, 1.5f, EventAction::UnitAction, 7}});
    Step();
    // The waiting unit was added first and has 1001, so the one with the trigger is 1002.
    const std::string unit = "frame:0,event:Info,UnitID:1002,CampType:Attacker,UnitType:TargetableBuilding,";
    EXPECT_EQ(log, (std::vector<std::string>{
                       unit + "RegisteredEventType:UnitSpawn,RegisteredEventValue:1.5",
                       unit + "EventType:UnitSpawn,EventTag:7",
                       "frame:0,event:Info,AppearID:1001,AppearCampType:Attacker,AppearType:TargetableBuilding,"
                       "AppearRound:7"}));
}

}  // namespace
}  // namespace GameLogic
