/*
 * Checks the text of battle log records and their reuse. A record is filled from units and
 * settings at the moment of the call and turned into one line; WriteLog also hands that line to
 * the log, while CreateLog on the module just gives out a record. Which kinds are written depends
 * on switches held by the battle's context.
 */
#include "battle/TestBattle.h"

namespace GameLogic::Simulator {
namespace {

class BattleLog : public testing::Test, public TestBattle {
protected:
    BattleLog() {
        module.Context().switches.LOG_BATTLE = true;
        // The id ends up in the tower's type text, behind camp and unit type.
        tower->UnitInfo()->TableId = 2001;
    }

    const Handle<Buoy> tower = Add(Info(CampType::Defender, UnitType::BattleBuilding), {1.5f, 0, -2});
    const std::string towerText =
        "ActiveID:1001,ActiveType:DefenderBattleBuilding2001,ActivePosition:(1.50000000, 0.00000000, -2.00000000)";
};

TEST_F(BattleLog, AHitShowsBothUnitsAsTheyWereAndTheFlagsOfTheLastCalculation) {
    const auto fleet = FleetInfo(CampType::Attacker);
    // Shown as 99, so the fraction is cut off and not rounded.
    fleet->NowHp = 99.9;
    const auto ship = Add(fleet);
    module.Context().attack.criticalHappen = true;
    const auto record = module.CreateLog<AttackEventLog>();
    record->CreateLog(*tower, *ship, 12);
    module.WriteLog<UnderAttackEventLog>(*tower, *ship, 12);
    // Health and flags change after the record was filled but before its line is built; the line
    // must still show 99 and the critical hit.
    fleet->NowHp = 0;
    module.Context().attack.ResetAttackEvent();

    const std::string units =
        towerText +
        ",PassiveID:1002,PassiveName:AttackerBattleship1,PassivePosition:(0.00000000, 0.00000000, 0.00000000)";
    record->BuildLog();
    EXPECT_EQ(record->ToString(), "frame:0,event:Attack," + units +
                                      ",isMiss:False,isCritical:True,isLowbound:False,Damage:12,DHP:99,DFleet:10");
    // One line alone: the attack record was built by hand and did not reach the log.
    EXPECT_EQ(log, std::vector{"frame:0,event:UnderAttack," + units + ",Damage:12,DHP:99,DFleet:10"});

    // Names the base class to reach its version that takes pointers; with a null unit just the
    // head of the line remains.
    record->UnderAttackEventLog::CreateLog(nullptr, ship.Get(), 12);
    EXPECT_EQ(record->ToString(), "frame:0,event:UnderAttack");
}

TEST_F(BattleLog, AnEffectShowsItsValueAsItsTypeMeansIt) {
    using enum BattleEffectType;
    // The same value 2 is read as an ability, a state or a plain number, or is left out, depending
    // on the type. A type without a name shows its number.
    for (const auto& [type, end] : {std::pair{ValueChange, "ValueChange,BattleEffectID:7,Ability:Accuracy"},
                                    {ContainTrigger, "ContainTrigger,BattleEffectID:7,State:Burn"},
                                    {DirectDamage, "DirectDamage,BattleEffectID:7,Value:2"},
                                    {IntervalDamage, "IntervalDamage,BattleEffectID:7"},
                                    {BattleEffectType(40), "40,BattleEffectID:7"}}) {
        module.WriteLog<TriggerEffectEventLog>(*tower, type, 7, 2);
        EXPECT_EQ(log.back(), "frame:0,event:TriggerEffect," + towerText + ",BattleEffectType:" + end);
        module.ReleaseUsedLog();
    }
}

TEST_F(BattleLog, ABattleKeepsTheSwitchesThatItBeganWith) {
    LOG_BATTLE = true;
    LOG_MOVEMENT = false;
    Begin();
    // Changed after Begin, so neither switch affects the running battle: the death is written and
    // the position is not. The next Begin takes over the new values, and the second death is
    // dropped.
    LOG_BATTLE = false;
    LOG_MOVEMENT = true;
    Step(2);
    module.WriteLog<PositionEventLog>(*tower, Vector3());
    module.WriteLog<DeadEventLog>(*tower);
    Begin();
    module.WriteLog<DeadEventLog>(*tower);
    EXPECT_EQ(log, std::vector{"frame:2,event:Dead," + towerText});
}

TEST_F(BattleLog, RecordsAreUsedAgainInTheirOrderOnlyAfterARelease) {
    const auto first = module.CreateLog<NormalEventLog>(), second = module.CreateLog<NormalEventLog>();
    EXPECT_NE(first, second);
    first->CreateLog(EventType::Info, std::array{LogEntry{"old", 1}});
    module.ReleaseUsedLog();
    module.WriteLog(EventType::Result, {{"a", 0.1f}, {"b", true}});
    // The released record was filled again and has lost its old entry, though the test still holds
    // it.
    EXPECT_EQ(first->ToString(), "frame:0,event:Result,a:0.1,b:True");
    EXPECT_EQ(module.CreateLog<NormalEventLog>(), second);

    module.Context().switches.USE_POOL = false;
    module.ReleaseUsedLog();
    EXPECT_NE(module.CreateLog<NormalEventLog>(), first);
    // Without the pool the battle has let go of the record, and the test's own pointer is the
    // last.
    EXPECT_EQ(first.use_count(), 1);
}

}  // namespace
}  // namespace GameLogic::Simulator
