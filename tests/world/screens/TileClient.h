#pragma once

#include "app/scenes/SceneManager.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Alliance.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"
#include "world/sync/WorldMapSystem.h"

namespace Standin {

/// The leader of an alliance, who looks at his port on the world map and taps what lies around it.
class TileClient : public ItemWindowClient, public Utility::Scene::IChangeSceneSystemHandler, public Engine::Tracked {
protected:
    void SetUp() override {
        alliance = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        ASSERT_NO_FATAL_FAILURE(ItemWindowClient::SetUp());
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

    static MapInfo& Map() { return Get<WorldMapSystem>().WorldMapInfo(); }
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
    Engine::SceneObject& Tap(UIName menu, TileInfo& tile) {
        if (IsOpen(menu)) AllWindows().GetUI(menu)->DestroyUI();
        const auto tapped = std::make_shared<TileTapInitData>();
        tapped->tappedTileInfo = tile;
        return Open(menu, tapped);
    }
    static bool IsOpen(UIName name) { return AllWindows().IsSettingExist(name) && AllWindows().IsShow(name); }
    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    /// A window that this test only wants to see opened, or that is not built yet.
    Utility::UI::UIRootHandler& StandIn(UIName name) {
        const std::string lines = Core::Format("Screen +UIRootHandler UIRootHandler.UIKey=\"{0}\"", name);
        auto& window =
            *world.Service<Engine::Templates>().Read(lines, "test")->Instantiate().Get<Utility::UI::UIRootHandler>();
        window.DestroyUI();
        return window;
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
