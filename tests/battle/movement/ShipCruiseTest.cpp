/*
 * Lets ships sail on small seas and checks how their cruise controls steer, gather speed and
 * follow the crowd. SeaFight supplies the battle, either a stage or one against players, and
 * several tests run in both because paths and turning differ. In the full tests a destination goes
 * to the ship, its agent moves in the crowd, and the ship trails the agent. The tests of
 * ShipCruisePVP call its methods directly with a step of 0.1 s, so that single frames can be
 * reckoned by hand.
 */
#include "battle/ai/SeaFight.h"
#include "battle/movement/ShipCruisePVP.h"
#include "battle/navigation/ShipCrowdAgent.h"

namespace GameLogic {
namespace {

/// Lets a hulk sail to a point, as a mind would.
void SailTo(BaseShip& ship, const Vector3& destination) {
    ship.MaxSteerAngle = 30;
    ship.LockRotation(false);
    ship.SpeedUp();
    ship.RecastCrowdAgent();
    ship.SetDestination(destination);
}

Vector3 Heading(float degrees) {
    // Yaw 0 looks along +z and 90 along +x, which is why the sine belongs to x.
    return {Mathf::Sin(degrees * Mathf::Deg2Rad), 0, Mathf::Cos(degrees * Mathf::Deg2Rad)};
}

TEST(ShipCruise, TheDifferenceOfYawsIsCutToHundredthsAndTakesTheShortWay) {
    // The raw difference is cut towards zero first and brought into the half turn afterwards. For
    // a yaw of 359.999 that is -359.99 and then 0.01, where the other order would give 0; for
    // 180.004 it is -180, which is not turned round any more.
    for (const auto& [direction, yaw, difference] : {std::tuple{Vector3::forward(), 180.004f, -180.0},
                                                     {Vector3::forward(), -180.004f, 180.0},
                                                     {Vector3::forward(), 359.999f, 0.01},
                                                     {Vector3::right(), 0.005f, 89.99},
                                                     {Vector3::right(), 300.005f, 150.0}})
        EXPECT_NEAR(ShipCruiseBase::YawDifference(direction, yaw), difference, 1e-9) << yaw;
}

TEST(ShipCruise, TurnsAtItsRateAndFasterFromASharpTurnUntilTheNextDestinationOfAStage) {
    for (const auto& [kind, lastTurn] : {std::pair{SeaFight::Kind::Stage, 3}, {SeaFight::Kind::AgainstPlayers, 8}}) {
        SeaFight fight(kind);
        BaseShip& ship = fight.Hulk({});
        ship.MaxSteerAngle = 30;
        // The ship is set back to yaw 100 before each turn, so the result is what one step of 0.1
        // s can do: 3 degrees at the rate of 30. What the control remembers of a sharp turn
        // survives the reset, hence the 8 after the turn by -70. In a stage a new destination
        // wipes it out and the 3 returns.
        const auto turnBy = [&](float degrees) {
            ship.SetEularRotation({0, 100, 0});
            ship.CruiseControl()->RecastSteering(0.1f, Heading(100 + degrees));
            return ship.Direction() - 100;
        };
        EXPECT_NEAR(turnBy(10), 3, 0.02);
        EXPECT_NEAR(turnBy(-2), -2, 0.02);
        EXPECT_NEAR(turnBy(-70), -20, 0.02);
        EXPECT_NEAR(turnBy(10), 8, 0.02);
        ship.SetDestination({5, 0, 5});
        EXPECT_NEAR(turnBy(10), lastTurn, 0.02);
    }
}

TEST(ShipCruise, AShipTrailsItsAgentAtItsOwnSpeedAndTurnsToItsTargetOnceItHasStopped) {
    SeaFight fight;
    BaseShip &ship = fight.Hulk({}, UnitType::Battleship, CampType::Attacker), &enemy = fight.Hulk({40, 0, -9});
    SailTo(ship, {40, 0, 0});
    fight.Step(2);
    EXPECT_EQ(ship.Direction(), 0) << "the first movement of the agent is only noted";
    fight.Step(48);
    EXPECT_NEAR(ship.Direction(), 90, 3);
    EXPECT_NEAR(ship.Speed(), 2, 0.15);
    // Fifty frames of 0.1 s at the full speed of 2 would make 10 units. A steady rise over 1.7 s
    // costs half of 3.4, which leaves about 8.3.
    EXPECT_NEAR(ship.unitPosition().x(), 8.2, 0.3) << "it gathers speed for 1.7 seconds";
    EXPECT_LT(Vector3::Distance(ship.unitPosition(), ship.Agent()->Position()), 0.8f);

    enemy.Transform().SetPosition(ship.unitPosition() + Vector3(0, 0, -8));
    ship.shipAI()->OrderTarget(&enemy);
    fight.Step(40);
    EXPECT_TRUE(ship.Agent()->isNotMove);
    EXPECT_NEAR(ship.Direction(), 180, 5);
}

TEST(ShipCruise, InAStageTheNextCornerTakesThePlaceOfTheDestination) {
    SeaFight fight(SeaFight::Kind::Stage, TestSea::Island);
    // The second ship lies only 0.36 from the corner at (-10, 0, -10). That corner counts as
    // reached, and the ship is sent on to the following one.
    BaseShip &far = fight.Hulk({-20, 0, 8}), &atCorner = fight.Hulk({-10.3f, 0, -9.8f});
    SailTo(far, {20, 0, 8});
    SailTo(atCorner, {20, 0, -8});
    EXPECT_EQ(far.Destination(), Vector3(-10, 0, 10));
    EXPECT_EQ(atCorner.Destination(), Vector3(10, 0, -10));
}

TEST(ShipCruise, InAStageAShipDropsATargetThatItCannotReach) {
    // Land from x = -5 to 5 parts the sea into two waters, so no path joins the ship and the hulk.
    // The target is still taken at first and is dropped in the third frame.
    SeaFight fight(SeaFight::Kind::Stage, "square 10\n.#.");
    BaseShip& ship = fight.Attacker(UnitType::Battleship, {-14, 0, 0});
    fight.Hulk({14, 0, 0});
    fight.Step(2);
    EXPECT_TRUE(ship.hasTarget());
    fight.Step();
    EXPECT_FALSE(ship.hasTarget());
}

TEST(ShipCruise, ASubmarineKeepsToTheWaterAndInAStageFindsItsWayRoundLand) {
    for (const auto& [kind, arrives] :
         {std::pair{SeaFight::Kind::Stage, true}, {SeaFight::Kind::AgainstPlayers, false}}) {
        SeaFight fight(kind, TestSea::Island);
        BaseShip& submarine = fight.Hulk({-20, 0, 4}, UnitType::Submarine);
        SailTo(submarine, {20, 0, 4});
        float nearest = 100;
        for (int frame = 0; frame < 300; ++frame) {
            fight.Step();
            ASSERT_TRUE(fight.IsWater(submarine.unitPosition().x(), submarine.unitPosition().z()));
            nearest = std::min(nearest, Vector3::Distance(submarine.unitPosition(), {20, 0, 4}));
        }
        // Against players it holds its straight course and is stopped by the island, so it must
        // never come within 1 unit of its destination.
        EXPECT_EQ(nearest < 1, arrives) << nearest;
    }
}

TEST(ShipCruisePVP, SpeedRisesAndFallsByItsAccelerationWithinItsLimits) {
    SeaFight fight;
    BaseShip& ship = fight.Hulk({});
    const auto cruise = fight.module.Context().Make<ShipCruisePVP>();
    cruise->Initialize(ship);
    ship.AccelerateSpeed = 3;
    const auto speeds = [&](int frames) {
        std::vector<double> reached;
        for (; frames > 0; --frames) {
            cruise->ShipMove(0.1f);
            reached.push_back(ship.speed);
        }
        return reached;
    };
    ship.SetSpeed(1);
    // An acceleration of 3 gives 0.3 a frame, and the last step is shortened to end on the wanted
    // speed, 1 and not 1.2. The way is the sum of the speeds reached times 0.1, that is 2.8 * 0.1.
    EXPECT_THAT(speeds(4), testing::ElementsAre(0.3, 0.6, 0.9, 1));
    EXPECT_NEAR(ship.unitPosition().z(), 0.28, 1e-6);
    ship.SetSpeed(0.5f);
    EXPECT_THAT(speeds(2), testing::ElementsAre(0.7, 0.5));
    ship.SetSpeed(9);
    ship.caState.Transit(BaseShip::CollisionState::InWarningRange);
    // From 0.5 an unhindered ship would reach 0.8 in this frame; in the warning range it gains far
    // less.
    EXPECT_THAT(speeds(1), testing::ElementsAre(0.54));
    ship.caState.Transit(BaseShip::CollisionState::Normal);
    // The order of 9 is held to the ship's own limit of 2.
    EXPECT_EQ(speeds(9).back(), 2);
    ship.SpeedDown();
    EXPECT_EQ(speeds(9).back(), 0);
}

TEST(ShipCruisePVP, ItsAgentCorrectsTheShipOnlyWhenTheCrowdWantsSomethingElse) {
    SeaFight fight;
    BaseShip& ship = fight.Hulk({});
    const auto cruise = fight.module.Context().Make<ShipCruisePVP>();
    cruise->Initialize(ship);
    const Handle<CrowdAgent::ShipCrowdAgent> agent = cruise->CreateAgent();
    ship.speed = 2;
    ship.useCalculateMove = true;
    const auto crowdMovesBy = [&](const Vector3& movement) {
        agent->SetPosition(agent->lastPosition + movement);
        agent->LateUpdate(0.1f);
        EXPECT_EQ(agent->Position(), ship.unitPosition());
        return agent->AgentVelocity;
    };
    // On its own the ship would move 0.2 forward in this step. A movement of 0.205 is near enough
    // to need no correction, while the same length sideways or half of it forward is taken over.
    // After each update the agent is back at the ship's position.
    EXPECT_EQ(crowdMovesBy({0, 0, 0.205f}), std::nullopt);
    EXPECT_EQ(crowdMovesBy({0.2f, 0, 0}), Vector3(0.2f, 0, 0));
    EXPECT_EQ(crowdMovesBy({0, 0, 0.1f}), Vector3(0, 0, 0.1f));
    EXPECT_EQ(crowdMovesBy({}), std::nullopt);
    EXPECT_FLOAT_EQ(agent->AgentSpeed, 1) << "standing still leaves the rest as it was";

    ship.MaxSteerAngle = ship.SteerAngleSpeed = 30;
    ship.SetDestination({-9, 0, 0});
    cruise->ShipSteering(0.1f);
    EXPECT_EQ(ship.targetVector, Vector3(-9, 0, 0));
    EXPECT_LT(ship.Direction(), 0);
}

}  // namespace
}  // namespace GameLogic
