/*
 * Measures the client's start and some of its work afterwards: resetting attributes and adding
 * abilities, checking conditions, the way from the login to the point where all systems are ready,
 * and simple requests to the server. Each benchmark makes its own Home, which holds the client's
 * world and its server. All but the one about the login finish logging in before their loop.
 */
#include <benchmark/benchmark.h>

#include "app/CommonNames.h"
#include "events/bus/EventSystem.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tools/standin/HomeClient.h"

namespace Standin {
namespace {

struct Home : HomeClient {
    void TestBody() override {}
    using HomeClient::LogIn, HomeClient::Manager, HomeClient::Send, HomeClient::StartLogIn;
    using HomeClient::server, HomeClient::world;
};

// Opens up InitAttributeDic for the benchmark below; no object of this type is made. The using
// declaration still names the function of the base, so a pointer to it is a pointer to a member of
// PlayerSystem and can be called on the real system.
struct ResettablePlayer : PlayerSystem {
    using PlayerSystem::InitAttributeDic;
};

/// Fills the table of attributes up with ones that nothing adds to.
void GrowAttributesTo(int count) {
    std::string text = Tavrin::ReadFile((Engine::Folders().content / "TableSetting/AttributeType.bytes").string());
    // Takes the line breaks less two as the number of rows already there and appends the rest.
    // With 42 breaks and a count of 1,000, the new ids run from 900,040 to 900,999. A table that
    // is long enough stays as it is.
    for (auto row = std::ranges::count(text, '\n') - 2; row < count; ++row)
        text += Core::Format("{0}\t\t1\t1\n", 900'000 + row);
    using Loader = Tavrin::Modules::CustomLoadSetting;
    const Loader loader([&](const std::string&, const auto& invoke) { invoke(text); }, Loader::Place::InsteadOfOthers);
    TableManager::AttributeTypeSettings::GetInstance().ReloadAll(nullptr);
}

void ResetAThousandAttributesAndAddFiveThousandAbilities(benchmark::State& state) {
    Home home;
    // Comes before the login, so that the login already works with the long table.
    GrowAttributesTo(1000);
    home.LogIn();
    // The ids of the table are repeated until there are at least 5,000 and then cut to exactly
    // that, so one ability can be added several times in a pass. The table must have a row, or the
    // filling would not end.
    std::vector<int> abilities;
    while (abilities.size() < 5000)
        for (const auto& row : TableManager::AbilitySettings::GetAll()) abilities.push_back(row.AbilityID);
    abilities.resize(5000);
    PlayerSystem& player = *GetSubsystem<PlayerSystem>();
    for (auto _ : state) {
        (player.*&ResettablePlayer::InitAttributeDic)();
        for (const int ability : abilities) player.AddAbility(ability, 0);
        EventSystem::Instance().ExecuteProcess();
    }
}
BENCHMARK(ResetAThousandAttributesAndAddFiveThousandAbilities)->Unit(benchmark::kMicrosecond);

/// The rows of the table in turn.
void CheckAConditionRow(benchmark::State& state) {
    Home home;
    home.LogIn();
    std::vector<const ConditionCheck::Row*> rows;
    for (const auto& row : TableManager::ConditionSettings::GetAll()) rows.push_back(&row);
    // A batch is one walk through the table and counts as that many iterations. The reported time
    // is therefore that of a single check, averaged over all rows.
    while (state.KeepRunningBatch(std::ssize(rows)))
        for (const auto* const row : rows) benchmark::DoNotOptimize(ConditionCheck::CheckCondition(*row));
}
BENCHMARK(CheckAConditionRow);

void FromTheLoginToAllReady(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        Home home;
        home.StartLogIn();
        home.world.PumpUntil([] { return Home::Manager().IsGameConnected(); });
        state.ResumeTiming();
        int frames = 0;
        for (; !Home::Manager().IsAllSystemReady(); ++frames) {
            // Waits a sixtieth of a second in real time and then steps the world by as much, so
            // the result is near what a player at 60 frames a second would wait.
            std::this_thread::sleep_for(std::chrono::microseconds(16'667));
            home.world.Step(1.0 / 60);
        }
        // Set anew in each of the three passes, so the column shows the frames of the last one.
        state.counters["frames"] = frames;
    }
}
BENCHMARK(FromTheLoginToAllReady)->Iterations(3)->Unit(benchmark::kMillisecond);

/// With the client's share of each.
void ServerAnswersSimpleRequests(benchmark::State& state) {
    constexpr int Requests = 1000;
    Home home;
    home.LogIn();
    for (auto _ : state) {
        // The goal is set from the current count, so the requests of the login and of earlier
        // passes do not matter.
        const std::uint64_t end = home.server.RequestCount() + Requests;
        for (int sent = 0; sent < Requests; ++sent)
            home.Send(std::make_shared<Wire::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST>());
        while (home.server.RequestCount() < end) home.world.Step(0);
    }
    state.SetItemsProcessed(state.iterations() * Requests);
}
BENCHMARK(ServerAnswersSimpleRequests)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Standin
