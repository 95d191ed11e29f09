/*
 * Measures what a window costs at several stages: a frame up to its orders, a frame drawn, a
 * checked picture from start to finish, and a second opening. The first three use the same sample,
 * the last goes through all samples. Each benchmark steps a stage of its own, so none finds state
 * left on the stage of another.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/render/Graphics.h"
#include "engine/render/Picture.h"
#include "opengl/Offscreen.h"
#include "samples/Sample.h"
#include "ui/windows/UIManager.h"

namespace Engine {
namespace {

/// The window with every part of the kit.
const Samples::Sample& Shipyard() {
    // A sample of this mode has to exist, since the result of the search is dereferenced at once.
    return *std::ranges::find(Samples::All(), "shipyard", &Samples::Sample::mode);
}

// Stands in for a real device, so that a frame can be timed without any drawing. It claims every
// format and leaves the target of a read as it was.
class CountingDevice final : public GraphicsDevice {
public:
    bool Supports(RenderTexture::Format) const override { return true; }
    // The test gives 1 for a batch and 0 for any other order, so the sum counts batches alone.
    void Run(const GraphicsOrder& order) override { draws += std::holds_alternative<DrawBatch>(order); }
    void Read(const Texture*, int, int, Texture&) override {}

    int draws = 0;
};

void Collect(benchmark::State& state) {
    Samples::Stage stage(Shipyard());
    Graphics& graphics = stage.Service<Graphics>();
    graphics.SetDevice(std::make_unique<CountingDevice>());
    stage.Step();
    // Read before the loop, so the number is that of one frame and does not grow with the rounds.
    // The cast holds because the device was set just above.
    state.counters["draws"] = static_cast<CountingDevice&>(graphics.Device()).draws;
    // Begun after the first step, which leaves the setup out of the count.
    const CountAllocations count(state);
    for (auto _ : state) stage.Step();
}
BENCHMARK(Collect)->Name("frame of a full window, up to its orders")->Unit(benchmark::kMillisecond);

void DrawFrames(benchmark::State& state) {
    // The width follows from the height at 16 to 9: 720 gives 1280 and 1080 gives 1920.
    // Multiplying first keeps the whole-number division exact for both.
    const int height = int(state.range(0));
    Samples::Stage stage(Shipyard(), {height * 16 / 9, height}, &DrawOffscreen);
    Texture pixel(1, 1);
    for (auto _ : state) {
        stage.Step();
        stage.Service<Graphics>().ReadPixels(0, 0, pixel);  // waits for the driver's threads
    }
}
BENCHMARK(DrawFrames)
    ->Arg(720)
    ->Arg(1080)
    ->Name("frame of a full window, drawn")
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

void MakePicture(benchmark::State& state) {
    for (auto _ : state) {
        benchmark::DoNotOptimize(Samples::Check(Shipyard()));
        // A new stage each round, so building the window is part of the time, as are the check
        // before it and the encoding after it.
        Samples::Stage stage(Shipyard());
        DrawOffscreen(stage);
        stage.Step();
        benchmark::DoNotOptimize(EncodePng(stage.Service<Graphics>().ReadScreen(), PngColors::WithoutAlpha));
    }
}
BENCHMARK(MakePicture)
    ->Name("check a full window and make its picture")
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

/// The label names the window that takes longest.
void OpenAgain(benchmark::State& state) {
    using Utility::UI::UIManager;
    using Clock = std::chrono::steady_clock;  // the game's own stands still
    Clock::duration longest{};
    for (auto _ : state) {
        for (const Samples::Sample& sample : Samples::All()) {
            Samples::Stage stage(sample);
            const auto* const window = stage.Window().Get<Utility::UI::UIRootHandler>();
            if (!window || !window->Setting()) continue;
            // Name and data are taken while the window is still shown, because both are needed to
            // show it again after Hide.
            const UIName name = window->uiName();
            const DataPtr data = window->InitData();
            UIManager::Instance()->Hide(name);
            // Lets the hiding take effect before the clock starts, so that only Show and the step
            // after it are timed.
            stage.Step();
            const auto begin = Clock::now();
            UIManager::Instance()->Show(name, data);
            stage.Step();
            const auto passed = Clock::now() - begin;
            // A window that is not up after one step would give a time for unfinished work, so the
            // whole run ends with an error.
            if (!UIManager::Instance()->IsShow(name)) return state.SkipWithError((sample.window + " is late").c_str());
            if (passed <= longest) continue;
            longest = passed;
            state.SetLabel(sample.window + " " + sample.mode);
        }
    }
    state.counters["longest_ms"] = std::chrono::duration<double, std::milli>(longest).count();
}
// One round visits every sample. Its reported time also holds the first openings; the time of the
// slowest second opening is in longest_ms.
BENCHMARK(OpenAgain)->Name("open each window for the second time")->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Engine
