/*
 * Times what happens while a player looks for a place to build among the towers of the alliance.
 * Builder prepares the client, the alliance and the sea; one benchmark then moves a building
 * about, the other moves the camera over the grid. Both put their components together by hand on
 * an inactive object and call the methods under test themselves.
 */
#include <benchmark/benchmark.h>

#include "alliance/system/GuildSystem.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "protocol/messages/Alliance.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/placing/FollowCameraGridsProcessor.h"
#include "world/scene/placing/MadeUpSea.h"
#include "world/scene/placing/WorldMapUiController.h"

namespace {

/// A member of an alliance who looks at a sea full of its towers.
struct Builder : Standin::HomeClient {
    // The order matters: the alliance is founded on the server's side, so the client connects anew
    // before it asks for the map. The towers come last, when the map has settled.
    Builder() {
        LogIn();
        guildId = Standin::FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        Reconnect();
        Get<WorldMapSystem>().RequestWorldMapData({1, 600, 600});
        Settle();
        const MadeUpSea sea(Get<WorldMapSystem>());
        Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE known;
        known.nResult = EErrorCode::eEC_Success;
        for (int place = 0; place < 36; ++place) {
            // Six rows of six, seven tiles apart, from 580 to 615. Place 8, for example, is in
            // column 2 of row 1 and stands at 594, 587.
            const int x = 580 + place % 6 * 7, y = 580 + place / 6 * 7;
            // Each building is made known twice at the same position: as an object on the sea and
            // as an entry in the alliance's list.
            sea.Put(MapNotices::Tower, x, y, guildId);
            auto& building = *known.buildings.emplace_back(std::make_shared<Wire::GuildBuildingPacket>());
            building.constructId = place + 1;
            building.areaObjectId = std::uint64_t(place + 1);
            building.buildingId = place == 0 ? MapNotices::Fort : MapNotices::Tower;
            building.level = 1;
            building.state = int(EWorldBuildingState::eCOMPLETED);
            building.positionX = x;
            building.positionY = y;
        }
        Hear(known);
    }
    void TestBody() override {}
    using HomeClient::Get;

    int guildId = 0;
};

void MoveWhatIsPlaced(benchmark::State& state) {
    Builder builder;
    Engine::SceneObject& root = Engine::SceneObject::Create("Panel");
    // Inactive while it is put together, since the fields below are filled only after the
    // components are added.
    root.SetActive(false);
    auto& panel = root.Add<BuildModeUi>();
    panel.rangeImage = Engine::SceneObject::Create("Square", &root).Add<Engine::Image>();
    // Between the towers, where all that matters is looked at.
    panel.SetBuildingSetting(604, 604, TableManager::WorldBuildingSettings::Get(MapNotices::Fort), nullptr, false, 0);
    // Goes to and fro between 597 and 604, so each call brings a new place. Both lie between
    // towers, which stand at 594, 601 and 608.
    for (int step = 0; auto _ : state) panel.OnMove(604, 604 - ++step % 2 * 7);
    // Full green is taken as the sign that the place is allowed. With any other colour the time
    // would be that of a refusal, so the result is thrown out.
    if (panel.rangeImage->GetColor().g != 1) state.SkipWithError("It may not stand there");
}
BENCHMARK(MoveWhatIsPlaced)->Unit(benchmark::kMicrosecond);

void FillTheGridOfNineHundredTiles(benchmark::State& state) {
    Builder builder;
    Engine::SceneObject& root = Engine::SceneObject::Create("Rig");
    root.SetActive(false);
    auto& camera = root.Add<WorldMapCameraController>();
    camera.mainCamera = root.Add<Engine::Camera>();
    // Turned by 90 degrees about x, the camera looks straight down on the sea.
    root.GetTransform().SetLocalEulerAngles({90, 0, 0});
    auto& grid = root.Add<FollowCameraGridsProcessor>();
    // 30 by 30 makes the nine hundred tiles of the name.
    grid._rowCount = grid._columnCount = 30;
    grid.cameraController = camera;
    grid.worldMapInfo = &Builder::Get<WorldMapSystem>().WorldMapInfo();
    grid.uiController = root.Add<WorldMapUiController>();
    grid.colorConfig = std::make_shared<CampFlagColorConfig>();
    // Called by hand, after every field it may need has been set.
    grid.OnStart();
    for (int step = 0; auto _ : state) {
        // Moves x by one each round, from 601.5 to 607.5 and then back to 600.5, so the grid never
        // finds the camera where it was the round before.
        root.GetTransform().SetPosition({600.5f + float(++step % 8), 10, 600.5f});
        grid.OnLateFrame();
    }
}
BENCHMARK(FillTheGridOfNineHundredTiles)->Unit(benchmark::kMicrosecond);

}  // namespace
