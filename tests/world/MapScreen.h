#pragma once

#include "base/screens/hud/PortScreen.h"
#include "player/system/PlayerSystem.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/sync/WorldMapSystem.h"

/// The world map with its windows, used with a finger.
class MapScreen : public PortScreen {
protected:
    /// The camera looks at the player's port, and the server has shown what lies around it.
    void EnterMap() {
        ASSERT_NO_FATAL_FAILURE(Enter());
        GoTo(SceneType::WorldScene);
        ASSERT_TRUE(PlayUntil([] { return TileAt(Home()); })) << "the server shows the port";
        PlayFor(1);
        LeaveWindows();
        world.complaints.clear();
    }
    static WorldMapPosition Home() { return Get<PlayerSystem>().PlayerPosition().Value(); }
    static TileInfo* TileAt(const WorldMapPosition& tile) {
        const MapInfo& map = Get<WorldMapSystem>().WorldMapInfo();
        return map.IsInViewPort(tile.x, tile.y) ? map.GetTileInfoAt(tile.x, tile.y) : nullptr;
    }
    static WorldMapCameraController& Camera() {
        return *WorldSceneSharedResourceManager::Instance()->worldMapCameraController;
    }
    static Engine::Vector3 MiddleOf(const WorldMapPosition& tile, int size) {
        return WorldSceneUtility::WorldMapIndexToVector3(tile.x, tile.y, size, 0);
    }
    static bool LooksAt(const WorldMapPosition& tile, int size) {
        return Distance(Camera().CameraForwardHitSeaLevelPosition(), MiddleOf(tile, size)) < 0.4f;
    }
    /// The camera may have to go there, and the server to answer.
    void TapScreen(Engine::Vector2 point) { PortScreen::TapScreen(point, 2); }
};
