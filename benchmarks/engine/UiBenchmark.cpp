/*
 * Measures the user interface with 50 windows of 50 rows, built once for each benchmark by a
 * runtime that fills itself. An idle frame, a new layout after one changed text and a search for
 * the graphics under a pointer are timed separately. The last two call the service they test
 * directly, so the rest of the frame is not in their figures.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/loop/Runtime.h"
#include "engine/ui/Button.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiEvents.h"

namespace Engine {
namespace {

/// 50 windows, each with a list of 50 rows of an image, a button and a text.
struct Windows : Runtime {
    Windows() : Runtime(Clock::Mode::Stepped) {
        for (int i = 0; i < 50; ++i) {
            SceneObject& window = SceneObject::Create("window");
            window.Add<GraphicRaycaster>();
            auto& scroll = SceneObject::Create("list", &window).Add<ScrollRect>();
            SceneObject& content = SceneObject::Create("content", &scroll.GetObject());
            content.Add<VerticalLayoutGroup>();
            scroll.content = content.GetTransform().AsRect();
            // 50 windows of 50 rows make 2,500 rows. An icon, the button's image and a text in
            // each give 7,500 graphics.
            for (int row = 0; row < 50; ++row) {
                SceneObject& object = SceneObject::Create("row", &content);
                object.Add<HorizontalLayoutGroup>();
                SceneObject::Create("icon", &object).Add<Image>();
                SceneObject::Create("button", &object).Add<Button>().GetObject().Add<Image>();
                // Each row overwrites the pointer, so in the end it leads to the text in the last
                // row of the last window.
                last = &SceneObject::Create("text", &object).Add<Text>();
            }
        }
        // The windows are laid out in these frames, so the benchmarks start with nothing left to
        // do.
        Step();
        Step();
    }
    Text* last = nullptr;
};

void Idle(benchmark::State& state) {
    Windows windows;
    const CountAllocations count(state);
    for (auto _ : state) windows.Step();
}
BENCHMARK(Idle)->Name("frame with 50 unchanged windows")->Unit(benchmark::kMicrosecond);

void ChangeText(benchmark::State& state) {
    Windows windows;
    Layout& layout = windows.Service<Layout>();
    char digits[] = "00:00:00";
    for (auto _ : state) {
        // The code of the digit 0 is 48, so the first round gives 49 % 10 = 9 and the next 58 % 10
        // = 8. The digit thus runs downwards and differs in each round, which leaves the layout a
        // real change to handle.
        digits[7] = char('0' + (digits[7] + 1) % 10);
        windows.last->SetCharacters(digits);
        layout.Update();
    }
}
BENCHMARK(ChangeText)->Name("lay out a list of 50 rows after a new text")->Unit(benchmark::kMicrosecond);

void FindHits(benchmark::State& state) {
    Windows windows;
    UiEvents& events = windows.Service<UiEvents>();
    // The number of hits is taken once outside the loop; it helps to compare the two pointer
    // positions.
    state.counters["hits"] = double(events.HitsAt({float(state.range(0)), 360}).size());
    for (auto _ : state) benchmark::DoNotOptimize(events.HitsAt({float(state.range(0)), 360}).size());
}
BENCHMARK(FindHits)->Arg(10)->Arg(640)->Name("hits of a pointer among 7,500 graphics")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Engine
