#pragma once

#include <deque>
#include <memory>
#include <random>
#include <vector>

#include "engine/motion/Tween.h"

namespace Engine {

class Runtime;

/// Everything about a tween under way.
struct TweenRun {
    std::uint64_t serial = 0;  ///< 0 once it is over
    Ref<const Tracked> target;
    // What it changes: a property of the target or a number that the callback takes. A sequence changes nothing.
    const TweenProperty* property = nullptr;
    Callback<void(float)> set;
    TweenProperty::Numbers from{}, to{};
    bool endsWhenStopped = false;  ///< stopping takes the value to its end, as for a shake

    double begun = 0;
    float delay = 0, length = 0;
    int times = 1;
    Repeat repeat = Repeat::FromStart;
    bool inRealTime = false;
    Ease ease = Ease::Out;
    std::shared_ptr<const Curve> curve;
    Axes axes = Axes::All;
    bool onItsWay = false;  ///< the delay is over and `from` is known
    bool isEnding = false;

    Callback<void()> onStep, onEnd;
    bool isSequence = false;
    std::uint64_t sequence = 0;  ///< serial of the sequence that it belongs to
};

/// All tweens under way, a service of the runtime. They move on in the order in which they were started.
class Tweens {
public:
    explicit Tweens(Runtime& runtime);

    Tween Start(TweenRun run);
    TweenRun* Find(const Tween& tween);
    void Stop(TweenRun& run);
    void StopAll(const Tracked& target);
    void Complete(TweenRun& run);

    /// For shakes.
    std::minstd_rand random;

private:
    void RunFrame();
    void MoveOn(TweenRun& run);
    /// Writes the value that belongs to a part of the way, 0 to 1.
    void Write(TweenRun& run, float part);
    template <class Visit>
    void ForParts(const TweenRun& whole, std::uint64_t serial, Visit visit);

    Runtime& _runtime;
    std::deque<TweenRun> _runs;  ///< a deque, since callbacks may start tweens while others run
    std::vector<std::uint32_t> _order, _free;
};

}  // namespace Engine
