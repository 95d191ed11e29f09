/*
 * Times the drawing of one view of the sea at five quality levels, and at one of them with single
 * passes added. SeaFrame sets up an engine and a studio, takes two pictures untimed and then times
 * one picture a round. The list at the end names the cases, and InAllThreads gives them all the
 * same way of measuring.
 */
#include <benchmark/benchmark.h>

#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "tests/engine/TestFolder.h"
#include "tools/pictures/Studio.h"

namespace {

/// One frame of nothing but sea at 1280 x 720, with one pass or none. What a pass costs is its difference from none.
void SeaFrame(benchmark::State& state, GameConfig::QuilityLevel level, PostEffectType pass) {
    const Engine::TestFolder folder;
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    runtime.Service<Engine::Folders>().data = folder.path;
    runtime.GetLog().SetEcho(false);
    Studio studio(runtime, 1280, 720);
    studio.Open(EnvionmentSceneType::MainScene, level);
    studio.Frame({{}, {40, 1, 40}});
    studio.UseOnlyPass(pass);
    for (int frame = 0; frame < 2; ++frame) studio.Take();  // compiles the shaders
    for (auto _ : state) benchmark::DoNotOptimize(studio.Take());
}

// Counts the processor time of the whole process, so that work done on other threads is in it. The
// ten rounds are fixed; otherwise the library would choose a count for each case.
void InAllThreads(benchmark::internal::Benchmark* frames) {
    frames->MeasureProcessCPUTime()->Iterations(10)->Unit(benchmark::kMillisecond);
}

using enum GameConfig::QuilityLevel;
using enum PostEffectType;
BENCHMARK_CAPTURE(SeaFrame, Fastest, Fastest, NullType)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, Fast, Fast, NullType)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, FastWithBloom, Fast, StdBloom)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, FastWithGrading, Fast, ColorGrading)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, FastWithFxaa, Fast, FXAA)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, Simple, Simple, NullType)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, Good, Good, NullType)->Apply(InAllThreads);
BENCHMARK_CAPTURE(SeaFrame, Beautiful, Beautiful, NullType)->Apply(InAllThreads);

}  // namespace
