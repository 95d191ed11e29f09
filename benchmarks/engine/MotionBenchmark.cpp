/*
 * Measures frames of moving, animated and drawn objects, a thousand of a kind. Three of the
 * benchmarks keep their load constant and step it through the shared helper. The one for short
 * tweens makes its load anew in each round, because starting and ending them is what it times.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"

namespace Engine {
namespace {

void RunFrames(benchmark::State& state, Runtime& runtime) {
    // Two frames run ahead, so that work done only once for new objects stays out of the time and
    // the allocation count.
    runtime.Step();
    runtime.Step();
    const CountAllocations count(state);
    for (auto _ : state) runtime.Step();
}

void MovingTweens(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    // Each tween lasts one second but repeats forever, so none drops out however many frames are
    // run.
    for (int i = 0; i < 1'000; ++i)
        MoveLocallyTo(SceneObject::Create("object").GetTransform(), {1, 2, 3}, 1).Times(Tween::Forever);
    RunFrames(state, runtime);
}
BENCHMARK(MovingTweens)->Name("frame with 1,000 tweens")->Unit(benchmark::kMicrosecond);

void ShortTweens(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    Transform& transform = SceneObject::Create("object").GetTransform();
    runtime.Step();
    for (auto _ : state) {
        // With a duration of zero the tweens are due at once, and the step below ends them, so
        // they do not pile up from round to round.
        for (int i = 0; i < 1'000; ++i) MoveLocallyTo(transform, {1, 2, 3}, 0);
        runtime.Step();
    }
}
BENCHMARK(ShortTweens)->Name("start and end 1,000 tweens")->Unit(benchmark::kMicrosecond);

void Animators(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    const auto controller = std::make_shared<AnimatorController>();
    // Nothing here sets either condition, so the animators stay in their first state and are timed
    // while waiting to leave it.
    controller->Add("Idle", AnimationClip(1)).LeadsTo("Moving", {"moving"}).LeadsTo("Dying", {"dying"});
    for (int i = 0; i < 1'000; ++i) SceneObject::Create("ship").Add<Animator>().controller = controller;
    RunFrames(state, runtime);
}
BENCHMARK(Animators)->Name("frame with 1,000 animators")->Unit(benchmark::kMicrosecond);

void Drawing(benchmark::State& state) {
    Runtime runtime(Clock::Mode::Stepped);
    SceneObject::Create("camera").Add<Camera>();
    const auto material = std::make_shared<Material>("Lit");
    for (int i = 0; i < 1'000; ++i) {
        SceneObject& ship = SceneObject::Create("ship");
        // The depths run from 10 to 109, with ten ships at each: ship 250 stands at 60. All lie
        // straight ahead of the camera, which stays where it was created.
        ship.GetTransform().SetPosition({0, 0, float(10 + i % 100)});
        ship.Add<MeshRenderer>().SetMaterial(material);
    }
    RunFrames(state, runtime);
}
BENCHMARK(Drawing)->Name("frame with 1,000 renderers in view")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Engine
