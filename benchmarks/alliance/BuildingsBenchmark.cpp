/*
 * Measures what it costs to refresh a hundred building rows that all show the same fort, by
 * calling OnFrame on each row directly. The player's setup founds an alliance and erects the fort
 * once, and the rows then share its one building record. The world moves on by one step in every
 * sixty rounds, outside the timed part.
 */
#include <benchmark/benchmark.h>

#include "alliance/buildings/GuildBuildingInfo.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/buildings/AllianceTowerItem.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

/// A player whose alliance builds its fort.
struct Builder : AllianceWindowsClient {
    static constexpr int Fort = 100001;

    Builder() {
        SetUp();
        FoundOwn();
        const auto& row = *TableManager::WorldBuildingSettings::Get(Fort);
        const Square place = Kingdom::Of(server).FreePlaceNear({215, 200, row.Size});
        Territory::Erect(*AllianceOf(OnServer()), row, place.x, place.y);
        Settle();
    }
    void TestBody() override {}
    using AllianceWindowsClient::Get, AllianceWindowsClient::Make, AllianceWindowsClient::world;
};

/// Their hit points and the time that is left follow the clock.
void FollowBuildings(benchmark::State& state) {
    constexpr int Rows = 100;
    Builder player;
    std::string lines = "Column\n";
    for (int row = 0; row < Rows; ++row) lines += "    TowerLine +AllianceTowerItem\n";
    Engine::SceneObject& list = player.Make(lines);
    const auto rows = list.GetAllInChildren<AllianceTowerItem>();
    const auto fort = Builder::Get<GuildBuildingSystem>().GetGuildBuildingInfo(Builder::Fort);
    // Fewer rows or a missing fort would make the loop cheaper than its name promises, so the run
    // ends with an error instead.
    if (std::ssize(rows) != Rows || !fort) return state.SkipWithError("there is nothing to follow");
    for (int row = 0; row < Rows; ++row) rows[std::size_t(row)]->SetTowerInfo(row, fort);
    list.SetActive(false);  // so that they are updated here alone
    const int begin = fort->RestHp();
    for (int frame = 0; auto _ : state) {
        // Round 0 passes the test too, so the world steps before the first rows are timed, then
        // again at rounds 60, 120 and so on.
        if (frame++ % 60 == 0) {
            state.PauseTiming();
            player.world.Step(1);
            state.ResumeTiming();
        }
        for (AllianceTowerItem* const row : rows) row->OnFrame();
    }
    state.counters["gained"] = fort->RestHp() - begin;
}
BENCHMARK(FollowBuildings)->Name("frame of 100 rows of buildings")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Standin
