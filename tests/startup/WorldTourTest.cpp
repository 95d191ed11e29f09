// The shared map as a player uses it: all ways lead through the widgets and the sea. `scripts/tour` takes a picture at
// each stop.

#include "base/screens/hud/PortScreen.h"
#include "player/system/PlayerSystem.h"
#include "startup/TakePicture.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

namespace {

class WorldTourTest : public PortScreen {
protected:
    /// By the button that leads back and forth.
    void ChangeTo(SceneType scene) {
        LeaveWindows();
        Tap(UIName::MainUI, "Scene");
        ASSERT_TRUE(PlayUntil([scene] { return IsIn(scene); })) << testing::PrintToString(world.complaints);
        PlayFor(2);
    }
    void DragTheMap(Engine::Vector2 way) {
        auto& input = world.Service<Engine::Input>();
        Engine::Vector2 finger{640, 300};
        input.TouchDown(0, finger);
        world.Step(0.05);
        for (int part = 0; part < 10; ++part) {
            input.TouchMove(0, finger += way / 10);
            world.Step(0.05);
        }
        input.TouchUp(0, finger);
        PlayFor(2);
    }
    static float DistanceFromHome() {
        const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
        return Distance(
            WorldSceneSharedResourceManager::Instance()->worldMapCameraController->CameraForwardHitSeaLevelPosition(),
            WorldSceneUtility::WorldMapIndexToVector3(home.x, home.y, WorldSceneEntry::CapitalSize(), 0));
    }
};

TEST_F(WorldTourTest, TheButtonsLeadToTheMapAndHome) {
    Enter();
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::WorldScene));
    EXPECT_LT(DistanceFromHome(), 0.01f);
    TakePicture(world, "world-arrived");
    DragTheMap({400, 200});
    EXPECT_GT(DistanceFromHome(), 3);
    TakePicture(world, "world-dragged");
    Tap(UIName::MainUI, "homeBtn");
    EXPECT_LT(DistanceFromHome(), 0.01f);
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::MainScene));
    TakePicture(world, "world-left");
}

}  // namespace
