/*
 * Travels from the port to the world map and back, and checks that the journey leaves neither
 * tiles in use on the client nor a watch on the server.
 */
#include "base/scene/buildings/PortScene.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/WorldSceneUtility.h"
#include "world/sync/WorldMapSystem.h"

namespace {

using RoundTrip = PortScene;

TEST_F(RoundTrip, FromThePortToTheMapAndBack) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    const WorldMapPosition target(Standin::Kingdom::Id, 600, 600);
    WorldSceneUtility::MoveCameraToWorldScenePosition(target, 1);
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::WorldScene); }));
    const MapInfo& map = Get<WorldMapSystem>().WorldMapInfo();
    Get<WorldMapSystem>().RequestWorldMapData(target);
    // A free count below the reserve means that tiles have been taken, without which the equal
    // counts at the end would prove nothing.
    ASSERT_TRUE(PlayUntil([&] { return map.FreeTileCount() < MapInfo::ReservedTileCount; }));

    Utility::Scene::SceneManager::Instance()->LoadScene(SceneType::MainScene);
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); })) << testing::PrintToString(world.complaints);
    EXPECT_EQ(map.FreeTileCount(), MapInfo::ReservedTileCount);
    EXPECT_FALSE(Standin::Kingdom::Of(server).IsWatching(OnServer()));
}

}  // namespace
