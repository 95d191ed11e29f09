/*
 * Checks which places round a target its attackers are given, and what they get when none is left.
 * Places lie 30 degrees apart on a ring; an attacker asks from its own bearing, keeps what it got
 * and gives it back through ReleaseTarget. The order of the requests matters, because a place that
 * is held is not handed out again by TargetPosition. For a building the places are moved out to
 * the water.
 */
#include "battle/movement/AttackerSpreadSystem.h"

#include "battle/ai/SeaFight.h"

namespace GameLogic {
namespace {

/// Clockwise from +x, as the places are counted.
Vector3 AtBearing(double degrees, double distance) {
    const double radians = degrees * Mathf::Deg2Rad;
    return {distance * std::cos(radians), 0, -distance * std::sin(radians)};
}

MATCHER_P(IsAbout, expected, expected.ToString()) {
    *result_listener << arg.ToString();
    return Vector3::Distance(arg, expected) < 0.01f;
}

TEST(AttackerSpreadSystem, AttackersFromOneSideFanOutWithoutWrappingAndKeepTheirPlaces) {
    SeaFight fight;
    BaseShip& target = fight.Hulk({});
    std::vector<BaseShip*> attackers;
    // Bearing 355 falls in sector 11, as 355 / 30 is 11.8, and the next attackers take 10, 9 and
    // 8. The fan does not go on past 11 to place 0, so a fifth attacker gets the zero vector
    // although 0 is free.
    for (const int place : {11, 10, 9, 8}) {
        attackers.push_back(&fight.Attacker(UnitType::Battleship, AtBearing(355, 20)));
        EXPECT_THAT(target.TargetPosition(*attackers.back()), IsAbout(AtBearing(place * 30, 5)));
    }
    BaseShip& late = fight.Attacker(UnitType::Battleship, AtBearing(355, 20));
    EXPECT_EQ(target.TargetPosition(late), Vector3::zero());

    attackers[0]->Transform().SetPosition(AtBearing(100, 20));
    target.Transform().SetPosition({0, 0, 1});
    // The place stays at 330 degrees though its holder went elsewhere, and it moves along with the
    // target.
    EXPECT_THAT(target.TargetPosition(*attackers[0]), IsAbout(AtBearing(330, 5) + Vector3::forward()));
    target.ReleaseTarget(*attackers[0]);
    EXPECT_THAT(target.TargetPosition(late), IsAbout(AtBearing(330, 5) + Vector3::forward()));
    EXPECT_THAT(target.TargetPosition(*attackers[0]), IsAbout(AtBearing(90, 5) + Vector3::forward()));
}

TEST(AttackerSpreadSystem, OfTwoEqualSectorsTheNearerWinsAndNoPlaceLiesBehindTheAttacker) {
    SeaFight fight;
    BaseShip& target = fight.Hulk({});
    // 130 degrees lies in sector 4. Places 5 and 3 are both one sector off, but 150 degrees is 20
    // away and 90 degrees is 40, so 5 goes first.
    for (const int place : {4, 5, 3})
        EXPECT_THAT(target.TargetPosition(fight.Attacker(UnitType::Battleship, AtBearing(130, 20))),
                    IsAbout(AtBearing(place * 30, 5)));
    EXPECT_EQ(target.TargetPosition(fight.Attacker(UnitType::Battleship, {5, 0, 0})), Vector3::zero());
}

TEST(AttackerSpreadSystem, ThePlacesOfABuildingLieOnTheWaterAndWithinRange) {
    SeaFight fight(SeaFight::Kind::Stage, TestSea::Island);
    AttackerSpreadSystem spread;
    spread.Init(fight.Building(UnitType::TargetableBuilding, {6, 0, 2}));
    const Vector3 centre(6, 0, 2);
    BaseShip &east = fight.Attacker(UnitType::Battleship, {25, 0, 1}),
             &north = fight.Attacker(UnitType::Battleship, {7, 0, 25}),
             &west = fight.Attacker(UnitType::Battleship, {-25, 0, 3});
    EXPECT_THAT(spread.Position(east), IsAbout(centre + AtBearing(0, 2)))
        << "with water 5 units out it is the ring point";
    EXPECT_THAT(spread.Position(north), IsAbout(centre + AtBearing(270, 9))) << "one unit beyond the first water";
    EXPECT_THAT(spread.Position(west), IsAbout(centre)) << "the coast is beyond its range";

    // The place is 9 units out, so the ship is 2.5 from it. The limits apply to the square of
    // that, 6.25, which is within 9 but not within 3.
    north.Transform().SetPosition(centre + AtBearing(270, 11.5));
    EXPECT_TRUE(spread.IsCloseEnough(&north, 9));
    EXPECT_FALSE(spread.IsCloseEnough(&north, 3));
    EXPECT_FALSE(spread.IsCloseEnough(&west, 1e9f));
    Vector3 shared;
    EXPECT_TRUE(spread.GetPointNoEmpty(west, {0, 0, 20}, shared));
    EXPECT_EQ(shared, spread.Position(north));

    EXPECT_THAT(LoggedBy([&] {
                    spread.Init(fight.Building(UnitType::TargetableBuilding, {0, 0, 70}));
                }),
                testing::HasSubstr("_refPositionCount == 0 "));
    EXPECT_EQ(spread.Position(north), Vector3(0, 0, 70));
}

}  // namespace
}  // namespace GameLogic
