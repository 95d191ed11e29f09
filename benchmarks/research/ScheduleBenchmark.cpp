/*
 * Measures one refresh of 60 schedule rows, the work of a frame while a bar of that length is
 * shown. A logged-in player gets the jobs, and each is tied to a row made from a template. A
 * single step of the world comes before the count and the loop, so what the new rows do in their
 * first frame is not measured.
 */
#include <benchmark/benchmark.h>

#include "base/model/PortClient.h"
#include "benchmarks/Allocations.h"
#include "engine/template/Template.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/screens/MainScheduleItemUI.h"

namespace Standin {
namespace {

struct Planner : PortClient {
    void TestBody() override {}
    using PortClient::AddJob, PortClient::LogIn, PortClient::world;
};

/// One frame of a long schedule bar. The game's own time stands still, so no text changes.
void FollowSixtyJobs(benchmark::State& state) {
    Planner player;
    player.LogIn();
    const auto pattern = Engine::Service<Engine::Templates>().Read("Screen\n  ScheduleRow", "benchmark");
    std::vector<MainScheduleItemUI*> rows;
    constexpr EScheduleType Types[] = {EScheduleType::eResearch, EScheduleType::eHide_Army, EScheduleType::eGateAmmo,
                                       EScheduleType::eTroop};
    for (int id = 0; id < 60; ++id) {
        // The types repeat every four ids, so each gets 15 jobs: id 5 makes job 6 with Types[1],
        // which is eHide_Army.
        auto job = player.AddJob(id + 1, Types[id % std::size(Types)], {10010101, 0});
        rows.push_back(pattern->Instantiate().GetInChildren<MainScheduleItemUI>());
        // The job is moved into the info and must not be used after this.
        rows.back()->Init(std::make_shared<NormalScheduleInfo>(std::move(job), false), id % 2 == 0);
    }
    player.world.Step(0);
    const CountAllocations count(state);
    for (auto _ : state)
        for (MainScheduleItemUI* const row : rows) row->UpdateUI();
}
BENCHMARK(FollowSixtyJobs)->Name("frame of 60 schedule rows")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Standin
