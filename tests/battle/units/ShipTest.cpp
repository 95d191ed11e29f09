/*
 * Follows an ordinary ship through a battle: shots and their bookkeeping, effects, steering,
 * detours round other ships, and orders that reach it as events. An attack books its damage on the
 * target at once, lowers the real hit points in the next frame, and tells the view or lets the
 * target die only when the projectile arrives. The tests therefore call Attack() first and then
 * step a chosen number of frames to look between these stages. Effects are loaded as table rows
 * before they are attached, and the fixture's two ships face each other 10 apart.
 */
#include "battle/ai/BaseShipAI.h"
#include "battle/formulas/ArmyBind.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/Skirmish.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/ships/ShipCourse.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// The enemy is within attack range, and minds rest, so a ship fires only when a test tells it to.
struct Ships : testing::Test, Skirmish {
    /// Sends the order of a group at once.
    void Order(int group, std::optional<Placement> placement = {}) {
        // The placement has to be set before sending, since the order is handled inside
        // SendEvent() and the tests look at its result right afterwards.
        const auto order = UnitActionEvent::Allocate(module.Context(), group);
        order->OtherInfo = placement;
        module.EventSystem().SendEvent(order, true);
    }

    const Handle<BaseShip> ship = Ship(Dreadnought, CampType::Attacker);
    const Handle<BaseShip> enemy = Ship(Dreadnought, CampType::Defender, {0, 0, 10});
};

TEST_F(Ships, DamageLandsInTheNextFrameAndTheProjectileBringsTheNotice) {
    Lookout own(*ship), other(*enemy);
    ship->Attack(*enemy);
    EXPECT_EQ(enemy->PredictedHp(), 70);
    EXPECT_EQ(enemy->UnitInfo()->NowHp, 100);
    // The table's cooldown of 2000 comes out as 2 seconds, shortened by the module's delay.
    EXPECT_EQ(ship->AttackCoolDown(), 2 - module.cooldownDelay());
    EXPECT_THAT(own.Take(), ElementsAre(LogicEventType::Attack));

    Step();
    EXPECT_EQ(enemy->UnitInfo()->NowHp, 70);
    // Ships are lost with their hit points: 70 left at 10 each make 7.
    EXPECT_EQ(enemy->UnitInfo()->FleetSize, 7);
    Step(3);
    // The hit points have fallen already, but the view may not learn of it before the projectile
    // is there.
    EXPECT_THAT(other.Take(), IsEmpty());
    EXPECT_FALSE(enemy->UnitInfo()->NeedUpdateHp());
    Step(2);  // 10 units at a speed of 20
    EXPECT_THAT(other.Take(), ElementsAre(LogicEventType::BeAttacked));
    EXPECT_TRUE(enemy->UnitInfo()->NeedUpdateHp());

    Step(20);
    // The cooldown runs on below zero instead of stopping there.
    EXPECT_LT(ship->AttackCoolDown(), -0.5f);
}

TEST_F(Ships, NobodyFiresAtTheDoomedAndTheyDieOnceWhenTheShotsArrive) {
    KeepLog();
    // The prediction goes 70, 40, 10, -20, so the fourth shot is still accepted and the fifth is
    // not. Attack() does not wait for the cooldown, which is why all of them can be fired in one
    // frame.
    for (int shot = 0; shot < 4; ++shot) ship->Attack(*enemy);
    ship->SetAttackCoolDown(0);
    ship->Attack(*enemy);
    ASSERT_THAT(Projectiles(), SizeIs(4));
    EXPECT_EQ(Projectiles()[3]->UnitInfo()->Identifier->FireSequenceID, 3);
    // A refused attack leaves the cooldown as it was.
    EXPECT_EQ(ship->AttackCoolDown(), 0);

    Step(3);
    // Real hit points stop at 0 although 120 were dealt. The ship stays alive until the
    // projectiles arrive.
    EXPECT_EQ(enemy->UnitInfo()->NowHp, 0);
    EXPECT_FALSE(enemy->IsDead());
    Step(3);
    EXPECT_TRUE(enemy->IsDead() && enemy->IsDestroyed());
    // Four projectiles arrive at a ship that can die only once.
    EXPECT_THAT(Logged("event:Dead"), SizeIs(1));
    EXPECT_EQ(enemy->RecastCrowdAgent(), nullptr);
}

