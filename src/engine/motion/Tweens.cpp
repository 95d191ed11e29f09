/*
 * Keeps the runs of all tweens and moves them on once a frame. Start puts a run into a free slot
 * and at the end of the order; RunFrame then leads each through MoveOn to Write, and to Complete
 * when its time is up. Callbacks may start, stop or complete tweens at any of these points, so a
 * run is marked as over by serial 0 and its slot is given back only after the frame's loop.
 */
#include "engine/motion/Tweens.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Curve.h"

namespace Engine {

namespace {

/// Serials are unique in the process, so that a handle from an earlier runtime reads as over.
std::uint64_t lastSerial = 0;

// Must give exactly 1 at the end, since Write then takes the target value without arithmetic. The
// cosine of a rounded quarter turn need not be 0, hence the special case for InSine. Out gives
// 0.75 at 0.5.
float Eased(const TweenRun& run, float part) {
    if (run.curve) return run.curve->At(part);
    switch (run.ease) {
        case Ease::Out:
            return part * (2 - part);
        case Ease::InSine:
            return part == 1 ? 1 : 1 - std::cos(part * Pi / 2);
        case Ease::Linear:
            break;
    }
    return part;
}

// A run that never had a target, such as a sequence, is not gone.
bool IsGone(const TweenRun& run) {
    return run.target.WasSet() && !run.target;
}

}  // namespace

Tweens::Tweens(Runtime& runtime) : _runtime(runtime) {
    runtime.AddStep(Stage::Motion, [this] { RunFrame(); });
}

// A reused slot gets a new serial, so old handles to it find nothing.
Tween Tweens::Start(TweenRun run) {
    run.serial = ++lastSerial;
    run.begun = _runtime.Time().now;
    std::uint32_t slot = std::uint32_t(_runs.size());
    if (_free.empty()) {
        _runs.push_back(std::move(run));
    } else {
        slot = _free.back();
        _free.pop_back();
        _runs[slot] = std::move(run);
    }
    _order.push_back(slot);
    return Tween(slot, lastSerial);
}

TweenRun* Tweens::Find(const Tween& tween) {
    const bool known = tween._serial != 0 && tween._slot < _runs.size() && _runs[tween._slot].serial == tween._serial;
    return known && !IsGone(_runs[tween._slot]) ? &_runs[tween._slot] : nullptr;
}

template <class Visit>
void Tweens::ForParts(const TweenRun& whole, std::uint64_t serial, Visit visit) {
    // The serial comes separately because Stop has already set the run's own to 0. The loop goes
    // by index, as a visit may call back and lengthen the order.
    if (!whole.isSequence) return;
    for (std::size_t i = 0; i < _order.size(); ++i)
        if (TweenRun& run = _runs[_order[i]]; run.serial != 0 && run.sequence == serial) visit(run);
}

void Tweens::Stop(TweenRun& run) {
    // Cleared before anything is written, so a callback that asks or stops again finds the tween
    // over.
    const std::uint64_t serial = std::exchange(run.serial, 0);
    if (run.endsWhenStopped) Write(run, 1);
    ForParts(run, serial, [this](TweenRun& part) { Stop(part); });
}

void Tweens::StopAll(const Tracked& target) {
    for (std::size_t i = 0; i < _order.size(); ++i)
        if (TweenRun& run = _runs[_order[i]]; run.serial != 0 && run.target.Get() == &target) Stop(run);
}

void Tweens::Complete(TweenRun& run) {
    // A callback may stop the tween on its last step, or ask for its end once more.
    const std::uint64_t serial = run.serial;
    const auto isOver = [&] { return run.serial != serial; };
    // A second call from within a callback returns here, so OnEnd cannot be called twice.
    if (std::exchange(run.isEnding, true)) return;
    ForParts(run, serial, [this](TweenRun& part) { Complete(part); });
    // Twice back and forth ends at the beginning, three times at the far end.
    const bool endsWhereItBegan = run.repeat == Repeat::BackAndForth && run.times % 2 == 0;
    if (!isOver()) Write(run, endsWhereItBegan ? 0 : 1);
    if (!isOver()) _runtime.Guard("a tween's step", run.onStep);
    if (isOver()) return;
    run.serial = 0;
    _runtime.Guard("a tween's end", run.onEnd);
}

void Tweens::Write(TweenRun& run, float part) {
    if (IsGone(run)) return;
    // Also reached when a tween is completed during its delay, so `from` is known before any
    // mixing.
    if (!run.onItsWay && run.property) run.from = run.property->read(*run.target);
    run.onItsWay = true;
    const float done = Eased(run, part);
    if (run.set) {
        // Exact at the end, whatever the rounding on the way.
        const float value = done == 1 ? run.to[0] : Mix(run.from[0], run.to[0], done);
        _runtime.Guard("a tween's number", [&] { run.set(value); });
    }
    if (!run.property) return;

    TweenProperty::Numbers value = run.to;
    if (done != 1 && run.property->isRotation) {
        const auto at = [](const TweenProperty::Numbers& numbers) { return std::bit_cast<Quaternion>(numbers); };
        value = std::bit_cast<TweenProperty::Numbers>(Slerp(at(run.from), at(run.to), done));
    } else if (done != 1) {
        for (std::size_t i = 0; i < value.size(); ++i) value[i] = Mix(run.from[i], run.to[i], done);
    }
    auto& target = const_cast<Tracked&>(*run.target);
    // Reads the other axes afresh to keep what others have written. X and Y together are 3, whose
    // bit 2 is unset, so z stays.
    if (run.axes != Axes::All) {
        const TweenProperty::Numbers now = run.property->read(target);
        for (std::size_t i = 0; i < value.size(); ++i)
            if ((int(run.axes) >> i & 1) == 0) value[i] = now[i];
    }
    _runtime.Guard("a tween's value", [&] { run.property->write(target, value); });
}

void Tweens::MoveOn(TweenRun& run) {
    const double elapsed = (run.inRealTime ? _runtime.Time().realNow : _runtime.Time().now) - run.begun - run.delay;
    if (elapsed < 0) return;
    // Without a length the turns reach `times` at once, which avoids a division by zero.
    const double turns = run.length > 0 ? elapsed / run.length : std::max(run.times, 1);
    if (run.times != Tween::Forever && turns >= run.times) {
        Complete(run);
        return;
    }
    // With a length of 0.5, 0.7 s make 1.4 turns: 0.4 of the second run, or 0.6 when that one goes
    // back.
    const double whole = std::floor(turns);
    const bool back = run.repeat == Repeat::BackAndForth && std::fmod(whole, 2) == 1;
    const std::uint64_t serial = run.serial;
    Write(run, float(back ? 1 - (turns - whole) : turns - whole));
    if (run.serial == serial) _runtime.Guard("a tween's step", run.onStep);
}

void Tweens::RunFrame() {
    // Tweens started by callbacks in this loop lie beyond this count and wait for the next frame.
    const std::size_t present = _order.size();
    for (std::size_t i = 0; i < present; ++i) {
        TweenRun& run = _runs[_order[i]];
        if (run.serial == 0) continue;
        if (IsGone(run))
            Stop(run);
        else
            MoveOn(run);
    }
    std::erase_if(_order, [this](std::uint32_t slot) {
        if (_runs[slot].serial != 0) return false;
        // Lets go of the callbacks and the curve before the slot is used again.
        _runs[slot] = {};
        _free.push_back(slot);
        return true;
    });
}

}  // namespace Engine
