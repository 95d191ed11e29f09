/*
 * Plays small battles and checks what destroyers, submarines and carriers add to an ordinary
 * attack: follow-up shots, diving and sorties of planes. The tests call Attack() or OnUpdate()
 * directly, then read the projectiles in flight, the plane's times and the logged hits. The
 * carrier tests share a fixture whose planes are taken by the first shot, so how often Attack()
 * was called before decides which path a later shot takes. Hits are booked on the target first,
 * and the notices of them come later.
 */
#include "battle/ai/SubmarineAI.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/Skirmish.h"
#include "battle/units/kinds/AirCraftCarrier.h"
#include "battle/units/kinds/Airplane.h"
#include "battle/units/kinds/Destroyer.h"
#include "battle/units/kinds/Submarine.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

TEST(Destroyers, FollowAShotUpAtTheNeighboursWithTheLowestIds) {
    // Half of the 30 that a ship hits for makes the 15 of each follow-up shot, and two neighbours
    // at most are chosen.
    Skirmish battle({{"DestroyerMultiAttackDamageRate_2", "0.5"},
                     {"DestroyerMultiAttackToUnitCount_2", "2"},
                     {"DestroyerMultiAttackRange", "9"}});
    battle.tables.Load<TableManager::PartBaseSettings>("PartID|Type|SubWeaponIndex|SubShipType", {"1|1|3|22"});
    const auto info = battle.Fleet(Skirmish::Escort, CampType::Attacker);
    info->PartModule->AddPart(1, 1);
    const auto destroyer = As<Destroyer>(battle.Create(info));
    std::vector<Handle<IUnit>> enemies;
    // Created from far to near, so the lowest ids belong to the farthest walls. The nearest,
    // enemies[3], becomes the target, and the walls at 16 and 14 get the follow-ups although the
    // one at 12 is closer.
    for (const int z : {16, 14, 12, 10})
        enemies.push_back(battle.Create(battle.Site(Skirmish::Wall, UnitType::WallUnit, {0, 0, z})));

    battle.Think();
    // Stops in the frame that fires, so that the shots are read before any can land.
    for (int frame = 0; frame < 10 && battle.Projectiles().empty(); ++frame) battle.Step();
    std::vector<std::tuple<IUnit*, int, int, int>> shots;
    for (const Weapon* const projectile : battle.Projectiles()) {
        const WeaponInfo& shot = *projectile->UnitInfo();
        shots.emplace_back(shot.Target.Get(), shot.Id, shot.Identifier->FireSequenceID, shot.Identifier->Damage);
    }
    using testing::FieldsAre;
    EXPECT_THAT(shots, ElementsAre(FieldsAre(enemies[3].Get(), Skirmish::Gun, 0, 30),
                                   FieldsAre(enemies[0].Get(), Skirmish::Rockets, 1, 15),
                                   FieldsAre(enemies[1].Get(), Skirmish::Rockets, 2, 15)));

    // A follow-up alone must not restart the cooldown, so the value set here has to survive it.
    destroyer->SetAttackCoolDown(0.5f);
    destroyer->AttackSub(*enemies[2]->AsTarget());
    EXPECT_EQ(destroyer->AttackCoolDown(), 0.5f);
}

TEST(Submarines, BeginHiddenAndTellTheirViewOfEveryOrderToShow) {
    Skirmish battle;
    const auto submarine = battle.Ship<Submarine>(Skirmish::Sub, CampType::Attacker);
    EXPECT_FALSE(submarine->IsSeen() || submarine->IsOnSurface());
    EXPECT_EQ(submarine->Layer(), 2);
    EXPECT_NE(dynamic_cast<CrowdAgent::PathfindCrowdAgent*>(submarine->RecastCrowdAgent()), nullptr);
    EXPECT_EQ(submarine->Agent()->NeighborSeparationWeight(), 90);

    Lookout view(*submarine);
    // The cast is unchecked and relies on the ship having been created as a submarine.
    auto& mind = static_cast<AI::SubmarineAI&>(*submarine->shipAI());
    // A value other than 0 makes the reset visible. The submarine is unseen already, yet the
    // repeated order still tells the view and clears the timer.
    mind.submarineTimer = 3;
    submarine->SetIsSeen(false);
    EXPECT_THAT(view.Take(), ElementsAre(LogicEventType::ShipStateChanged));
    EXPECT_EQ(mind.submarineTimer, 0);

    submarine->SetDestination({5, 7, 5});
    EXPECT_EQ(submarine->Destination(), Vector3(5, 0, 5));
    submarine->ComeToSurface();
    // Surfacing takes effect in two stages: the order and the layer change at once, while the real
    // state lags behind.
    EXPECT_TRUE(submarine->IsOnSurface() && !submarine->IsRealOnSurface());
    EXPECT_EQ(submarine->Layer(), 1);
}