TEST(CriticalHits, TravelWithTheirOwnProjectileOnly) {
    Skirmish battle({{"FormulaCriticalRate_1", "1"},
                     {"FormulaCriticalRate_2", "1"},
                     {"MaxFormulaCriticalRate", "1"},
                     {"FormulaCriticalDamage_1", "1"}});
    const auto ship = battle.Ship(Skirmish::Dreadnought, CampType::Attacker);
    const auto enemy = battle.Ship(Skirmish::Dreadnought, CampType::Defender, {0, 0, 10});
    Lookout view(*enemy);
    // Both shots are in flight together, the first critical and the second not. If the flag were
    // kept on the ship instead of with the shot, the second order would spoil the first.
    for (const int critical : {100, 0}) {
        ship->UnitInfo()->ShipBattleAbility->Critical = critical;
        ship->Attack(*enemy);
    }
    battle.Step(6);
    using enum LogicEventType;
    EXPECT_THAT(view.Take(), ElementsAre(BeAttacked, BeAttackedIsCriticle, BeAttacked));
}

TEST_F(Ships, APatrolDoesNotWaitForItsDead) {
    const auto mate = Ship(Dreadnought, CampType::Defender, {10, 0, 10});
    const int team = enemy->UnitInfo()->TeamId;
    // Both defenders belong to this team, and both are registered below as guards who must reach
    // the point.
    module.SetPatrolPath({{team, {{0, 0, 1}, {0, 0, 2}}}});
    for (const auto& guard : {enemy, mate}) {
        guard->UnitInfo()->hasPatrolPoint = true;
        module.AddPartolCheck(team, *guard->UnitInfo());
    }
    // Kills one guard without a projectile. The other alone must then be enough for the team to
    // move on to its next point.
    enemy->ApplyDamage(100, nullptr, false, false);
    enemy->CheckDead();
    Step();
    EXPECT_TRUE(module.MoveNextPartolTarget(team, *mate->UnitInfo()));
}

TEST_F(Ships, AShipWithoutAWeaponSaysSoInsteadOfFiring) {
    const auto info = Fleet(Dreadnought, CampType::Attacker);
    // Fleet() arms every ship, so the weapon is taken away before the unit is created.
    info->UseWeaponId = 0;
    EXPECT_THAT([&] { Create(info)->AsShip()->Attack(*enemy); },
                testing::ThrowsMessage<std::runtime_error>(HasSubstr("has no weapon")));
}

TEST_F(Ships, ABounceIsBookedWithTheShotAndDealtWhenItArrives) {
    // 0.7 of 30 is 21 in single precision, which books it, and just below that in double, which deals it.
    LoadEffects({"1|3|0|0|0.35|-1|0|0", "2|3|0|0|0.35|-1|0|0"});
    // The two shares of 0.35 add up to the 0.7 that is thrown back.
    for (const int effect : {1, 2}) enemy->AttatchBattleEffect(effect);
    ship->Attack(*enemy);
    // Booked on the attacker as soon as it fires: 100 - 21.
    EXPECT_EQ(ship->PredictedHp(), 79);
    Step(3);
    EXPECT_EQ(ship->UnitInfo()->NowHp, 100);
    Step(3);
    // Dealt on arrival and cut to 20. The prediction then gives up the surplus point and agrees
    // with the real value again.
    EXPECT_EQ(ship->UnitInfo()->NowHp, 80);
    EXPECT_EQ(ship->PredictedHp(), 80);
}

TEST_F(Ships, ABounceThatEndsWhileTheShotFliesIsBookedNoLonger) {
    // The effect lasts 0.25 seconds, half of the 0.5 that the shot needs for its 10 units.
    LoadEffects({"1|3|0|0|0.5|0.25|0|0"});
    enemy->AttatchBattleEffect(1);
    ship->Attack(*enemy);
    EXPECT_EQ(ship->PredictedHp(), 85);
    Step(6);
    EXPECT_EQ(ship->UnitInfo()->NowHp, 100);
    // The 15 booked at the time of firing must be handed back, or the attacker would count as
    // weaker than it is for the rest of the battle.
    EXPECT_EQ(ship->PredictedHp(), 100);
}

