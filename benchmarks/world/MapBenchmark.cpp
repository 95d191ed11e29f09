/*
 * Times two loads on the world map: a batch of objects from the server, and the fixed step of many
 * marches. Both start from a Watcher, a client that is logged in and has asked for the map around
 * 600, 600. Messages are handed to it directly through Hear, and only the handling inside the
 * loops is timed.
 */
#include <benchmark/benchmark.h>

#include "tools/standin/HomeClient.h"
#include "world/map/MapNotices.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/MarchManager.h"
#include "world/sync/WorldMapSystem.h"

namespace MapNotices {
namespace {

// The constructor logs in before it asks for the map, and settles so that the benchmark does not
// begin amid the answers.
struct Watcher : Standin::HomeClient {
    Watcher() {
        LogIn();
        Get<WorldMapSystem>().RequestWorldMapData({1, 600, 600});
        Settle();
    }
    void TestBody() override {}
    using HomeClient::Get, HomeClient::Hear, HomeClient::world;
};

/// Each replaces itself, which is dearer than a first placement.
void ApplyABatchOfFiveHundredObjects(benchmark::State& state) {
    Watcher watcher;
    Wire::MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY batch;
    batch.positionX = 572;
    batch.positionY = 580;
    for (int i = 0; i < 500; ++i) {
        // The ids stay the same from round to round, so only the first round places new objects.
        const auto id = std::uint64_t(9000 + i);
        // Rows of 23, three tiles apart, so no two objects share a place. The last one, i = 499,
        // is in column 16 of row 21 and stands at 614, 629.
        const int x = 566 + i % 23 * 3, y = 566 + i / 23 * 3;
        // Tested first, so it wins over the kinds below: 50 would be an alien by its remainder of
        // 2 but becomes a tower. The batch has 10 towers, 125 capitals, 120 aliens and 245 fields.
        if (i % 50 == 0)
            AddTo(batch.guildBuildings, Building(id, x, y, Tower));
        else if (i % 4 == 1)
            AddTo(batch.capitals, Capital(id, x, y));
        else if (i % 4 == 2)
            AddTo(batch.aliens, Alien(id, x, y));
        else
            AddTo(batch.resourceTiles, Field(id, x, y));
    }
    for (auto _ : state) {
        watcher.Hear(batch);
        CommonUtility::EventSystem::EventSystem::Instance().ExecuteProcess();
    }
}
BENCHMARK(ApplyABatchOfFiveHundredObjects)->Unit(benchmark::kMicrosecond);

/// With their ships, as each fixed step does.
void MoveAThousandMarches(benchmark::State& state) {
    Watcher watcher;
    auto& shared = *WorldSceneSharedResourceManager::Instance();
    const auto loading = shared.StartRoutine(shared.InitializeForNewbie());
    // The shared resources load in a routine that needs the world to run, so the world is pumped
    // until they are there, before the manager is made.
    watcher.world.PumpUntil([&] { return loading.IsDone(); });
    auto& manager = Engine::SceneObject::Create("Marches").Add<MarchManager>();
    manager.MarchParent = manager.GetTransform();
    watcher.world.Step();
    for (int i = 0; i < 1000; ++i) watcher.Hear(Troop(std::uint64_t(9000 + i), {i, 0}, {600, 600}, 10000));
    watcher.world.Step();
    watcher.world.Step();
    // Calls the manager alone. The world is not stepped here, so nothing else of a frame is in the
    // time.
    for (auto _ : state) manager.OnFixedFrame();
}
BENCHMARK(MoveAThousandMarches)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace MapNotices