TEST(Submarines, ClearTheFlagsOfTheLastHitEvenWhenTheTargetRefuses) {
    Skirmish battle;
    const auto doomed = battle.Ship(Skirmish::Dreadnought, CampType::Defender);
    // Books all 100 hit points, so that the target counts as doomed and refuses both attacks.
    doomed->PredictAttack(nullptr, 100);
    for (const int kind : {Skirmish::Dreadnought, Skirmish::Sub}) {
        battle.module.Context().attack.criticalHappen = true;
        battle.Ship(kind, CampType::Attacker)->Attack(*doomed);
        // The dreadnought leaves the flag of the last hit standing, while the submarine clears it
        // although nothing was fired.
        EXPECT_EQ(battle.module.Context().attack.criticalHappen, kind != Skirmish::Sub);
    }
}

// Members are initialised before the constructor's body runs, carrier first, so the body may
// already use the enemy. Real and predicted hit points are raised together: a booked attack of
// -900 lifts the prediction from 100 to 1000. Without it the enemy would be doomed after four
// shots.
struct Carriers : testing::Test, Skirmish {
    Carriers() {
        enemy->UnitInfo()->NowHp = 1000;
        enemy->PredictAttack(nullptr, -900);
        KeepLog();
    }
    Airplane& Plane(int place) const { return dynamic_cast<Airplane&>(carrier->Container()[place]); }
    std::vector<std::string> Hits() const { return Logged("event:UnderAttack"); }

    // The apron lies at (1.5, 0, -22.25), 40 from the enemy.
    const Handle<AirCraftCarrier> carrier = Ship<AirCraftCarrier>(Carrier, CampType::Attacker, {0, 0, -20});
    const Handle<BaseShip> enemy = Ship(Dreadnought, CampType::Defender, {1.5f, 0, 17.75f});
};

TEST_F(Carriers, ASortieKeepsItsTimes) {
    ASSERT_EQ(carrier->Count(), 2);
    Airplane &first = Plane(0), &second = Plane(1);
    // A parked plane keeps the apron's x and z but waits 1000 below the sea.
    EXPECT_EQ(first.unitPosition(), Vector3(1.5f, -1000, -22.25f));

    carrier->Attack(*enemy);
    // The way of 40 at a plane speed of 20 takes 2 seconds. The flight home starts at 2.5 and
    // takes 2 again, which gives 4.5 for the landing.
    EXPECT_THAT((std::array{first.initDuration, first.comeBackTime, first.startLandingTime, first.remainingTime}),
                ElementsAre(2, 2.5f, 4.5f, 5));
    EXPECT_EQ(first.FirePosition(), Vector3(1.5f, 1, 9.75f));
    EXPECT_EQ(first.Command, Airplane::PlaneCommand::TakingOff);
    EXPECT_EQ(second.Command, Airplane::PlaneCommand::None);

    // The second waits for a second, and then flies only for the 0.1 that were left of it.
    for (int frame = 0; frame < 4; ++frame) carrier->OnUpdate(0.3f);
    EXPECT_EQ(second.Command, Airplane::PlaneCommand::TakingOff);
    EXPECT_NEAR(second.remainingTime, 4.9f, 1e-5f);

    // Brings the first plane to 4 * 0.3 + 0.65 = 1.85 seconds, just short of its release. The next
    // 0.1 carries it past.
    carrier->OnUpdate(0.65f);
    EXPECT_THAT(Projectiles(), IsEmpty());
    carrier->OnUpdate(0.1f);
    ASSERT_THAT(Projectiles(), SizeIs(1));
    EXPECT_EQ(Projectiles()[0]->unitPosition(), first.FirePosition());

    carrier->OnUpdate(10);  // The second releases its projectile before it parks.
    ASSERT_THAT(Projectiles(), SizeIs(2));
    const FireIdentifier& forShow = *Projectiles()[1]->UnitInfo()->Identifier;
    // The first plane carries the whole damage of the shot, so the second one's projectile has the
    // next sequence number and no damage.
    EXPECT_EQ(std::pair(forShow.FireSequenceID, forShow.Damage), std::pair(1, 0));
    EXPECT_TRUE(first.AllowAttack && second.AllowAttack && second.ParkInCarrier);
}