TEST_F(Ships, AShipCanBeSunkThoughItsShieldCutTheHitsToWholePoints) {
    // Three quarters of each hit, 22.5, go to the shield while it lasts.
    module.Context().shipConstants.DamageResultToBT_1 = 0.75f;
    const auto info = Fleet(Dreadnought, CampType::Defender, {0, 0, 10});
    info->NowHp = 80;
    info->NowShield = 100;
    const auto target = As<BaseShip>(Create(info));
    for (int shot = 0; shot < 6; ++shot) {
        ship->Attack(*target);
        Step();
    }
    // Six hits would use up the 180 of hull and shield exactly. The 2 are what remains when the
    // hull loses 7 instead of 7.5 in each of the first four hits.
    EXPECT_EQ(info->NowHp, 2);  // of 180, after 6 hits of 30
    // This shot is accepted only if the booking counted the same whole points. Had it booked the
    // full 30 each time, the ship would be taken for doomed, refuse all fire and never sink.
    ship->Attack(*target);
    Step(6);
    EXPECT_TRUE(target->IsDead());
}

TEST_F(Ships, StatesLastExactlyAsLongAsTheirEffects) {
    LoadEffects({"1|1|13|0|0|0.25|0|0"});
    // The carrier of this state can neither fire nor be fired at, so both attacks below come to
    // nothing until its 0.25 seconds have passed.
    enemy->AttatchBattleEffect(1);
    Step(2);
    enemy->Attack(*ship);
    ship->Attack(*enemy);
    EXPECT_THAT(Projectiles(), IsEmpty());
    Step();
    enemy->Attack(*ship);
    ship->Attack(*enemy);
    EXPECT_THAT(Projectiles(), SizeIs(2));
}

TEST_F(Ships, AStunnedShipStopsAndCallsItsAgentBackOnce) {
    LoadEffects({"1|1|12|0|0|1|0|0"});
    Step();
    ship->LockRotation(false);
    ship->SpeedUp();
    ship->SetDestination({0, 0, -30});
    Step(20);
    // Makes sure the ship is under way, since a stun of a resting ship would prove nothing.
    ASSERT_LT(ship->unitPosition().z(), -1);

    ship->AttatchBattleEffect(1);
    const Vector3 place = ship->unitPosition();
    Step();
    EXPECT_EQ(ship->Agent()->lastPosition, place);
    // The agent gets a target just beside the ship's place, so that it stays there instead of
    // sailing on.
    EXPECT_NEAR(Vector3::Distance(*ship->Agent()->targetPosition, place), 0.3f, 0.001f);
    // Taking the target away shows whether the call is repeated: the stun still lasts during the
    // next 5 frames, and the target must stay empty.
    ship->Agent()->targetPosition.reset();
    Step(5);
    EXPECT_EQ(ship->unitPosition(), place);
    EXPECT_FALSE(ship->Agent()->targetPosition);
}

TEST_F(Ships, OthersDoNotPushTheAgentOfAStunnedShipAway) {
    LoadEffects({"1|1|12|0|0|3|0|0"});
    ship->SpeedUp();
    Step(2);
    ship->AttatchBattleEffect(1);
    // Three ships crowd in around the stunned one, close enough for the crowd to push its agent.
    for (const float side : {-0.5f, 0.2f, 0.5f}) Ship(Dreadnought, CampType::Attacker, {side, 0, 1});
    for (int frame = 0; frame < 20; ++frame) {
        Step();
        // Checked in each frame, as the agent might be pushed off and come back before the end.
        ASSERT_LT(Vector3::Distance(ship->Agent()->Position(), ship->unitPosition()), 0.25f) << frame;
    }
}

TEST_F(Ships, EffectsChangeSpeedAndDetection) {
    LoadEffects({"1|2|13|2|0.25|-1|0|0", "2|2|13|1|0.3|-1|0|0", "3|2|14|0.5|0|-1|0|0", "4|2|12|1|0.5|-1|0|0"});
    ship->UnitInfo()->ShipBattleAbility->Detect = 10;
    ship->UnitInfo()->ShipBattleAbility->Antidetect = 4.75f;
    EXPECT_EQ(ship->AntiDetectionRange(), 4);
    // Effect 1 is attached twice on purpose and counts once.
    for (const int effect : {1, 2, 3, 4, 1}) ship->AttatchBattleEffect(effect);
    // 10 + 2 + 1 and 0.55 of 10 make 18.5, which is cut to 18.
    EXPECT_EQ(ship->HandleBattleEffectWithDetect(), 18);
    // The fraction is cut after adding: 4.75 + 0.5 gives 5, whereas 4 + 0.5 would have given 4.
    EXPECT_EQ(ship->AntiDetectionRange(), 5);
    EXPECT_EQ(ship->MoveSpeedForView(), 2);
    // Half of the base speed 2 and the fixed 1 are added. The speed for the view leaves the effect
    // out.
    EXPECT_EQ(ship->MoveSpeed(), 4);
}

