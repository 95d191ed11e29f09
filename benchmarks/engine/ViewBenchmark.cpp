/*
 * Measures the view side of the engine on a flat grid of objects: whole frames with a camera and a
 * touch, and single ray casts against boxes without any frame.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"
#include "engine/view/MeshRenderer.h"

namespace Engine {
namespace {

template <class T>
void Scatter(int count) {
    // Rows are 100 objects long, one unit apart: object 250 stands at x 50, z 2.
    for (int i = 0; i < count; ++i)
        SceneObject::Create("object").Add<T>().GetTransform().SetPosition({float(i % 100), 0, float(i / 100)});
}

void Visible(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    Scatter<MeshRenderer>(10'000);
    SceneObject::Create("camera").Add<Camera>().GetTransform().SetPosition({50, 20, -10});
    Input& input = runtime.Service<Input>();
    // The finger is never lifted, so the measured frames all have a touch to deal with.
    input.TouchDown(0, {1, 1});
    for (int i = 0; i < 3; ++i) runtime.Step();
    const CountAllocations count(state);
    for (auto _ : state) runtime.Step();
}
BENCHMARK(Visible)->Name("frame with 10,000 renderers, a camera and a finger")->Unit(benchmark::kMicrosecond);

void Cast(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    Scatter<BoxCollider>(1000);
    const Colliders& colliders = runtime.Service<Colliders>();
    // The ray falls one unit for each unit forward, so from height 10 it comes down at x 50, z 0,
    // where object 50 stands.
    const Ray ray{{50, 10, -10}, Normalized(Vector3(0, -1, 1))};
    for (auto _ : state) benchmark::DoNotOptimize(colliders.RayCast(ray));
}
BENCHMARK(Cast)->Name("ray cast against 1,000 boxes")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Engine
