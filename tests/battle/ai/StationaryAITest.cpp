/*
 * Checks the minds of units that do not sail: the tower's, which fires again after each cooldown
 * at ships it sees, and the trap's, which strikes once and is destroyed. The ships are hulks
 * placed around a unit at the origin, so their distances hold while the tests step.
 */
#include "battle/ai/OnceUnitAI.h"
#include "battle/ai/SeaFight.h"
#include "battle/units/stage/OnceUnit.h"

namespace GameLogic::AI {
namespace {

TEST(BattleBuildingAI, FiresAtTheKindThatItSuppressesOrElseTheNearestThatItSees) {
    for (const auto& [suppresses, chosen] : {std::pair{ETowerSuppressType::EToDsTower, 2},
                                             {ETowerSuppressType::EToBtTower, 3},
                                             {ETowerSuppressType::EToSubTower, 3},
                                             {ETowerSuppressType::EToArTower, 2}}) {
        SeaFight fight;
        const auto info = fight.BuildingAt(UnitType::AttackableBuilding, {});
        info->eTowerSuppressType = suppresses;
        ShotCounter counter(fight.Build(info));
        const auto ship = [&](float x, UnitType type) { return &fight.Hulk({x, 0, 0}, type, CampType::Attacker); };
        // The submarine at 2 units stays unseen and is not chosen, so two of the cases end with
        // the nearest visible ship, the battleship at 5. In the other two a destroyer goes first,
        // the nearer one, 9 against 10.
        const std::array ships{ship(2, UnitType::Submarine), ship(-10, UnitType::Destroyer),
                               ship(9, UnitType::Destroyer), ship(-5, UnitType::Battleship)};
        fight.Step(3);
        EXPECT_TRUE(counter.firedAt.empty());
        fight.Step(40);
        EXPECT_THAT(counter.firedAt, testing::ElementsAre(ships[chosen]));
        EXPECT_EQ(counter.states, "");
    }
}

TEST(BattleBuildingAI, RevealsSubmarinesAndTurnsToThemWhileItCoolsDown) {
    SeaFight fight;
    const auto info = fight.BuildingAt(UnitType::AttackableBuilding, {});
    info->BuildingBattleAbility->Detect = 9;
    ShotCounter counter(fight.Build(info));
    fight.Hulk({50, 0, 50});  // without it the battle would be lost at once
    const BaseShip& ship = fight.Hulk({8, 0, 0}, UnitType::Battleship, CampType::Attacker);
    fight.Step(10);
    BaseShip &found = fight.Hulk({0, 0, 5}, UnitType::Submarine, CampType::Attacker),
             &stealthy = fight.Hulk({0, 0, -4}, UnitType::Submarine, CampType::Attacker);
    // For this one detection reaches 9 - 5 = 4 units, and the limit itself is out, so at a
    // distance of 4 it stays hidden.
    stealthy.UnitInfo()->ShipBattleAbility->Antidetect = 5;
    fight.StepUntil([&] { return counter.firedAt.size() == 2; });
    EXPECT_FALSE(stealthy.IsSeen());
    EXPECT_THAT(counter.firedAt, testing::ElementsAre(&ship, &found));
}

TEST(OnceUnitAI, StrikesTheNearestEnemyEvenIfItIsHidden) {
    SeaFight fight;
    const auto info = fight.BuildingAt(UnitType::OnceUnit, {});
    auto& trap = dynamic_cast<OnceUnit&>(fight.Build(info));
    fight.Hulk({10, 0, 0}, UnitType::Battleship, CampType::Attacker);
    fight.Step(5);
    EXPECT_FALSE(trap.hasTarget());

    fight.Hulk({0, 0, 5}, UnitType::Battleship, CampType::Attacker);
    const BaseShip& hidden = fight.Hulk({-4, 0, 0}, UnitType::Submarine, CampType::Attacker);
    EXPECT_EQ(fight.StepUntil([&] { return trap.IsDestroyed(); }), 3);
    // The trap is destroyed by now, but the fight still holds a handle to it, so its mind can be
    // asked.
    EXPECT_EQ(static_cast<OnceUnitAI&>(*trap.FSMModule()).AttackTarget(), &hidden);
}

}  // namespace
}  // namespace GameLogic::AI
