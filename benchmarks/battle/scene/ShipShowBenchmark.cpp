#include <benchmark/benchmark.h>

#include "battle/scene/views/display/ShipShow.h"
#include "benchmarks/Allocations.h"
#include "engine/TestWorld.h"

namespace {

/// Ships of the content that fight each other, without drawing them.
void ShipsOfTheShow(benchmark::State& state) {
    Engine::TestWorld world;
    ShipShow show(world);
    show.AddFleets(100, 2000);
    world.Skip(10);
    const CountAllocations count(state);
    for (auto _ : state) world.Step();
}
BENCHMARK(ShipsOfTheShow)->Name("frame with 200 ships of the show")->Unit(benchmark::kMicrosecond)->Iterations(300);

}  // namespace
