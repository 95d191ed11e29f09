/*
 * Measures how long the storage window takes to switch to its speed-up tab and step one frame. The
 * item table is first extended in memory, then the goods go to the server and the client is set
 * up, so that each new item has both a row and an amount.
 */
#include <benchmark/benchmark.h>

#include "items/ItemWindowClient.h"
#include "items/screens/storage/StorageUI.h"
#include "tables/items/ItemSettings.h"

namespace Standin {
namespace {

/// A player with 2,000 kinds of speed-up.
struct Hoarder : ItemWindowClient {
    Hoarder() {
        std::string file = Tavrin::ReadFile((Engine::Folders().content / "TableSetting/Item.bytes").string());
        // Item 20101 is the pattern. The match begins at the line break before it, and 6 more (the
        // break and five digits) is the tab after the id. The copied columns start with that tab
        // and end with the line break, so a new id in front makes a full row.
        const std::size_t row = file.find("\n20101\t") + 6;
        const std::string columns = file.substr(row, file.find('\n', row) + 1 - row);
        Goods hoard;
        for (int id = 900'000; id < 902'000; ++id) {
            file += std::to_string(id) + columns;
            hoard[id] = 3;
        }
        const Tavrin::Modules::CustomLoadSetting loader([&](const std::string&, const auto& invoke) { invoke(file); });
        TableManager::ItemSettings::GetInstance().ReloadAll(nullptr);
        Give(OnServer(), hoard);
        SetUp();
    }
    void TestBody() override {}
    using ItemWindowClient::Open, ItemWindowClient::Listed, ItemWindowClient::world;
};

/// With the frame that lays its rows out.
void OpenTab(benchmark::State& state) {
    Hoarder player;
    Engine::SceneObject& window = player.Open(UIName::StorageUI);
    for (auto _ : state) {
        window.Get<StorageUI>()->SetStorageSubType(int(StorageSubType::SpeedUp));
        player.world.Step(0);
    }
    // The added ids start at 900,000, so a lower maximum means that none of them is listed.
    if (std::ranges::max(Hoarder::Listed(window)) < 900'000) state.SkipWithError("the tab lacks the items");
}
BENCHMARK(OpenTab)->Name("storage tab with 2,000 items")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Standin
