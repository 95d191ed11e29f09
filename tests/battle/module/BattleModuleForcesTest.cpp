/*
 * Checks how the module adds up the strength of both sides and what it derives from that: the
 * winner, the players who come and go, tactics points and the wear of the main target. Counting
 * happens on request through needUpdateForce, so Count sets that flag before it calls
 * CalculateForce. Changes of players come out of such a count, and reading them uses them up.
 * Tests that run several battles call Begin, which must clear what the previous one left.
 */
#include "battle/TestBattle.h"
#include "battle/units/base/RecordingView.h"
#include "tables/base/TowerSettings.h"

namespace GameLogic {
namespace {

using Forces = std::array<std::int64_t, 4>;  ///< attacker, defender, and their maxima

class ModuleForces : public testing::Test, public TestBattle {
protected:
    Forces Count() {
        // Without this flag CalculateForce returns false and leaves the numbers as they are.
        module.needUpdateForce = true;
        Forces forces{};
        module.CalculateForce(forces[0], forces[1], forces[2], forces[3]);
        return forces;
    }
    std::string PlayerChanges() {
        // Players are noticed during a count, so one must come before the changes are read.
        Count();
        std::vector<BattleModule::ModifyData> changes;
        module.GetModifyPlayer(changes);
        std::string text;
        for (const auto& change : changes)
            text += Core::Format("{0} {1} {2};", change.modifyType, change.campType, change.playerName);
        return text;
    }
    Handle<IUnit> ShipOf(const char* player, CampType camp) {
        const auto info = FleetInfo(camp);
        info->PlayerName = player;
        return Create(info);
    }
};

TEST_F(ModuleForces, CountWhatIsOnTheFieldAndTheDefendersOwnWaitingShips) {
    for (const UnitInvolveType role :
         {UnitInvolveType::Attacker, UnitInvolveType::Defender, UnitInvolveType::Reinforce})
        for (const bool isOnField : {true, false}) {
            const auto info = FleetInfo(role == UnitInvolveType::Attacker ? CampType::Attacker : CampType::Defender);
            info->ShipBattleAbility->type = role;
            info->IsAppear = isOnField;
            info->FleetSize = 4;
            Create(info);
        }
    Add<TargetBuoy>(Info(CampType::Defender));
    Add(Info(CampType::Defender));
    module.notJoinDefenderHP = 1000;
    module.notJoinDefenderMaxHP = 2000;
    // The attacker has the 4 of 10 ships on the field; those waiting do not count. The defender
    // has three such fleets, his own two and the reinforcement on the field, so 12 of 30. The buoy
    // adds 100 to both numbers, and those not yet joined add 1000 and 2000. The plain unit and the
    // waiting reinforcement add nothing.
    EXPECT_EQ(Count(), (Forces{4, 1112, 10, 2130}));
}

TEST_F(ModuleForces, DecideTheResult) {
    enum Side { Gone, Sinking, Waiting, NotMade, Afloat };
    using enum BattleUpdateResult;
    struct Case {
        Side attackers, defenders;
        bool attackersCanLose;
        BattleUpdateResult expected;
    };
    for (const Case& c : {Case{Afloat, Gone, true, AttackerWin}, Case{Gone, Afloat, true, DefenderWin},
                          Case{Gone, Gone, true, DefenderWin}, Case{Gone, Gone, false, AttackerWin},
                          Case{Gone, Afloat, false, NotFinish}, Case{Sinking, Sinking, true, NotFinish},
                          Case{Waiting, Waiting, true, NotFinish}, Case{Afloat, NotMade, true, NotFinish}}) {
        Begin();
        if (c.attackersCanLose) module.resultCondition.SetMinArmyCount(0);
        for (const auto& [camp, side] :
             {std::pair{CampType::Attacker, c.attackers}, {CampType::Defender, c.defenders}}) {
            const auto info = Info(camp);
            if (side == Sinking) info->NowHp = 0;
            // Sinking means no hit points but not yet marked dead, which keeps the battle open.
            // Waiting and NotMade also start with a dead unit, so the reserve alone must prevent a
            // decision.
            Add<TargetBuoy>(info)->SetIsDead(side != Afloat && side != Sinking);
            if (side == NotMade) module.notJoinDefenderHP = 1;
            if (side == Waiting)
                module.AddQueueUnit(camp == CampType::Attacker ? UnitInvolveType::Attacker : UnitInvolveType::Reinforce,
                                    {});
        }
        Step();
        ASSERT_FALSE(module.IsFinished()) << "nobody asked for a count";
        module.needUpdateForce = true;
        Step();
        EXPECT_EQ(module.UpdateResult(), c.expected) << c.attackers << " against " << c.defenders;
    }
}

TEST_F(ModuleForces, TellOfPlayersWhoJoinAndLeave) {
    const auto first = ShipOf("Ada", CampType::Attacker), second = ShipOf("Ada", CampType::Attacker);
    ShipOf("Ben", CampType::Defender);
    EXPECT_EQ(PlayerChanges(), "AddPlayer Attacker Ada;AddPlayer Defender Ben;");
    // Ada still has her second ship, so nothing is reported. She leaves with her last one.
    first->Destroy(false);
    EXPECT_EQ(PlayerChanges(), "");
    second->Destroy(false);
    ShipOf("Cy", CampType::Attacker);
    EXPECT_EQ(PlayerChanges(), "AddPlayer Attacker Cy;RemovePlayer Attacker Ada;");
}

TEST_F(ModuleForces, DoNotReachTheNextBattle) {
    ShipOf("Ada", CampType::Attacker);
    ShipOf("Ben", CampType::Defender);
    Count();
    module.SetTacticsPoint(5);
    module.SetRandomSeed(9);
    module.resultCondition.SetMinArmyCount(0);

    Begin();
    Forces forces{};
    EXPECT_FALSE(module.CalculateForce(forces[0], forces[1], forces[2], forces[3]));
    EXPECT_EQ(forces, Forces{});
    EXPECT_EQ(module.CurrentForce().AttackerForce + module.TacticsPoint(), 0);
    // Begin returns to seed 0, although 9 was set for the battle before.
    EXPECT_EQ(module.Random().State(), XorShiftRandom(0).State());
    ShipOf("Ben", CampType::Defender);
    // Ben is new again, so the players known from the last battle are forgotten.
    EXPECT_EQ(PlayerChanges(), "AddPlayer Defender Ben;");
    EXPECT_FALSE(module.IsFinished());
}

TEST_F(ModuleForces, TacticsPointsNeverReachZeroByADeduction) {
    // A deduction that would reach zero is refused as a whole: 5 - 5 stays 5, while 6 - 5 gives 1.
    // At the top the sum stops at INT_MAX instead of overflowing.
    for (const auto& [before, added, after] : {std::array{5, -5, 5}, {6, -5, 1}, {INT_MAX, 1, INT_MAX}}) {
        module.SetTacticsPoint(before);
        module.AddTacticsPoint(added);
        EXPECT_EQ(module.TacticsPoint(), after);
    }
}

TEST_F(ModuleForces, InAStageTheDeathsOfDefendersBringPointsAndWearTheMainTargetDown) {
    struct Citadel : TargetBuoy, IMainTargetUnit {
        void AddShield(ITargetableUnit&, int) override {}
    };
    tables.Load<TableManager::TowerSettings>("TowerID|Type|GetActionPoint", {"1|12|1", "2|13|0", "3|14|1"});
    const auto tower = [this](int row, CampType camp = CampType::Defender) {
        const auto info = Info(camp);
        info->TableId = row;
        return Handle<IUnit>(Add<TargetBuoy>(info));
    };
    RecordingView view;
    const auto info = Info(CampType::Defender, UnitType::MainTarget);
    info->NowHp = info->MaxHp = 600;
    const auto citadel = Add<Citadel>(info);
    citadel->SetVisibleUnit(&view);
    module.SetMainTarget(citadel.Get());
    module.SetTacticsPointBonus(2);

    struct Case {
        Handle<IUnit> dead;
        int points;
        double hitPoints;
    };
    // The expected numbers are running totals, so the order counts. Tower 1 brings 2 points and
    // costs the citadel 100, tower 2 costs 100 without points, and tower 3 brings points without
    // harm. The attacker's tower changes nothing, and the defender's fleet does both.
    const Case cases[] = {{tower(1), 2, 500},
                          {tower(2), 2, 400},
                          {tower(3), 4, 400},
                          {tower(1, CampType::Attacker), 4, 400},
                          {Create(FleetInfo(CampType::Defender)), 6, 300}};
    // If this death counted, the first case would already show 4 points and 400 hit points.
    module.AddDeadInfo(*cases[0].dead->AsTarget());  // not a stage yet
    module.SetIsPVE(true);
    for (const Case& c : cases) {
        module.AddDeadInfo(*c.dead->AsTarget());
        EXPECT_EQ(module.TacticsPoint(), c.points);
        EXPECT_EQ(info->NowHp, c.hitPoints);
    }
    // One event for each of the three losses of hit points; the other two deaths are not heard.
    EXPECT_EQ(view.Heard(), "TriggerExtendEvent:1 TriggerExtendEvent:1 TriggerExtendEvent:1 ");
    // The view is local, but the module may hold the unit beyond this test, so the pointer must go
    // first.
    citadel->SetVisibleUnit(nullptr);
}

}  // namespace
}  // namespace GameLogic