TEST_F(Ships, HealingStopsAtFullStrengthAndPassesTheDoomedOver) {
    LoadEffects({"1|12|14|2|0.125|10|0|0"});
    for (const auto& wounded : {ship, enemy}) {
        wounded->ApplyDamage(20, nullptr, false, false);
        // For the ship this brings the prediction down to its real 80. For the enemy it books
        // everything, which makes it doomed though it still has 80.
        wounded->PredictAttack(nullptr, wounded == ship ? 20 : 100);
        wounded->AttatchBattleEffect(1);
    }
    Step();
    // 80 + 2 + 0.125 of the full 100. The next portion would lead to 109 and is stopped at 100.
    EXPECT_EQ(ship->UnitInfo()->NowHp, 94.5);
    EXPECT_EQ(ship->PredictedHp(), 94.5);
    Step(15);
    EXPECT_EQ(ship->UnitInfo()->NowHp, 100);
    EXPECT_EQ(enemy->UnitInfo()->NowHp, 80);
}

TEST_F(Ships, ASkillsDamagePassesTheShieldAndCanWakeATrigger) {
    LoadEffects({"1|9|0|24|0|0|0|0", "2|4|15|0|0.5|-1|3|0", "3|2|12|5|0|-1|0|0"});
    // An ordinary hit would now go wholly to the shield, so the loss of hull below shows that a
    // skill passes it by.
    module.Context().shipConstants.DamageResultToBT_1 = 1;
    ship->UnitInfo()->NowShield = 500;
    ship->AttatchBattleEffect(2);
    Lookout view(*ship);
    ship->AttatchBattleEffect(1);
    EXPECT_THAT(view.Take(), ElementsAre(LogicEventType::ShakeCamera));
    ship->UseBattleSkill(nullptr);
    // After one skill hit of 25 the ship has 75, above the half at which the trigger wakes.
    EXPECT_EQ(ship->MoveSpeed(), 2);

    ship->AttatchBattleEffect(1);
    EXPECT_EQ(ship->UnitInfo()->NowHp, 50);
    // Reaching 50 is not enough by itself. The trigger is examined in UseBattleSkill(), and only
    // then do the 5 of speed come.
    EXPECT_EQ(ship->MoveSpeed(), 2);
    ship->UseBattleSkill(nullptr);
    EXPECT_EQ(ship->MoveSpeed(), 7);
}

TEST_F(Ships, ATriggerWakesAtItsHitPointsOrElseAtItsShareOfThem) {
    LoadEffects({"1|4|15|60|0.5|-1|3|0", "2|4|15|0|0.5|-1|3|0", "3|2|12|5|0|-1|0|0"});
    struct Case {
        int trigger, hitPoints;
        bool wakes;
    };
    // Of 200 hit points the share of 0.5 is 100. Trigger 1 names 60 and ignores the share, so it
    // still sleeps at 61, while trigger 2 names 0 and falls back on the share. The bound itself
    // wakes both.
    for (const Case& c : {Case{1, 61, false}, Case{1, 60, true}, Case{2, 101, false}, Case{2, 100, true}}) {
        const auto other = Ship(Dreadnought, CampType::Attacker);
        other->UnitInfo()->MaxHp = 200;
        other->UnitInfo()->NowHp = c.hitPoints;
        other->AttatchBattleEffect(c.trigger);
        other->UseBattleSkill(nullptr);
        EXPECT_EQ(other->MoveSpeed(), c.wakes ? 7 : 2) << c.trigger << " at " << c.hitPoints;
    }
}

TEST_F(Ships, IntervalAttacksPileUpUntilATargetTakesThem) {
    LoadEffects({"101|5|0|0|2.1|0.25|0|0"});
    // The skill names effect 1, and row 101 of the effects answers to it. The last column picks
    // the rockets instead of the ship's gun.
    tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID|SkillWeaponIndex", {"1|1|3"});
    ship->UnitInfo()->ShipBattleAbility->usedSkills = {1};
    ship->UseBattleSkill(nullptr);
    // In 0.9 seconds the interval of 0.25 passes three times, with no target to take the attacks.
    Step(9);

    ship->CheckSkillAttack(*enemy);
    ASSERT_THAT(Projectiles(), SizeIs(2));  // of 60 each, and one is left
    EXPECT_EQ(Projectiles()[0]->UnitSetting()->Id, Rockets);
    // Two attacks of 60 doom the enemy, so the third is kept for the next target.
    EXPECT_EQ(enemy->PredictedHp(), -20);
    ship->CheckSkillAttack(*Ship(Dreadnought, CampType::Defender));
    EXPECT_THAT(Projectiles(), SizeIs(3));
    Step();
    EXPECT_EQ(enemy->UnitInfo()->NowHp, 0);
}

