/*
 * Times the countdowns of a hundred battles and sixty alerts for one frame. WarWatcher builds both
 * kinds of rows from templates and gives them the same long duration. The loop then runs the time
 * manager once and each alert row once, without stepping the world.
 */
#include <benchmark/benchmark.h>

#include "app/GameApp.h"
#include "benchmarks/Allocations.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "protocol/messages/WorldMap.h"
#include "services/time/TimeManager.h"
#include "tools/standin/HomeClient.h"
#include "world/map/MapNotices.h"
#include "world/rallies/BattleRecords.h"
#include "world/screens/alerts/AlertItem.h"
#include "world/screens/rallies/TroopCountdownSlider.h"

namespace {

// Ten hours, so that no countdown reaches its end during a run.
constexpr int MarchSeconds = 36'000;

struct WarWatcher : Standin::HomeClient {
    WarWatcher() {
        // Has to come before the login and before any row is made.
        GameApp::SetInitialized(true);  // before that there are no timers
        LogIn();
    }
    void TestBody() override {}

    // Reads the template once and makes a new object from it for each battle, with the index as
    // the troop's id.
    void ShowBattles(int count) {
        const auto part = world.Service<Engine::Templates>().Read("Screen\n  MarchTime", "benchmark");
        for (int i = 0; i < count; ++i)
            part->Instantiate().GetInChildren<TroopCountdownSlider>()->SetData(
                BattleRecords::TroopOf(std::uint64_t(i), "Tern", MarchSeconds, {}));
    }
    /// The rows of the Information Center, which has only those in sight.
    std::vector<AlertRow*> ShowAlerts(int count) {
        const auto window = world.Service<Engine::Assets>().LoadNow<Engine::Template>("UISceneTemplates/RedAlertUI");
        // All rows share this one packet, so a change to it would reach each of them.
        const auto packet = std::make_shared<Wire::InformationCenterPacket>();
        packet->senderName = "Tern";
        packet->startTimeOffset = MapNotices::Now();
        packet->duration = MarchSeconds;
        // The item may be inactive in the window, so the search includes such objects. It serves
        // as the pattern: the rows returned are its clones, not the item itself.
        const auto& original = window->Instantiate().GetInChildren<AlertItem>(Engine::Inactive::Include)->GetObject();
        std::vector<AlertRow*> rows;
        for (int i = 0; i < count; ++i) {
            rows.push_back(original.Clone().Get<AlertRow>());
            rows.back()->Refresh(packet);
        }
        return rows;
    }
    using HomeClient::world;
};

/// A frame's share of the work; a text changes once a second.
void CountDownBattlesAndAlerts(benchmark::State& state) {
    WarWatcher watcher;
    watcher.ShowBattles(100);
    const auto alerts = watcher.ShowAlerts(60);
    watcher.world.Step(1.0 / 60);
    // Begun after the rows are built and one frame has passed, so the allocations of the setup
    // stay out.
    const CountAllocations count(state);
    for (auto _ : state) {
        // The battles are not called from here; what they do in a frame has to come through the
        // time manager. The alert rows are called one by one below.
        Utility::Time::TimeManager::Instance()->OnFrame();
        for (AlertRow* const row : alerts) row->OnFrame();
    }
}
BENCHMARK(CountDownBattlesAndAlerts)->Unit(benchmark::kMicrosecond);

}  // namespace
