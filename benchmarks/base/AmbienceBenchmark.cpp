#include <benchmark/benchmark.h>

#include "base/scene/ambience/WindingShipController.h"
#include "base/scene/ambience/WindingSystem.h"
#include "base/scene/ambience/folk/FolkEvents.h"
#include "base/scene/ambience/folk/FolkManager.h"
#include "benchmarks/Allocations.h"
#include "engine/object/Transform.h"
#include "events/bus/EventSystemEntry.h"

namespace {

/// The dearest kind of frame: each shows a step of the worker. Read the column of the processor's time, which leaves
/// out the wait for that step.
void LivelyPort(benchmark::State& state) {
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    runtime.GetLog().SetEcho(false);
    EventSystemEntry::Instance()->Initialize();
    Engine::SceneObject& ambience =
        Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Prefabs/MainScene/Ambience.prefab")->Instantiate();
    const auto lanes = ambience.GetAllInChildren<WindingShipController>();
    for (WindingShipController* const lane : lanes) lane->UnBindAll();
    for (std::size_t boat = 0; boat < 500; ++boat)
        ambience.GetInChildren<WindingSystem>()->BindTarget("Launch", {}, lanes[boat % lanes.size()]->GetTransform());
    runtime.Skip(1);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(Folk::SwitchFolkArea::Get({FolkArea::IdleArea}));
    ambience.GetInChildren<Folk::FolkManager>()->SetFolkCount(100);

    const auto frame = [&runtime] {
        std::this_thread::sleep_for(std::chrono::milliseconds(55));
        runtime.Step(0.055);
    };
    for (int warming = 0; warming < 150; ++warming) frame();  // until the wakes have their whole length
    const CountAllocations count(state);
    for (auto _ : state) frame();
}
BENCHMARK(LivelyPort)
    ->Name("a frame that moves 500 boats with their wakes and 100 walkers")
    ->Iterations(100)
    ->Unit(benchmark::kMicrosecond);

}  // namespace