TEST_F(Ships, TheRudderBuildsUpAndTurnsHardForLargeAngles) {
    struct Case {
        float wanted, maxSteerAngle, heading;
    };
    // The rudder moves by 1 degree in a tenth of a second.
    for (const Case& c :
         {Case{10, 30, 0.1f}, Case{25, 30, 0.3f}, Case{45, 30, 0.6f}, Case{-65, 30, -0.9f}, Case{85, 30, 1.2f},
          Case{200, 30, -1.2f}, Case{85, 2, 0.8f}, Case{85, 0, 0}, Case{0.505f, 30, 0.05f}}) {
        const auto turning = Ship(Dreadnought, CampType::Attacker);
        turning->MaxSteerAngle = c.maxSteerAngle;
        const float radians = c.wanted * std::numbers::pi_v<float> / 180;
        // The direction is built with the sine on x and the cosine on z, so heading 0 looks along
        // z.
        turning->CalculateSteering(0.1f, {std::sin(radians), 0, std::cos(radians)});
        EXPECT_NEAR(turning->Direction(), c.heading, 0.0001f) << c.wanted;
        EXPECT_EQ(turning->NotFaceTarget(), std::abs(c.wanted) > 20) << c.wanted;
        EXPECT_EQ(turning->TargetSpeed(), 2);
    }

    ship->RecastCrowdAgent()->AgentSpeed = 0.5f;
    ship->CalculateSteering(0.1f, Vector3::right());
    EXPECT_TRUE(ship->IsSlowDown());
}

TEST(ShipCourse, MeasuresToTheStretchAndNotToItsLine) {
    const Vector3 start(0, 5, 0), end(10, 0, 0);
    EXPECT_NEAR(pointToLine(start, end, {4, 9, 3}), 3, 1e-5);
    // Beside the ends the distance goes to the end point, here with legs of 3 and 4. Height plays
    // no part, as the start's 5 shows.
    EXPECT_EQ(pointToLine(start, end, {-3, 0, 4}), 5);
    EXPECT_EQ(pointToLine(start, end, {13, 0, 4}), 5);
    EXPECT_EQ(pointToLine(start, end, end), 0);
    // A stretch without length has no direction to project on and counts as a point.
    EXPECT_EQ(pointToLine(start, start, {3, 0, 4}), 5);
}

TEST_F(Ships, AShipGoesRoundOneThatLiesStillAndKeepsItsSide) {
    const auto blocker = Ship(Dreadnought, CampType::Attacker, {5, 0, 0});
    Step(2);
    // CheckDestination() changes its argument in place, so the lambda works on its own copy and
    // returns it.
    const auto checked = [&](Vector3 destination) {
        ship->CheckDestination(destination);
        return destination;
    };
    const Vector3 beyond(20, 0, 1), behind(-20, 0, 0), passedOnTheOtherSide(3.5f, 0, 0);
    EXPECT_EQ(checked(beyond), beyond) << "it does not mean to move";

    ship->SpeedUp();
    const Vector3 beside = checked(beyond);
    EXPECT_NEAR(Vector3::Distance(beside, blocker->unitPosition()), 3, 0.01f);
    EXPECT_NEAR(std::abs(beside.z()), 2.954f, 0.01f);
    // Alone, this destination would lead round the other side, but a side once chosen is kept
    // while the way stays blocked.
    EXPECT_EQ(checked(passedOnTheOtherSide), beside);
    // A free way comes back unchanged and makes the ship forget its side, so the next check may
    // choose the opposite one.
    EXPECT_EQ(checked(behind), behind);
    EXPECT_NEAR(checked(passedOnTheOtherSide).z(), -beside.z(), 0.01f);

    // A blocker that moves at all is not gone round.
    blocker->Agent()->AgentMoveDistance = 0.001f;
    EXPECT_EQ(checked(beyond), beyond);
}

TEST_F(Ships, AShipPassesOnTheSeawardSideWhicheverItWouldChoose) {
    const auto coaster = Ship(Dreadnought, CampType::Attacker, {20, 0, 18});
    Ship(Dreadnought, CampType::Attacker, {25, 0, 18});
    Step(2);
    coaster->SpeedUp();
    // Relative to the ship these are nearly the destinations that led to opposite sides in open
    // water. Here the island begins at z = 20, and a detour to 18 + 2.954 would end on land.
    for (Vector3 destination : {Vector3(39, 0, 19), Vector3(23.5f, 0, 18)}) {
        coaster->CheckDestination(destination);
        EXPECT_NEAR(destination.z(), 18 - 2.954f, 0.01f);
        Vector3 behind(0, 0, 18);  // A free way lets it choose anew.
        coaster->CheckDestination(behind);
    }
}

