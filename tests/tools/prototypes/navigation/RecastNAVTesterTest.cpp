/*
 * Sails a ship over a navigation mesh by clicks and drops an obstacle with the space key. The
 * places expected follow from speed and time, and whether a place is water is asked of the
 * navigation system.
 */
#include "tools/prototypes/navigation/RecastNAVTester.h"

#include "battle/navigation/NAVMeshSystem.h"
#include "tools/prototypes/PrototypeScene.h"
#include "tools/prototypes/crowd/DynamicObstacle.h"

namespace {

using Engine::Vector3;

class RecastNAVTesterTest : public PrototypeScene {
protected:
    Vector3 Ship() { return Find<RecastNAVTester>().GetTransform().Position(); }
    bool IsWater(const Vector3& place) { return NAVMeshSystem::CheckIsValidPoly(0, PointValue(place), 0.1f); }
};

TEST_F(RecastNAVTesterTest, SailsToTheClickAtAnEvenPace) {
    Load("NavigationTest");
    Engine::SetField(Find<RecastNAVTester>(), "_moveSpeed", Engine::Value(2.0));
    ASSERT_LT(Distance(Ship(), {0, 0, -20}), 0.1f);
    Click({0, 0, -30});
    world.Skip(2.5);
    // Two units a second for 2.5 seconds make 5 of the 10 units from z = -20 to -30.
    EXPECT_NEAR(Ship().z, -25, 0.3);
    // Sent off halfway, with no time spent holding the button, so the 2.5 seconds that follow
    // again make 5 units.
    Click({10, 0, Ship().z}, 0);
    world.Skip(2.5);
    EXPECT_NEAR(Ship().x, 5, 0.3) << "a new click begins where the ship is";
    // The 5 units left need 2.5 seconds, so after 4 the ship has arrived and must stay.
    world.Skip(4);
    const Vector3 end = Ship();
    EXPECT_NEAR(end.x, 10, 0.3);
    Click(end, 0);  // a leg of no length
    world.Skip(1);
    EXPECT_LT(Distance(Ship(), end), 0.3f);
}

TEST_F(RecastNAVTesterTest, WithoutAMeshOfItsSceneItIgnoresClicks) {
    Load("CrowdTest");
    const auto& tester = Engine::SceneObject::Create("Ship").Add<RecastNAVTester>();
    world.Step();
    Click({5, 0, -5});
    world.Skip(1);
    EXPECT_EQ(tester.GetTransform().Position(), Vector3());
}

TEST_F(RecastNAVTesterTest, TheSpaceKeyDropsOneObstacleAtATime) {
    Load("NavigationTest");
    auto& obstacle = Find<DynamicObstacle>();
    const Vector3 place = obstacle.GetTransform().Position();
    ASSERT_TRUE(IsWater(place));
    PressSpace();
    EXPECT_FALSE(IsWater(place));
    obstacle.GetTransform().SetPosition({10, 0, -10});
    // With the first obstacle still out, this press drops none at the new place.
    PressSpace();
    EXPECT_TRUE(IsWater({10, 0, -10}));
    // Takes away the dropped obstacle but not the component, which answers the next press.
    obstacle.Destroy();
    EXPECT_TRUE(IsWater(place));
    PressSpace();
    EXPECT_FALSE(IsWater({10, 0, -10}));
}

}  // namespace
