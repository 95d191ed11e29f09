/*
 * Measures the factory window over a part table that has been blown up to about 500 rows. The
 * constructor multiplies the table's text and reloads it before the player is set up, so the
 * window finds the long table from the start. One benchmark sends the refresh event to an open
 * window, the other closes the window and opens it again.
 */
#include <benchmark/benchmark.h>

#include "captains/PartClient.h"
#include "events/catalogue/PartEvents.h"
#include "ships/screens/parts/PartListView.h"
#include "tables/ships/PartSettings.h"

namespace Standin {
namespace {

/// A player in a factory that makes 500 kinds of part.
struct Armourer : PartClient {
    Armourer() {
        std::string file = Tavrin::ReadFile((Engine::Folders().content / "TableSetting/PartBase.bytes").string());
        std::string more;
        // Copying starts at the row whose id is 11; what stands before it is not repeated.
        const std::size_t rows = file.find("\n11\t") + 1;
        // Copies 1 to 12 are made, as 13 * 40 is over 500. Each puts its number and a 0 before the
        // row, so id 11 becomes 1011 in the first copy and 12011 in the last. The walk finds rows
        // by their line breaks, so the last one needs its own.
        for (int copy = 1; copy * 40 < 500; ++copy)
            for (std::size_t row = rows; row < file.size(); row = file.find('\n', row) + 1)
                more += std::to_string(copy) + "0" + file.substr(row, file.find('\n', row) + 1 - row);
        file += more;
        // The loader hands out the enlarged text, so it has to stand while the table reloads.
        const Tavrin::Modules::CustomLoadSetting loader([&](const std::string&, const auto& invoke) { invoke(file); });
        TableManager::PartBaseSettings::GetInstance().ReloadAll(nullptr);
        SetUp();
    }
    void TestBody() override {}
    using PartClient::AllWindows, PartClient::Open, PartClient::world;
};

void RefreshFactory(benchmark::State& state) {
    Armourer player;
    const auto& list = *player.Open(UIName::FactoryUI).GetInChildren<PartListView>();
    for (auto _ : state)
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(NotifyPartRefresh::Allocate(), true);
    if (list.input.size() < 90) state.SkipWithError("the factory lacks the parts");
}
BENCHMARK(RefreshFactory)->Name("factory refresh over 500 part rows")->Unit(benchmark::kMillisecond);

/// With the frame that lays it out; the window was closed before.
void ReopenFactory(benchmark::State& state) {
    Armourer player;
    player.Open(UIName::FactoryUI);
    for (auto _ : state) {
        // The window is destroyed first, so that showing it has to build it again. The step of
        // zero seconds then runs a frame without moving the time on.
        Armourer::AllWindows().DestroyUI(UIName::FactoryUI);
        Armourer::AllWindows().Show(UIName::FactoryUI, false);
        player.world.Step(0);
    }
    if (!Armourer::AllWindows().IsShow(UIName::FactoryUI)) state.SkipWithError("it does not open at once");
}
BENCHMARK(ReopenFactory)->Name("factory with 500 part rows, opened again")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Standin
