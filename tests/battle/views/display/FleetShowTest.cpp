/*
 * Plays out sea fights in a FleetShow and checks whom the ships choose, when they fire, burn and
 * sink, and how they move. Most tests add ships from a ShipAIInitData, let time pass with Sail,
 * then read the ships and the journal, which holds what happened, in order, as lines such as
 * "winner fires at loser". Calls of Sail add up, so a check holds for all the seconds sailed
 * before it.
 */
#include "battle/views/display/FleetShow.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/views/display/ShipBehavior.h"

namespace AISystem {
namespace {

using Engine::Vector2;
using ::testing::Contains;
using ::testing::ElementsAre;

ShipAIInitData Data(Type type, bool isEnemy, Vector2 position) {
    ShipAIInitData data;
    data.SelfType = type;
    data.IsEnemy = isEnemy;
    data.Position = position;
    return data;
}

// Each side stands in 4 rows of 5, 250 apart. The enemy begins 3000 further along y, which leaves
// 2250 between the front rows.
TEST(FleetShow, TwoFleetsFightUntilOneIsGone) {
    FleetShow show;
    constexpr float Radius = 60;
    for (const bool isEnemy : {false, true})
        for (int i = 0; i < 20; ++i) {
            ShipAIInitData data = Data(Type(i % 4), isEnemy, {float(i % 5) * 250, float(i / 5) * 250});
            if (isEnemy) data.Position.y += 3000;
            data.Direction = {0, isEnemy ? -1.0f : 1.0f};
            data.HasEncircleBehavior = data.SelfType == Type::Destroy;
            data.IsInvisible = data.SelfType == Type::Submarine;
            data.ScopeRadius = Radius;
            data.MaxMoveSpeed = 100;
            show.Add((isEnemy ? "enemy " : "own ") + std::to_string(i), data);
        }

    const auto left = [&](bool enemies) {
        return std::ranges::count_if(show.ships,
                                     [&](const auto& ship) { return !ship.isGone && ship.mind->IsEnemy() == enemies; });
    };
    std::vector<Vector2> courses(show.ships.size());
    // The limit of 300 seconds ends a battle that nobody wins; the check after the loop then
    // fails.
    while (left(true) && left(false) && show.now < 300) {
        std::ranges::transform(show.ships, courses.begin(), &FleetShow::Ship::direction);
        show.Sail(FleetShow::FrameTime);
        for (std::size_t i = 0; i < courses.size(); ++i) {
            const auto& ship = show.ships[i];
            // For directions of length 1, a dot product of 0.95 is a turn of about 18 degrees, the
            // most that one frame may bring.
            ASSERT_GT(Dot(courses[i], ship.direction), 0.95f) << ship.name << " leaps about at " << show.now;
            for (std::size_t other = 0; other < i; ++other) {
                const auto& second = show.ships[other];
                // A pair is checked only if each heeds the other. Where one ignores the other,
                // they may overlap.
                if (!ship.mind->IsNeedProcessCollision(*second.mind)) continue;
                if (!second.mind->IsNeedProcessCollision(*ship.mind)) continue;
                // This is 90, while two radii make 120, so ships may squeeze a little in a crowd.
                ASSERT_GT(Distance(ship.position, second.position), 1.5f * Radius)
                    << ship.name << " runs into " << second.name << " at " << show.now;
            }
        }
    }
    EXPECT_TRUE(left(true) == 0 || left(false) == 0);

    // Two hits sink a ship, and none is hit again.
    for (const auto& ship : show.ships) {
        // The name ends the searched text, so shots at "own 11" are not counted for "own 1".
        const auto hits = std::ranges::count_if(
            show.journal, [&](const std::string& line) { return line.ends_with(" fires at " + ship.name); });
        EXPECT_EQ(std::ranges::count(show.journal, ship.name + " sinks"), ship.isGone) << ship.name;
        EXPECT_EQ(hits == 2, ship.mind->IsDeath()) << ship.name;
        EXPECT_EQ(hits > 0, std::ranges::count(show.journal, ship.name + " burns") == 1) << ship.name;
    }

    // Nothing of it remains.
    show.minds.Release();
    EXPECT_EQ(show.Service<CrowdSimulator>().AgentCount(), 0u);
}

TEST(FleetShow, AShipFightsWhomItPrefersThenWhoIsNearest) {
    struct Case {
        const char* name;
        std::vector<std::pair<Type, float>> enemies;
        std::size_t chosen;
    };
    for (const Case& c : {Case{"a submarine, though farther off", {{Type::Submarine, 900}, {Type::Battle, 500}}, 0},
                          Case{"the nearer submarine", {{Type::Submarine, 800}, {Type::Submarine, 700}}, 1},
                          Case{"the nearest of others", {{Type::Battle, 800}, {Type::ALL, 700}}, 1},
                          Case{"the first of two as near", {{Type::Battle, 700}, {Type::Battle, 700}}, 0}}) {
        FleetShow show;
        auto& self = show.Add("self", Data(Type::Destroy, false, {}));
        show.Add("friend", Data(Type::Submarine, false, {10, 0}));
        ShipAIInitData submerged = Data(Type::Submarine, true, {20, 0});
        submerged.IsInvisible = true;
        show.Add("submerged", submerged);
        for (const auto& [type, distance] : c.enemies) show.Add("enemy", Data(type, true, {0, distance}));
        // Three ships were added before the listed enemies, hence the 3. The friend at 10 and the
        // invisible enemy at 20 are nearer than those, and must still be passed over.
        EXPECT_EQ(self.mind->GetEnemyAI(), show.ships[3 + c.chosen].mind) << c.name;
    }
}

TEST(FleetShow, ADuelEndsWhenTheLastShotArrives) {
    FleetShow show;
    auto& winner = show.Add("winner", Data(Type::ALL, false, {}));
    ShipAIInitData data = Data(Type::ALL, true, {0, 900});
    // With so little power its shot leaves no "winner burns" in the journal.
    data.AttackPower = 1;
    auto& loser = show.Add("loser", data);
    show.Sail(2.9);
    EXPECT_THAT(show.journal, ElementsAre("winner fires at loser", "loser burns", "loser fires at winner"));
    EXPECT_EQ(winner.position, Vector2());  // in range

    show.journal.clear();
    show.Sail(0.2);
    // After 3.1 seconds in all the second shot has landed. The loser is dead but has not finished
    // breaking up, while the winner is idle already.
    EXPECT_TRUE(loser.mind->IsDeath());
    EXPECT_FALSE(loser.mind->IsFinishBroken());
    EXPECT_TRUE(winner.mind->IsIdle());
    EXPECT_THAT(show.journal, ElementsAre("winner fires at loser"));
    show.Sail(1);
    EXPECT_TRUE(loser.mind->IsFinishBroken());
    EXPECT_THAT(show.journal, ElementsAre("winner fires at loser", "loser sinks"));
}

TEST(FleetShow, ADyingShipSinksThoughItsLastEnemyDiesToo) {
    FleetShow show;
    auto& first = show.Add("first", Data(Type::ALL, false, {}));
    auto& second = show.Add("second", Data(Type::ALL, true, {0, 900}));
    show.Sail(0.1);
    // Both are struck between the same two frames, so each has to finish sinking without a living
    // enemy.
    first.mind->Beaten(2000, 1);
    second.mind->Beaten(2000, 1);
    show.Sail(2);
    EXPECT_TRUE(first.isGone);
    EXPECT_TRUE(second.isGone);
}

TEST(FleetShow, ASubmarineSurfacesBeforeItShoots) {
    FleetShow show;
    ShipAIInitData data = Data(Type::Submarine, false, {});
    data.IsInvisible = true;
    auto& submarine = show.Add("submarine", data);
    auto& target = show.Add("target", Data(Type::ALL, true, {0, 900}));
    show.Sail(0.5);
    EXPECT_TRUE(submarine.mind->IsFloating());
    EXPECT_NEAR(submarine.height, 0.5f, 0.05f);
    // While the submarine rises nobody aims at it and it holds its fire. After 1.2 seconds in all
    // it is up and the target may shoot as well, hence Contains below instead of the whole
    // journal.
    EXPECT_EQ(target.mind->GetEnemyAI(), nullptr);
    EXPECT_THAT(show.journal, ElementsAre());
    show.Sail(0.7);
    EXPECT_EQ(submarine.height, 0);
    EXPECT_EQ(target.mind->GetEnemyAI(), submarine.mind);
    EXPECT_THAT(show.journal, Contains("submarine fires at target"));
}

TEST(FleetShow, AShipTurnsToATargetRightAstern) {
    for (const float framesPerSecond : {10.0f, 60.0f, 240.0f}) {
        // The target lies exactly opposite, so neither way round is shorter and a turn that
        // depends on a nearer side would never begin. Frames of 0.1 to 1/240 second must all bring
        // it about within 4 seconds.
        Vector2 direction{0, 1};
        for (float time = 0; time < 4; time += 1 / framesPerSecond)
            direction = ShipBehavior::ProcessFaceTarget(direction, {}, {0, -100}, 5, 1 / framesPerSecond);
        EXPECT_LT(direction.y, -0.99f) << framesPerSecond;
    }
}

TEST(FleetShow, FreezesAndForgets) {
    FleetShow show;
    auto& ship = show.Add("ship", Data(Type::ALL, false, {}));
    auto& other = show.Add("other", Data(Type::ALL, true, {0, 2000}));
    show.Sail(1);
    const Vector2 place = ship.position;
    EXPECT_GT(place.y, 100);
    show.minds.EnableUpdate = false;
    show.Sail(1);
    EXPECT_EQ(ship.position, place);
    EXPECT_EQ(show.minds.CurrentUpdateCount(), 2);

    // Without a scene that hosts it a ship cannot begin, and leaves no trace.
    ShipAI::RVOParameterInterface() = nullptr;
    ShipAIInitData data;
    EXPECT_EQ(show.minds.CreateShipAI(data), nullptr);
    // Taken before the release, to show that a handle kept elsewhere turns empty with it.
    const Engine::Ref<ShipAI> enemy = other.mind;
    show.minds.Release();
    EXPECT_FALSE(enemy);
}

}  // namespace
}  // namespace AISystem
