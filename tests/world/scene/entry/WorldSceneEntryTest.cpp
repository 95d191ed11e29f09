#include "world/scene/entry/WorldSceneEntry.h"

#include "base/scene/buildings/PortScene.h"
#include "player/system/PlayerSystem.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

namespace {

using Engine::Vector3;

/// The whole client, whose player goes to the map.
class WorldSceneEntryTest : public PortScene {
protected:
    void EnterMap() {
        ASSERT_NO_FATAL_FAILURE(Enter());
        GoTo(SceneType::WorldScene);
    }
    WorldSceneEntry& Map() { return *world.GetScenes().FindFirst<WorldSceneEntry>(); }
    static WorldSceneSharedResourceManager& Shared() { return *WorldSceneSharedResourceManager::Instance(); }
    static Vector3 LookedAt() { return Shared().worldMapCameraController->CameraForwardHitSeaLevelPosition(); }
    static Vector3 MiddleOfPort() {
        const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
        return WorldSceneUtility::WorldMapIndexToVector3(home.x, home.y, WorldSceneEntry::CapitalSize(), 0);
    }
};

TEST_F(WorldSceneEntryTest, ShowsTheOwnPort) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    EXPECT_TRUE(Shared().IsInitialized());
    EXPECT_LT(Distance(LookedAt(), MiddleOfPort()), 0.01f);
    EXPECT_EQ(Map().CurrentKingdomId(), Get<PlayerSystem>().PlayerPosition().Value().k);
    EXPECT_EQ(RenderSystem::GetTargetCamera(), Shared().worldMapCameraController->mainCamera.Get());
    EXPECT_EQ(GlobalEnvironment::Instance()->NowSceneType(), EnvionmentSceneType::BigMap);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
