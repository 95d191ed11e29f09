#include <benchmark/benchmark.h>

#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "tests/engine/TestFolder.h"
#include "tools/pictures/Studio.h"

namespace {

/// One frame at 1280 x 720 and the level of the argument, until the driver has finished it. The column CPU is the time
/// of all threads together; `main` is that of the main thread, which no further core shortens.
void ShowFrame(benchmark::State& state, const char* path, EnvionmentSceneType scene) {
    const Engine::TestFolder folder;
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    runtime.Service<Engine::Folders>().data = folder.path;
    runtime.GetLog().SetEcho(false);
    Studio studio(runtime, 1280, 720);
    studio.Open(scene, GameConfig::QuilityLevel(state.range(0)));
    studio.Add(path);
    studio.Wait(4);
    for (int frame = 0; frame < 2; ++frame) studio.Take();  // compiles the shaders

    const auto mainMilliseconds = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double before = mainMilliseconds();
    for (auto _ : state) benchmark::DoNotOptimize(studio.Take());
    state.counters["main"] = benchmark::Counter(mainMilliseconds() - before, benchmark::Counter::kAvgIterations);
}

void AtEveryLevel(benchmark::internal::Benchmark* frames) {
    frames->DenseRange(0, 4)->MeasureProcessCPUTime()->UseRealTime()->Iterations(30)->Unit(benchmark::kMillisecond);
}

BENCHMARK_CAPTURE(ShowFrame, Port, "Assets/PublicAssets/Show/Port.prefab", EnvionmentSceneType::MainScene)
    ->Apply(AtEveryLevel);
BENCHMARK_CAPTURE(ShowFrame, Battle, "Assets/PublicAssets/Show/Battle.prefab", EnvionmentSceneType::PVP)
    ->Apply(AtEveryLevel);

}  // namespace
