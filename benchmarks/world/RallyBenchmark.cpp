#include <benchmark/benchmark.h>

#include "app/GameApp.h"
#include "benchmarks/Allocations.h"
#include "engine/template/Template.h"
#include "services/time/TimeManager.h"
#include "tools/standin/HomeClient.h"
#include "world/rallies/BattleRecords.h"
#include "world/screens/rallies/TroopCountdownSlider.h"

namespace {

struct RallyWatcher : Standin::HomeClient {
    RallyWatcher() {
        GameApp::SetInitialized(true);  // before that there are no timers
        LogIn();
    }
    void TestBody() override {}
    using HomeClient::world;
};

/// A frame's share of the work; a text changes once a second.
void CountDownAHundredBattles(benchmark::State& state) {
    RallyWatcher watcher;
    const auto part = watcher.world.Service<Engine::Templates>().Read("Screen\n  MarchTime", "benchmark");
    for (int i = 0; i < 100; ++i)
        part->Instantiate().GetInChildren<TroopCountdownSlider>()->SetData(
            BattleRecords::TroopOf(std::uint64_t(i), "Tern", 36'000, {}));
    watcher.world.Step(1.0 / 60);
    const CountAllocations count(state);
    for (auto _ : state) Utility::Time::TimeManager::Instance()->OnFrame();
}
BENCHMARK(CountDownAHundredBattles)->Unit(benchmark::kMicrosecond);

}  // namespace
