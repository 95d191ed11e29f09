/*
 * Measures closing the ship production window and opening it again with the same data, together
 * with the frame that follows. The first opening, the choice of a ship and some time of play come
 * before the loop, so that each pass begins with a window that is already up.
 */
#include <benchmark/benchmark.h>

#include "base/screens/buildings/ScreenClient.h"
#include "ships/ShipyardInitInfo.h"
#include "ships/screens/shipyard/ShipListCell.h"

namespace {

struct Shipwright : ScreenClient {
    Shipwright() { SetUp(); }
    void TestBody() override {}
    using ScreenClient::Await, ScreenClient::PlayFor, ScreenClient::Windows, ScreenClient::world;
};

/// With a ship on its stage, and with the frame that lays it out.
void ReopenShipyard(benchmark::State& state) {
    Shipwright player;
    const auto data = ShipyardInitInfo::Allocate(21, ShipManufactureType::Produce, EShipType::EDestroyer);
    Shipwright::Windows().Show(UIName::ShipProduceUI, data);
    player.Await(UIName::ShipProduceUI).GetInChildren<ShipListCell>()->Select();
    player.PlayFor(1);
    for (auto _ : state) {
        Shipwright::Windows().DestroyUI(UIName::ShipProduceUI);
        Shipwright::Windows().Show(UIName::ShipProduceUI, data, {}, false);
        player.world.Step(0);
    }
    // The loop does not wait for the window, so this confirms that one step is enough. If opening
    // took longer, the time would cover only a part of it.
    if (!Shipwright::Windows().IsShow(UIName::ShipProduceUI)) state.SkipWithError("it does not open at once");
}
BENCHMARK(ReopenShipyard)->Name("shipyard with a ship, opened again")->Unit(benchmark::kMillisecond);

}  // namespace
