#pragma once

#include "app/scenes/SceneManager.h"
#include "protocol/messages/Alliance.h"
#include "world/screens/tiles/TileWindowsClient.h"

namespace Standin {

/// The leader of an alliance, who is on the world map and taps what lies around his port.
class TileClient : public TileWindowsClient, public Utility::Scene::IChangeSceneSystemHandler, public Engine::Tracked {
protected:
    void SetUp() override {
        alliance = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        ASSERT_NO_FATAL_FAILURE(TileWindowsClient::SetUp());
        auto& scenes = *Utility::Scene::SceneManager::Instance();
        scenes.SetSystemHandler(*this);
        scenes.StartFromSceneType(Utility::Scene::SceneType::WorldScene);
        Get<WorldMapSystem>().RequestWorldMapData(Home());
        Settle();
        ClearSea();
        Complaints();
    }
    // The subsystems are there already.
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>&) override {}
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) override {}

    static WorldMapPosition Home() { return Me().PlayerPosition().Value(); }
    /// So far from the port.
    static TileInfo& TileAt(int east, int north) {
        return *Map().GetOrQuerryTileInfo(Home().x + east, Home().y + north, false);
    }
    /// As the server tells it. The thing replaces what is there.
    template <class Notice>
    TileInfo& Place(const Notice& notice) {
        Hear(notice);
        return *Map().GetTileInfoByAreaObjId(notice.areaObjId);
    }

    /// An open menu closes first, as a touch beside it would do.
    const Engine::SceneObject& Tap(UIName menu, TileInfo& tile) {
        if (IsShown(menu)) AllWindows().GetUI(menu)->DestroyUI();
        return OpenTile(menu, &tile);
    }

    int alliance = 0;

private:
    /// The client forgets what lies around the port, and the port as well.
    static void ClearSea() {
        constexpr int Distance = 15;
        for (const auto& [x, y, tile] :
             Map().GetRangeAccessor(Home().x - Distance, Home().y - Distance, 2 * Distance, 2 * Distance))
            if (tile && !tile->IsEmpty()) Map().ClearAreaObjId(tile->AreaObjId, true, MapInfo::ClearType::All);
    }
};

}  // namespace Standin
