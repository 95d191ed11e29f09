/*
 * Times one round of dropping unused flags, asking for one flag in each slot and stepping the
 * world, once without and once with offscreen drawing set up beforehand.
 */
#include <benchmark/benchmark.h>

#include "alliance/flags/FlagWorld.h"
#include "opengl/Offscreen.h"

namespace {

void ComposeSixtyFlags(benchmark::State& state) {
    FlagWorld world;
    if (state.range(0)) Engine::DrawOffscreen(world);
    world.Settle();
    for (auto _ : state) {
        world.Flags().ClearUnusedFlag();
        for (int id = 0; id < FlagManager::SlotCount; ++id)
            world.Flags().Generate(world.Flag(id, id, 201 + id % 3, 301 + id % 3));
        world.Step();
    }
}
BENCHMARK(ComposeSixtyFlags)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
