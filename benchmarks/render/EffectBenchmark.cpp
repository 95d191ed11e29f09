#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/device/Folders.h"
#include "engine/view/Camera.h"
#include "render/effects/EffectManager.h"
#include "tests/engine/TestFolder.h"

namespace {

/// Burning ships of four particle systems each, all in view and each with a timer; the camera sorts what is shown.
void PlayingEffects(benchmark::State& state) {
    const Engine::TestFolder folder;
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    runtime.Service<Engine::Folders>().data = folder.path;
    runtime.GetLog().SetEcho(false);
    auto& effects = *Utility::Effect::EffectManager::Instance();
    effects.UpdateCameraPlanes(&Engine::SceneObject::Create("camera").Add<Engine::Camera>());
    effects.PreloadEffectWithCallback("Battle/Burning");
    runtime.Skip(1);
    for (int i = 0; i < 2'000; ++i)
        effects.PlayEffect({.duration = 1e6f, .path = "Battle/Burning", .position = {0, 0, float(10 + i % 100)}});
    runtime.Skip(10);
    const CountAllocations count(state);
    for (auto _ : state) runtime.Step();
}
BENCHMARK(PlayingEffects)->Name("frame with 2,000 playing effects")->Unit(benchmark::kMicrosecond);

}  // namespace
