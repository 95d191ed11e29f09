/*
 * Checks the spawner that lays out a grid of ships, and the ship that wanders about on its own.
 * The spawner is driven by setting its fields and calling EnterSimulate, after which the ships are
 * there without a frame in between. The wandering is judged by bounds on pace, range and number of
 * turns, as its exact course is not laid down.
 */
#include "tools/prototypes/movement/ShipAISpawner.h"

#include "engine/view/DetailGroup.h"
#include "tools/prototypes/PrototypeScene.h"
#include "tools/prototypes/movement/ShipAITester.h"

namespace {

using Engine::Vector3;

class ShipAISpawnerTest : public PrototypeScene {
protected:
    // The grid test relies on this order being the one in which the ships were made.
    std::vector<ShipAITester*> Ships() { return world.GetScenes().FindAll<ShipAITester>(); }
};

TEST_F(ShipAISpawnerTest, LaysOutAGridOfTheFourTypes) {
    Load("ShipMovementTest");
    auto& spawner = Find<ShipAISpawner>();
    Engine::SetField(spawner, "_buildColumnCount", Engine::Value(std::int64_t(5)));
    Engine::SetField(spawner, "_buildRowCount", Engine::Value(std::int64_t(2)));
    spawner.EnterSimulate();
    std::vector<std::string> types;
    for (const auto* const ship : Ships()) types.push_back(ship->GetObject().Name());
    // The four names come from the grid itself; the set below proves that they differ, as four
    // equal names would pass the pattern too.
    const auto first = types[0], second = types[1], third = types[2], fourth = types[3];
    EXPECT_THAT(types, testing::ElementsAre(first, second, third, fourth, first, second, third, fourth, first, second));
    EXPECT_EQ(std::set(types.begin(), types.end()).size(), 4u);
    EXPECT_EQ(Ships().front()->GetTransform().Position(), Vector3(-100, 0, -100));
    // Five columns span 160 units, so they are 40 apart, and the two rows are 100 apart.
    EXPECT_EQ(Ships().back()->GetTransform().Position(), Vector3(60, 0, 0));

    spawner.SetUseDepthFlag(true);
    spawner.EnterSimulate();
    ASSERT_EQ(Ships().size(), 20u) << "another grid";
    // Ship 10 is the first of the second grid; with the depth flag set it must be of another type
    // than the first ship of all.
    EXPECT_NE(Ships()[10]->GetObject().Name(), first);
    spawner.GetObject().SetActive(false);
    // An inactive spawner adds nothing.
    spawner.EnterSimulate();
    EXPECT_EQ(Ships().size(), 20u);
}

TEST_F(ShipAISpawnerTest, ShipsWanderAroundWhereTheyBegan) {
    Load("EmptyScene");
    auto& ship = Engine::SceneObject::Create("Ship").Add<ShipAITester>();
    ship.GetTransform().SetPosition({300, 7, 0});
    Engine::SetField(ship, "_maxMoveSpeed", Engine::Value(5.0));
    Engine::SetField(ship, "_movementScopeRaidus", Engine::Value(200.0));
    float farthest = 0;
    int turns = 0;
    Vector3 forward = ship.GetTransform().Forward();
    for (int frame = 0; frame < 3000; ++frame) {
        const Vector3 before = ship.GetTransform().Position();
        world.Step();
        const Vector3 after = ship.GetTransform().Position();
        ASSERT_LE(Distance(before, after), 5.01f) << "units per frame";
        ASSERT_EQ(after.y, 7);
        farthest = std::max(farthest, Distance(after, {300, 7, 0}));
        // A dot product below 0.5 means more than 60 degrees away from the heading last counted,
        // so small swings are no turn but a slow one adds up.
        if (Dot(forward, ship.GetTransform().Forward()) < 0.5f) {
            ++turns;
            forward = ship.GetTransform().Forward();
        }
    }
    EXPECT_GT(farthest, 90);
    // The range is measured from where the ship began, 300 units from the origin, so a ship drawn
    // to the origin cannot pass unnoticed.
    EXPECT_LT(farthest, 400);
    EXPECT_GT(turns, 10);
    ship.ChangeUpdateAIState(false);
    const Vector3 place = ship.GetTransform().Position();
    world.Skip(1);
    EXPECT_EQ(ship.GetTransform().Position(), place);
}

}  // namespace
