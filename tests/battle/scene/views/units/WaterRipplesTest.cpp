/*
 * Checks the two halves of a ship's wake: the impulser, which reports its object when it has
 * moved, and the ripples, which answer a report with an effect attached to what moved. The second
 * test sends the reports by hand, so it needs no impulser.
 */
#include "battle/scene/views/units/WaterRipples.h"

#include <gtest/gtest.h>

#include "battle/scene/views/units/WaterImpulser.h"
#include "render/effects/EffectWorld.h"

namespace {

using Engine::SceneObject;

TEST(WaterImpulser, ReportsEachFrameInWhichItsObjectMoves) {
    Engine::TestWorld world;
    WaterImpulserSystem::ClearRippleContent();
    SceneObject& ship = SceneObject::Create("Ship");
    SceneObject::Create("Hull", &ship).Add<WaterImpulser>();
    world.Step();
    ship.GetTransform().SetPosition({1, 0, 0});
    world.Step();

    int reports = 0;
    world.Service<WaterImpulserSystem>().addWaterImpulserDelegate = [&](SceneObject&) { ++reports; };
    for (const bool moves : {false, true, true, false}) {
        if (moves) ship.GetTransform().SetPosition(ship.GetTransform().Position() + Engine::Vector3{0, 0, 1});
        world.Step();
        // The bool compares as 0 or 1, so a moving frame must give exactly one report, though the
        // child moved through its parent.
        EXPECT_EQ(std::exchange(reports, 0), moves);
    }
}

TEST(WaterRipples, AWakeFollowsWhatMovesUntilItRestsOrTheSeaIsCleared) {
    EffectWorld world;
    world.Define("Battle/Wake", R"({"components": {"EffectRoot": {}}})", 0);
    SceneObject::Create("Sea").Add<WaterRipples>();
    SceneObject& ship = SceneObject::Create("Ship");
    const auto wakesAfter = [&](double secondsOfRest) {
        WaterImpulserSystem::CapturerImpulser(ship);
        world.Skip(secondsOfRest);
        return world.Shown().size();
    };
    EXPECT_EQ(wakesAfter(1), 1);
    // A new report renews the wake instead of adding one; it outlasts 3.5 s of rest but not 4.5 s.
    EXPECT_EQ(wakesAfter(3.5), 1);
    EXPECT_EQ(world.Shown()[0]->GetObject().Parent(), &ship);
    EXPECT_EQ(wakesAfter(4.5), 0);

    EXPECT_EQ(wakesAfter(0.1), 1);
    WaterImpulserSystem::ClearRippleContent();
    world.Step();
    EXPECT_EQ(world.Shown().size(), 0);
}

}  // namespace
