#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/render/Graphics.h"
#include "engine/render/Picture.h"
#include "opengl/Offscreen.h"
#include "samples/Sample.h"

namespace Engine {
namespace {

/// The window with every part of the kit.
const Samples::Sample& Shipyard() {
    return *std::ranges::find(Samples::All(), "shipyard", &Samples::Sample::mode);
}

class CountingDevice final : public GraphicsDevice {
public:
    bool Supports(RenderTexture::Format) const override { return true; }
    void Run(const GraphicsOrder& order) override { draws += std::holds_alternative<DrawBatch>(order); }
    void Read(const Texture*, int, int, Texture&) override {}

    int draws = 0;
};

void Collect(benchmark::State& state) {
    Samples::Stage stage(Shipyard());
    Graphics& graphics = stage.Service<Graphics>();
    graphics.SetDevice(std::make_unique<CountingDevice>());
    stage.Step();
    state.counters["draws"] = static_cast<CountingDevice&>(graphics.Device()).draws;
    const CountAllocations count(state);
    for (auto _ : state) stage.Step();
}
BENCHMARK(Collect)->Name("frame of a full window, up to its orders")->Unit(benchmark::kMillisecond);

void DrawFrames(benchmark::State& state) {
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

}  // namespace
}  // namespace Engine