TEST_F(Carriers, DrawOnceForTheHitAndOnceForEachPlane) {
    // A copy of the generator, which draws alongside without disturbing the battle. The first
    // attack draws for its hit and two planes, the second finds no plane free and draws for its
    // hit alone, 4 in all.
    XorShiftRandom expected = module.Random();
    carrier->Attack(*enemy);
    carrier->Attack(*enemy);
    for (int draw = 0; draw < 4; ++draw) expected.NextFloat();
    EXPECT_EQ(module.Random().NextFloat(), expected.NextFloat());
}

TEST_F(Carriers, ShotsWithoutAFreePlaneLandAtOnceAndLeaveTogetherWithTheNext) {
    for (int shot = 0; shot < 3; ++shot) carrier->Attack(*enemy);
    Step();
    // All three shots of 30 count at once, 1000 - 90, whether or not a plane carried them.
    EXPECT_EQ(enemy->UnitInfo()->NowHp, 910);
    // Long enough for both planes to return, so that the next attack is a sortie again.
    Step(70);
    log.clear();

    carrier->Attack(*enemy);
    Step(70);
    // The first plane brings its own 30 and the 60 of the two shots that had no plane. The second
    // brings the empty one.
    EXPECT_THAT(Hits(), ElementsAre(HasSubstr("Damage:90,"), HasSubstr("Damage:0,")));
}

TEST_F(Carriers, AWaitingShotIsDeliveredWhenTheCarrierTurnsAway) {
    const auto other = Ship(Dreadnought, CampType::Defender, {10, 0, 0});
    const auto doomed = Ship(Dreadnought, CampType::Defender, {-10, 0, 0});
    doomed->PredictAttack(nullptr, 100);
    // Sends both planes off. No time passes in the loop, so each later shot at the enemy finds
    // none free and has to wait.
    carrier->Attack(*enemy);
    const std::function<void()> ways[] = {[&] { carrier->CancalAttack(); }, [&] { carrier->Attack(*doomed); },
                                          [&] { carrier->Attack(*other); }};
    for (const auto& turnAway : ways) {
        carrier->Attack(*enemy);
        log.clear();
        turnAway();
        EXPECT_THAT(Hits(), ElementsAre(HasSubstr(Core::Format("PassiveID:{0},", enemy->UnitInfo()->Id))));
    }
}

TEST_F(Carriers, ASinkingCarrierDeliversAllThatIsOnItsWay) {
    carrier->Attack(*enemy);
    carrier->Attack(*enemy);
    carrier->Attack(*enemy);
    carrier->Destroy(false);
    // The second plane's empty hit comes first, then the 30 of the first plane, then both waiting
    // shots as a single hit of 60.
    EXPECT_THAT(Hits(), ElementsAre(HasSubstr("Damage:0,"), HasSubstr("Damage:30,"), HasSubstr("Damage:60,")));
}

TEST_F(Carriers, TellTheViewsHowLongAShotTakes) {
    enemy->Transform().SetPosition({0, 0, 10});
    EXPECT_EQ(carrier->GetWeaponReachTargetTime(*enemy), 5.5f);
}

}  // namespace
}  // namespace GameLogic
