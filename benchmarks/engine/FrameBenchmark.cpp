/*
 * Measures the engine's bare frame under many objects or routines that do next to nothing, so the
 * figures show the cost of the loop itself. The frame benchmarks fill a runtime and share one
 * helper that steps it; the last one switches a small tree off and on without running frames.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

namespace Engine {
namespace {

class Passive : public Component {};
ENGINE_COMPONENT(Passive);
class Active : public Component {
    // This keeps the compiler from treating the call as empty. The passive class overrides
    // nothing, so the gap between the two results is the price of being called.
    void OnFrame() override { benchmark::DoNotOptimize(this); }
};
ENGINE_COMPONENT(Active);

Routine WaitLong() {
    // No benchmark lasts this long in stepped time, so the routines stay waiting and their number
    // does not fall.
    co_await Seconds(1e9);
}

void RunFrames(benchmark::State& state, Runtime& runtime) {
    // The first frame also meets everything that was just created, so it runs before the count and
    // the timing.
    runtime.Step();
    const CountAllocations count(state);
    for (auto _ : state) runtime.Step();
}

template <class T>
void Frame(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    SceneObject& root = SceneObject::Create("root");
    for (int i = 0; i < 100'000; ++i) SceneObject::Create("object", &root).Add<T>();
    RunFrames(state, runtime);
}
BENCHMARK(Frame<Passive>)->Name("frame with 100,000 passive components")->Unit(benchmark::kMicrosecond);
BENCHMARK(Frame<Active>)->Name("frame with 100,000 stepping components")->Unit(benchmark::kMicrosecond);

void WaitingRoutines(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    for (int i = 0; i < 10'000; ++i) runtime.StartRoutine(WaitLong());
    RunFrames(state, runtime);
}
BENCHMARK(WaitingRoutines)->Name("frame with 10,000 waiting routines")->Unit(benchmark::kMicrosecond);

void Toggle(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    SceneObject& root = SceneObject::Create("root");
    for (int i = 0; i < 50; ++i) SceneObject::Create("row", &root).Add<Active>();
    for (auto _ : state) {
        // Each round leaves the root active again, so the next one starts from the same state.
        root.SetActive(false);
        root.SetActive(true);
    }
}
BENCHMARK(Toggle)->Name("switch 50 objects off and on")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Engine
