/*
 * Measures loading all tables from text made in memory, so that reading files has no part in the
 * time. One benchmark drops the tables before each pass, the other loads over those that are
 * there. Files makes the text, Measure hands it out by file name, and Reload starts the load and
 * reports a failure.
 */
#include <benchmark/benchmark.h>

#include <map>

#include "tables/SettingModule.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"

namespace {

using namespace TableManager;

/// Every table with 2,000 rows: 242,000 rows in 15 MB.
const std::map<std::string, std::string>& Files() {
    // Made at the first call and kept for both benchmarks. Measure makes that call while it adds
    // up the sizes, ahead of its loop.
    static const auto files = [] {
        std::map<std::string, std::string> made;
        for (TableBase* table : SettingsManager::SettingsList()) {
            std::string& text = made[table->FileName()];
            for (const Column& column : table->Columns()) text += std::string(column.name) + "\t";
            text += "\n\n";
            for (int row = 1; row <= 2000; ++row) {
                text += std::to_string(10000 + row);
                // Gives each cell a number below 10,000,000 that is the same in every run. Row 1,
                // column 1 gives 7,919 + 104,729 = 112,648.
                for (std::size_t i = 1; i < table->Columns().size(); ++i)
                    text += "\t" + std::to_string((row * 7919 + int(i) * 104729) % 10'000'000);
                text += "\n";
            }
        }
        return made;
    }();
    return files;
}

void Reload(benchmark::State& state) {
    bool loaded = false;
    // The flag is read right after the call, so the callback must come before the call returns. A
    // later one would count as a failure and write to a local that is gone.
    SettingsManager::AllSettingsReload([&] { loaded = true; });
    if (!loaded) state.SkipWithError("a table failed");
}

void Measure(benchmark::State& state, bool dropFirst) {
    std::size_t bytes = 0;
    for (const auto& [name, text] : Files()) bytes += text.size();
    const Tavrin::Modules::CustomLoadSetting loader(
        [](const std::string& name, const Tavrin::Modules::TextCallback& invoke) { invoke(Files().at(name)); });
    // A load outside the clock, so that even the first timed pass of ReloadOfAllTables finds
    // tables to replace.
    Reload(state);
    for (auto _ : state) {
        if (dropFirst) {
            state.PauseTiming();
            TableBase::DropAll();
            state.ResumeTiming();
        }
        Reload(state);
    }
    state.counters["MB"] = double(bytes) / 1e6;
}

void FirstLoadOfAllTables(benchmark::State& state) {
    Measure(state, true);
}
void ReloadOfAllTables(benchmark::State& state) {
    Measure(state, false);
}

BENCHMARK(FirstLoadOfAllTables)->Unit(benchmark::kMillisecond);
BENCHMARK(ReloadOfAllTables)->Unit(benchmark::kMillisecond);

}  // namespace