TEST_F(Ships, OrdersChangeAndDropTheTarget) {
    ship->OnReceieveEvent(UnitChangeTargetEvent(enemy.Get()));
    EXPECT_EQ(ship->shipTargetUnit(), enemy.Get());
    EXPECT_TRUE(ship->shipAI()->LockTarget);
    ship->ResetTarget();
    EXPECT_EQ(ship->shipTargetUnit(), nullptr);
    EXPECT_FALSE(ship->shipAI()->LockTarget);
    EXPECT_TRUE(ship->shipAI()->needResetState);
}

TEST_F(Ships, ALateShipAppearsWhereItIsToldAndSpeedsUp) {
    LoadEffects({"101|2|12|3|0|5|0|0"});
    tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID", {"999901|1"});
    const auto info = Fleet(Escort, CampType::Defender, {1000, 0, 1000});
    info->IsAppear = false;
    // The ship listens to group 7 alone, so the order to group 8 must leave it disabled.
    info->EventInfo.push_back({.EventHandler = EventHandlerInfo{UnitAction::UnitAppear, 7}});
    const auto late = As<BaseShip>(Create(info));
    Order(8);
    EXPECT_FALSE(late->Enabled());

    Order(7, Placement{Vector3(3, 9, -2), Vector3(0, 90, 0)});
    EXPECT_TRUE(late->Enabled() && info->IsAppear);
    // The height of 9 in the order is dropped, as ships stay at sea level.
    EXPECT_EQ(late->unitPosition(), Vector3(3, 0, -2));
    EXPECT_NEAR(late->Direction(), 90, 0.01f);
    // Its own 2 and the 3 from the skill's effect.
    EXPECT_EQ(late->MoveSpeed(), 5);
    EXPECT_EQ(late->shipAI()->RoundaboutPathDirection, 1);
    // The new ship lies about 3.6 away, within 5, and the fixture's enemy at 10 does not.
    EXPECT_THAT(module.GetTargetableUnitsByCampInRange(*ship, CampType::Defender, 5), ElementsAre(late.Get()));
}

TEST_F(Ships, AnUpdateReplacesTheStackOnce) {
    const auto fleet = FleetBind::AllocateSelf();
    fleet->shipId = Dreadnought;
    fleet->fleetSize = 4;
    fleet->Durable = 20;
    const auto info = Fleet(Dreadnought, CampType::Attacker);
    info->EventInfo.push_back(
        {.EventHandler = EventHandlerInfo{UnitAction::UnitUpdate, 7, {ArmyBind::AllocateSelf(), fleet}}});
    // With a second line it listens twice, and so hears each order twice.
    info->EventInfo.push_back({.EventHandler = EventHandlerInfo{UnitAction::UnitUpdate, 8, {}}});
    const auto updated = As<BaseShip>(Create(info));
    updated->PredictAttack(nullptr, 30);

    KeepLog();
    module.Context().shipConstants.DurableParameter = 1.5;
    EXPECT_EQ(LoggedBy([&] { Order(7); }), "");
    // Each ship now has 20 * 1.5 = 30 hit points. Four of them make 120, the former ten set the
    // maximum of 300, and the 30 booked before the update stay booked.
    EXPECT_EQ(std::tuple(info->NowHp, info->MaxHp, info->FleetSize, updated->PredictedHp()),
              std::tuple(120, 300, 4, 90));
    EXPECT_THAT(log, ElementsAre(HasSubstr("BeforeHP:100,BeforeFleetSize:10,AfterHP:120,AfterFleetSize:4")));
    // Only the test still holds the record, so the unit has let go of it after use.
    EXPECT_EQ(fleet->UseCount(), 1);
    EXPECT_THAT(LoggedBy([&] { Order(8); }), HasSubstr("lacks its army"));
}

TEST_F(Ships, AViewThatComesLateMovesNothing) {
    ship->Transform().SetPosition({4, 0, 4});
    Lookout view(*ship);
    ship->RefreshVisibleUnitProcess();
    EXPECT_EQ(ship->unitPosition(), Vector3(4, 0, 4));
}

}  // namespace
}  // namespace GameLogic
