/*
 * Measures how ship and scene models come into being: a battleship's view built from data that is
 * already loaded, and whole templates read from their text. Both run on a stepped clock and step
 * the runtime once in each pass, so that what is left to the frame counts too.
 */
#include <benchmark/benchmark.h>

#include "battle/UnitType.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "ships/scene/models/ShipView.h"

namespace {

void BuildShip(benchmark::State& state) {
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    auto& view = Engine::SceneObject::Create("Unit").Add<ShipView>();
    SupplyTree(view.GetObject());
    bool isBuilt = false;
    // Receives the body first and its parts after it, and builds the view from them. The flag is
    // set anew on each call, so it tells whether the latest delivery had a body.
    const AvatarResourceManager::DataCallback build{&view, [&](const auto& body, const auto&... parts) {
                                                        view.InitViewData(body, parts...);
                                                        view.CreateView(false);
                                                        isBuilt = body != nullptr;
                                                    }};
    AvatarConfig config;
    config.useHighPoly = false;
    const auto request = [&] {
        AvatarResourceManager::Instance()->GetAvatarData(GameLogic::UnitType::Battleship, 5, build, &config);
        runtime.Step();
    };
    // Ten frames outside the clock give the data time to arrive. Without a body by then, the loop
    // would time requests that build no ship.
    for (int frame = 0; frame < 10; ++frame) request();
    if (!isBuilt) state.SkipWithError("the ship did not load");
    for (auto _ : state) request();
}
BENCHMARK(BuildShip)
    ->Name("a battleship from cached data, and the frame that ends the last")
    ->Unit(benchmark::kMicrosecond);

void ReadModel(benchmark::State& state, const char* path) {
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    for (auto _ : state) {
        benchmark::DoNotOptimize(Engine::AssetAt<Engine::Template>(path));
        // The asset returned above is a temporary and is gone before this step, so the loop itself
        // holds nothing over to the next pass.
        runtime.Step();
    }
}
BENCHMARK_CAPTURE(ReadModel, port, "Models/Show/Port.model")
    ->Name("the island scene from its text")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadModel, ship, "Models/Ships/Battleship.model#Battleship5_high")
    ->Name("the grandest ship from its text")
    ->Unit(benchmark::kMillisecond);

}  // namespace
