#include <benchmark/benchmark.h>

#include "base/scene/buildings/BuildingNameView.h"
#include "base/scene/buildings/PortScene.h"
#include "benchmarks/Allocations.h"

namespace {

struct PlayedPort : PortScene {
    void TestBody() override {}
    using PortScene::ArriveAtOpening, PortScene::Enter, PortScene::PlayFor, PortScene::SetLevel, PortScene::Get;
    using PortScene::world;
};

/// The work of it: the waits of the splash and of the login take no time here.
void StartTheClientAndArriveAtThePort(benchmark::State& state) {
    for (auto _ : state) PlayedPort().ArriveAtOpening();
}
BENCHMARK(StartTheClientAndArriveAtThePort)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

/// The whole client and its server, with a building on each space that can have one. Nothing is drawn.
void AFrameOfAFullPort(benchmark::State& state) {
    PlayedPort port;
    port.Enter();
    port.SetLevel(1, 5);
    auto& buildings = port.Get<BuildingSystem>();
    for (int area = 2; area <= 5; ++area) buildings.SendUnlockArea(area);
    port.PlayFor(1);
    for (const auto& [id, space] : BuildingSpaceInfos(buildings.GetAllSpaceInfo()))
        if (!space->IsPowerTowerSpace()) port.SetLevel(id, 4);
    port.PlayFor(180);  // until all boats are out
    state.counters["buildings"] = double(port.world.GetScenes().FindAll<BuildingNameView>().size());
    const CountAllocations count(state);
    for (auto _ : state) port.world.Step();
}
BENCHMARK(AFrameOfAFullPort)->Unit(benchmark::kMicrosecond)->Iterations(3000);

}  // namespace
