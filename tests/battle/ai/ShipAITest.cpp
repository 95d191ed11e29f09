/*
 * Drives the minds of battleships, destroyers and submarines on a small sea and checks where they
 * sail, whom they pick and when they fire. Some tests step the whole fight and read the outcome
 * from the ships and a shot counter; others ask a mind directly without a step, so that positions
 * stay exactly as given. Frame counts follow from 10 frames a second, and distances from the
 * ranges set in SeaFight: 30 to search, 20 to prefer, 10 to fire.
 */
#include "battle/ai/DestroyerAI.h"
#include "battle/ai/SeaFight.h"
#include "battle/ai/SubmarineAI.h"

namespace GameLogic::AI {
namespace {

using testing::ElementsAre;

TEST(AIState, ARequestTakesEffectAtTheNextStepAndTheLastOneCounts) {
    State<int> state(0);
    std::vector<int> entered;
    state.OnStateChanged = [&](int value) { entered.push_back(value); };
    state.SetValue(0);
    state.MoveNext();
    state.SetValue(1);
    state.SetValue(2);
    EXPECT_EQ(state.Current(), 0);
    EXPECT_EQ(state.MoveNext(), 2);
    EXPECT_TRUE(state.IsEntering());
    // The request for 3 is overwritten before a step, yet 2 is entered anew, which gives the
    // second 2 in the list. The MoveNext after that finds no request and ends the entering.
    state.SetValue(3);
    state.SetValue(2);
    state.MoveNext();
    state.MoveNext();
    EXPECT_FALSE(state.IsEntering());
    // Reset drops the pending 4 and returns to 0 without calling OnStateChanged.
    state.SetValue(4);
    state.Reset();
    EXPECT_EQ(state.MoveNext(), 0);
    EXPECT_THAT(entered, ElementsAre(2, 2));
}

TEST(ShipAI, TakesOneStepForEachStateClosesInAndFiresOnceForEachCooldown) {
    SeaFight fight;
    BaseShip &ship = fight.Attacker(UnitType::Battleship, {0, 0, -15}), &enemy = fight.Hulk({});
    ShotCounter counter(ship);
    fight.Step(2);
    EXPECT_EQ(counter.states, "Idle ");
    EXPECT_EQ(ship.shipTargetUnit(), &enemy);
    fight.Step();
    EXPECT_LT(Vector3::Distance(ship.Destination(), {0, 0, -5}), 0.01f) << "its place around the target";

    fight.StepUntil([&] { return !counter.firedAt.empty(); });
    EXPECT_NEAR(ship.unitPosition().z(), -10, 0.5);
    EXPECT_TRUE(ship.IsSlowDown());
    // 40 frames are 4 seconds, short of the cooldown of 5, so the mind falls back to Lock; about
    // 10 more complete the 50 frames.
    fight.Step(40);
    EXPECT_EQ(counter.states, "Idle Lock Attack Lock ") << "the weapon is not ready";
    EXPECT_NEAR(fight.StepUntil([&] { return counter.firedAt.size() == 2; }), 10, 2);
    EXPECT_EQ(counter.states, "Idle Lock Attack Lock Attack ");
}

TEST(ShipAI, AMindWithoutItsKindOfUnitDoesNothing) {
    SeaFight fight;
    const auto mind = fight.module.Context().Make<BaseShipAI>();
    mind->SetAttachedUnit(&fight.Building(UnitType::WallUnit, {}));
    EXPECT_THAT(LoggedBy([&] { EXPECT_FALSE(mind->InitModule()); }),
                testing::HasSubstr("OnInitAIModule if (aiUnit == null)"));
    EXPECT_FALSE(mind->Update(1));
}

TEST(ShipAI, WithoutEnemiesItSailsOnOrTurnsBackThroughTheMiddle) {
    SeaFight fight;
    BaseShip &near = fight.Attacker(UnitType::Battleship, {5, 0, 0}, 180),
             &far = fight.Attacker(UnitType::Battleship, {-30, 0, 40});
    fight.Step(2);
    EXPECT_LT(Vector3::Distance(near.Destination(), {5, 0, -100}), 0.01f);
    EXPECT_EQ(far.Destination(), Vector3(30, 0, -40));
}

TEST(ShipAI, TheNearestSearchLeavesOutWhatItIsToldTo) {
    SeaFight fight;
    const BaseShipAI& mind = *fight.Attacker(UnitType::Battleship, {}).shipAI();
    ITargetableUnit *fortress = &fight.Building(UnitType::TargetableBuilding, {1, 0, 0}),
                    *lastFortress = &fight.Building(UnitType::TargetableBuilding, {9, 0, 0}),
                    *wall = &fight.Building(UnitType::WallUnit, {2, 0, 0}),
                    *tower = &fight.Building(UnitType::BattleBuilding, {3, 0, 0}),
                    *hidden = &fight.Hulk({0, 0, 1}, UnitType::Submarine), *doomed = &fight.Hulk({0, 0, 2}),
                    *first = &fight.Hulk({0, 0, 5}), *equal = &fight.Hulk({3, 9, 4});
    // 1000 is far above its 100 hit points, so it counts as sunk already and is passed over.
    doomed->PredictAttack(nullptr, 1000);
    const auto nearest = [&](std::vector<ITargetableUnit*> list, BaseShipAI::Candidates candidates) {
        return mind.SearchNearestAttackTargetInList(list, candidates);
    };
    using enum BaseShipAI::Candidates;
    // Height does not count: {3, 9, 4} is 5 units away on the plane, as is {0, 0, 5}, and in a tie
    // the earlier in the list wins.
    EXPECT_EQ(nearest({hidden, doomed, first, equal}, All), first);
    EXPECT_EQ(nearest({equal, first}, All), equal);
    EXPECT_EQ(nearest({first, fortress}, All), fortress);
    EXPECT_EQ(nearest({first, fortress}, FortressLast), first);
    // With only fortresses left, the last of the list is chosen, at 9 units, not the nearest at 1.
    EXPECT_EQ(nearest({fortress, lastFortress, hidden}, FortressLast), lastFortress);
    EXPECT_EQ(nearest({fortress, wall, tower, first}, WithoutBuilding), first);
    EXPECT_EQ(nearest({wall, tower, first}, WithoutWall), tower);
}

TEST(ShipAI, PrefersTheKindsOfItsOrderToNearerOnesButKeepsAnOrderedTarget) {
    SeaFight fight;
    BaseShip &ship = fight.Attacker(UnitType::Battleship, {}), &nearer = fight.Hulk({0, 0, 14}),
             &destroyer = fight.Hulk({0, 0, -18}, UnitType::Destroyer);
    fight.Step(2);
    // The first pick goes by distance, 14 against 18; the step after it goes by kind, as both lie
    // within the preferred 20.
    EXPECT_EQ(ship.shipTargetUnit(), &nearer);
    fight.Step();
    EXPECT_EQ(ship.shipTargetUnit(), &destroyer);

    ship.shipAI()->OrderTarget(&nearer);
    fight.Step(3);
    EXPECT_EQ(ship.shipTargetUnit(), &nearer);
    ship.shipAI()->CancelOrder();
    fight.Step();
    EXPECT_EQ(ship.shipTargetUnit(), &nearer) << "one step only takes note";
    fight.Step();
    EXPECT_EQ(ship.shipTargetUnit(), &destroyer);
}

TEST(ShipAI, ALostTargetSendsItToIdleUnlessItWasOrdered) {
    for (const auto& [isOrdered, states] : {std::pair{false, "Idle "}, {true, ""}}) {
        SeaFight fight;
        BaseShip &ship = fight.Attacker(UnitType::Battleship, {}), &enemy = fight.Hulk({0, 0, 25});
        fight.Step(3);
        ship.shipAI()->LockTarget = isOrdered;
        ShotCounter counter(ship);
        enemy.SetIsDead(true);
        fight.Step(2);
        EXPECT_EQ(counter.states, states);
        EXPECT_FALSE(ship.hasTarget() || ship.shipAI()->LockTarget);
    }
}

TEST(ShipAI, ADoomedShipHoldsItsFireButASubmarineDoesNot) {
    for (const auto& [type, shots] : {std::pair{UnitType::Battleship, 0u}, {UnitType::Submarine, 1u}}) {
        SeaFight fight;
        BaseShip& ship = fight.Attacker(type, {});
        fight.Hulk({0, 0, 8});
        ShotCounter counter(ship);
        ship.PredictAttack(nullptr, 1000);
        fight.Step(10);
        EXPECT_EQ(counter.firedAt.size(), shots);
    }
}

TEST(ShipAI, InAStageTheAttackerMakesForTheMainTargetAndFightsShipsBeforeBuildings) {
    SeaFight fight(SeaFight::Kind::Stage);
    BaseShipAI& mind = *fight.Attacker(UnitType::Submarine, {}).shipAI();
    const auto look = [&] {
        // Without a step in between, the module's search cache has to be renewed by hand, or a
        // second look could answer with the units of the first.
        fight.module.RefreshSearchCachedFrame();
        return std::pair(mind.OnSearchMoveTarget(), mind.OnSearchAttackTarget());
    };
    ITargetableUnit* const wall = &fight.Building(UnitType::WallUnit, {0, 0, 12});
    EXPECT_EQ(look(), std::pair(wall, wall));
    ITargetableUnit* const tower = &fight.Building(UnitType::BattleBuilding, {0, 0, 15});
    EXPECT_EQ(look(), std::pair(tower, tower));
    ITargetableUnit *const ship = &fight.Hulk({0, 0, 18}), *const fortress = &fight.Building(
                                                               UnitType::TargetableBuilding, {0, 0, 25});
    EXPECT_EQ(look(), std::pair(fortress, ship));
    ITargetableUnit* const mainTarget = &fight.Building(UnitType::MainTarget, {0, 0, 50});
    // At 50 units it is beyond the search range of 30 and still becomes the goal to sail to, while
    // the ship at 18 stays the one to fire at.
    fight.module.SetMainTarget(mainTarget->AsMainTarget());
    EXPECT_EQ(look(), std::pair(mainTarget, ship));
}

TEST(ShipAI, InAStageADefenderPatrolsSlowlyUntilItSeesAnEnemy) {
    SeaFight fight(SeaFight::Kind::Stage);
    BaseShip& guard = fight.Launch(fight.ShipAt(UnitType::Battleship, CampType::Defender, {}));
    const Handle<ShipInfo> loner = fight.ShipAt(UnitType::Battleship, CampType::Defender, {-40, 0, -40});
    loner->TeamId = 2;
    BaseShip& moored = fight.Launch(loner);
    guard.UnitInfo()->patrolRefPoint = {1, 0, 0};
    PatrolPaths paths;
    // Patrol points are shifted by the ship's reference point: {9, 0, 10} plus {1, 0, 0} gives the
    // {10, 0, 10} awaited below. Team 2 has no path, so its ship stays moored.
    paths[1] = {{-1, 0, 10}, {9, 0, 10}};
    fight.module.SetPatrolPath(paths);
    fight.module.AddPartolCheck(1, *guard.UnitInfo());

    fight.StepUntil([&] { return guard.Destination() == Vector3(10, 0, 10); });
    EXPECT_NEAR(guard.unitPosition().z(), 10 - 1.73, 0.3) << "a point is reached within the root of 3";
    EXPECT_TRUE(moored.IsSlowDown());
    EXPECT_EQ(moored.unitPosition(), moored.SpawnPosition());
    EXPECT_EQ(guard.MaxSpeed(), 1.2f);

    fight.Hulk({0, 0, 35}, UnitType::Battleship, CampType::Attacker);
    fight.Step(3);
    EXPECT_EQ(guard.shipAI()->Name(), "Lock");
    EXPECT_EQ(guard.MaxSpeed(), 2);
}

TEST(ShipAI, ArcsTurnWithTheShipAndLeaveOutTheirEnds) {
    for (const auto& [start, end, angle, inside] : {std::tuple{10, 50, 30, true},
                                                    {10, 50, 10, false},
                                                    {10, 50, 50, false},
                                                    {-30, 30, 0, true},
                                                    {330, 390, -29, true},
                                                    {330, 390, 180, false}})
        EXPECT_EQ(BaseShipAI::CheckAngleInRange(start, end, angle), inside) << start << " " << angle;
    SeaFight fight;
    // The yaw counts as 45, its fraction cut off. The arcs run from 60 to 120 and from 240 to 300
    // degrees off the bow. {1, 0, -1} bears 135, thus 90 off the bow, which is the same as -270;
    // {-1, 0, 1} comes to 270, and {1, 0, 0} to only 45, outside both.
    BaseShipAI& mind = *fight.Attacker(UnitType::Destroyer, {}, 45.5f).shipAI();
    EXPECT_TRUE(mind.OnCheckIsInAttackAngle({1, 0, -1}));
    EXPECT_EQ(std::pair(mind.AttackAngle(), mind.FaceAngle()), std::pair(-270, 45));
    EXPECT_TRUE(mind.OnCheckIsInAttackAngle({-1, 0, 1}));
    EXPECT_FALSE(mind.OnCheckIsInAttackAngle({1, 0, 0}));
    EXPECT_TRUE(fight.Attacker(UnitType::Battleship, {}).shipAI()->OnCheckIsInAttackAngle({0, 0, 1}));
}

TEST(ShipAI, DetectionReachesAsFarAsStealthLeavesItAndSubmarinesSenseEachOther) {
    SeaFight fight;
    const Handle<ShipInfo> hunter = fight.ShipAt(UnitType::Destroyer, CampType::Attacker, {});
    hunter->ShipBattleAbility->Detect = 12;
    fight.Launch(hunter);
    fight.Attacker(UnitType::Submarine, {40, 0, 0});
    const auto submarine = [&](float x, float stealth) {
        BaseShip& ship = fight.Hulk({x, 0, 0}, UnitType::Submarine);
        ship.UnitInfo()->ShipBattleAbility->Antidetect = stealth;
        return &ship;
    };
    // The destroyer reaches 12 less the stealth: 8 covers a distance of 7 but not one of 8, and a
    // stealth of 20 leaves nothing. The attacking submarine at 40 senses others within 6 whatever
    // their stealth, so the one at 45 shows and the one at 33, 7 away, does not.
    const std::array submarines{submarine(7, 4), submarine(-8, 4), submarine(3, 20), submarine(45, 20),
                                submarine(33, 0)};
    fight.Step(2);
    std::vector<bool> seen;
    for (const BaseShip* ship : submarines) seen.push_back(ship->IsSeen());
    EXPECT_THAT(seen, ElementsAre(true, false, false, true, false));
}

TEST(DestroyerAI, SwingsOutOnItsWayAndCirclesInRange) {
    struct Case {
        float x;
        UnitType target;
        Vector3 detour;
    };
    // Its place lies 5 units from the target, and the swing at a distance of 20 is 8.
    for (const Case& c : {Case{25, UnitType::Battleship, {15, 0, 8}}, Case{25, UnitType::Destroyer, {15, 0, -8}},
                          Case{14, UnitType::Battleship, {9, 0, 6.928}}}) {
        SeaFight fight;
        // From 25 to the place at 5 the halfway point is 15, and the swing of 8 goes to the other
        // side when the target is a destroyer. The extra half unit moves that point by 0.25, which
        // the tolerance still admits.
        auto& mind = static_cast<DestroyerAI&>(*fight.Attacker(UnitType::Destroyer, {c.x + 0.5, 0, 0}).shipAI());
        const Vector3 detour = mind.CalculateRoundaboutPathDestination(fight.Hulk({}, c.target));
        EXPECT_LT(Vector3::Distance(detour, c.detour), 0.26f) << detour.ToString();
    }
    SeaFight fight;
    // The side is 1 where x and z have opposite signs and -1 elsewhere, the axes included.
    for (const auto& [x, z, side] :
         {std::tuple{0, 0, -1}, {0, 1, -1}, {1, 1, -1}, {-1, 0, -1}, {-1, -1, -1}, {-1, 1, 1}, {1, -1, 1}})
        EXPECT_EQ(fight.Attacker(UnitType::Destroyer, {x, 0, z}).shipAI()->RoundaboutPathDirection, side);
}

TEST(DestroyerAI, WaitsForItsBroadsideAndThenAlsoHitsTheLowestIdsAroundTheTarget) {
    SeaFight fight;
    BaseShip& destroyer = fight.Attacker(UnitType::Destroyer, {0, 0, -9});
    // The order of launching gives the ids and so decides the result: of the ships within 8 units
    // of the target the first two are hit, far at 7 and middle at 5.8. The one called near is
    // closer but has a higher id, and outside is 9 away.
    const BaseShip &outside = fight.Hulk({0, 0, 9}), &far = fight.Hulk({0, 0, 7}), &target = fight.Hulk({}),
                   &middle = fight.Hulk({3, 0, 5}), &near = fight.Hulk({-2, 0, 3});
    ShotCounter counter(destroyer);
    // It is in range at 9 units but points its bow at the target, and its arcs begin 60 degrees
    // off. Turning that far takes 2 seconds at 30 degrees a second.
    fight.Step(5);
    EXPECT_TRUE(destroyer.shipAI()->InAttackRange());
    EXPECT_TRUE(counter.firedAt.empty());
    fight.StepUntil([&] { return !counter.firedAt.empty(); });
    EXPECT_THAT(counter.firedAt, ElementsAre(&target, &far, &middle)) << &outside << &near;
    EXPECT_FALSE(destroyer.IsSlowDown());
}

TEST(DestroyerAI, InAStageItStopsAndFiresLikeAnyShip) {
    SeaFight fight(SeaFight::Kind::Stage);
    BaseShip& destroyer = fight.Attacker(UnitType::Destroyer, {0, 0, -9});
    fight.Hulk({});
    ShotCounter counter(destroyer);
    fight.Step(4);
    EXPECT_EQ(counter.firedAt.size(), 1u);
    EXPECT_TRUE(destroyer.IsSlowDown());
}

TEST(SubmarineAI, ShowsItselfAfterItsFirstShotAndHidesAfterAQuietSpell) {
    SeaFight fight;
    BaseShip &submarine = fight.Attacker(UnitType::Submarine, {}), &enemy = fight.Hulk({0, 0, 8});
    ShotCounter counter(submarine);
    fight.StepUntil([&] { return !counter.firedAt.empty(); });
    // SubmarineAppearAgainTime of 1 second is 10 frames, and SubmarineSneakAgainTime of 2 seconds
    // is 20. Together they end before the cooldown of 5 seconds, so no second shot disturbs the
    // count.
    EXPECT_EQ(fight.StepUntil([&] { return submarine.IsSeen(); }), 10);
    EXPECT_EQ(fight.StepUntil([&] { return !submarine.IsSeen(); }), 20);

    fight.StepUntil([&] { return counter.firedAt.size() == 2; });
    enemy.SetIsDead(true);
    // 15 frames exceed the 10 after which it would have shown itself, so staying hidden proves
    // that the pending appearance was dropped.
    fight.Step(15);
    EXPECT_FALSE(submarine.IsSeen()) << "losing the target calls it off";
}

}  // namespace
}  // namespace GameLogic::AI
