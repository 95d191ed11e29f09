/*
 * Lets the automatic test robot play by itself in a port and follows it through the change of
 * scenes: taps in the port, camera moves over the world map, back to the port and out again.
 * Listeners record the taps and moves while the test only waits for the next scene. At the end the
 * robot is switched off and must stay where it is.
 */
#include "base/scene/buildings/PortScene.h"
#include "events/bus/EventSystem.h"
#include "player/system/PlayerSystem.h"
#include "services/input/TapableObejct.h"
#include "tools/robots/panel/RobotAutoTest.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

using RobotAutoTestTest = PortScene;

TEST_F(RobotAutoTestTest, ClicksThroughThePortLooksAroundTheWorldAndComesBack) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    std::set<int> tapped;
    // Reaches only the spaces there at the time of the call, so it is repeated after the return to
    // the port.
    const auto watchTaps = [&] {
        Entry().SpaceController()->ForEachSpace([&](BuildingSpace& space) {
            space.Get<Utility::Input::TapableObejct>()->onTap.Add(
                &space, [&tapped, id = space.SpaceId()](const Engine::FingerPtr&) { tapped.insert(id); });
        });
    };
    watchTaps();
    const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
    int places = 0;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<MoveWorldCameraToEvent>(
        [&](const MoveWorldCameraToEvent& event) {
            ++places;
            // Both axes count separately: 15 cells off on each passes, 16 on one fails.
            EXPECT_LE(std::max(std::abs(event.TargetPos.x - home.x), std::abs(event.TargetPos.y - home.y)), 15);
        });

    auto& test = Engine::SceneObject::Create("Auto test").Add<RobotAutoTest>();
    test.testingSeconds = 1000;
    test.enableAutoTest = true;
    // A window that a click has opened would take the next clicks.
    const auto untilIn = [this](SceneType scene) {
        return PlayUntil(
            [scene] {
                if (IsIn(SceneType::MainScene)) Windows().CloseAllUIScene();
                return IsIn(scene);
            },
            90, 0.25);
    };
    ASSERT_TRUE(untilIn(SceneType::WorldScene));
    EXPECT_THAT(tapped, testing::IsSupersetOf({1, 2, 21}));
    ASSERT_TRUE(untilIn(SceneType::MainScene));
    EXPECT_EQ(places, 50);
    EXPECT_GT(test.ElapsedTime.Get(), 90);

    tapped.clear();
    watchTaps();
    ASSERT_TRUE(untilIn(SceneType::WorldScene));
    EXPECT_THAT(tapped, testing::Contains(21));
    EXPECT_EQ(places, 50);

    test.testingSeconds = 0;
    test.enableAutoTest = false;
    // A success here means waiting out the whole limit.
    EXPECT_FALSE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60, 1));
}

}  // namespace
