/*
 * Runs coroutines in steps. Awaiting never resumes anything itself: the awaiters only note in the
 * RoutineRun which frame is innermost and whether it waits, and Step resumes that frame until
 * there is a wait or nothing is left. A waiting run goes into one of three queues, and RunQueue
 * steps it again when its wait is over.
 */
#include "engine/loop/Routines.h"

#include "engine/loop/Runtime.h"

namespace Engine {

void WaitAwaiter::await_suspend(Routine::Handle waiting) const {
    RoutineRun& run = *waiting.promise().run;
    run.innermost = waiting;
    run.wait = wait;
    // Takes over the condition and frees the one before; null for the other kinds of wait.
    run.condition.reset(wait.isOver);
    run.waits = true;
}

void Routine::Awaiter::await_suspend(Handle outer) const {
    promise_type& promise = inner._frame.promise();
    promise.run = outer.promise().run;
    promise.outer = outer;
    promise.run->innermost = inner._frame;
}

void Routine::Awaiter::await_resume() const {
    // Runs as the outer routine goes on, so what the inner one threw surfaces at its co_await.
    if (const std::exception_ptr exception = inner._frame.promise().exception) std::rethrow_exception(exception);
}

void Routine::promise_type::FinalAwaiter::await_suspend(Handle finished) const noexcept {
    // The root has no outer frame, so its end leaves `innermost` null, which tells Step that the
    // routine is over.
    finished.promise().run->innermost = finished.promise().outer;
}

bool RoutineHandle::IsDone() const {
    return !_run || _run->stopped;
}

void RoutineHandle::Stop() {
    if (IsRunning()) _run->scheduler.Stop(_run);
}

void Routines::StopAll() {
    for (Queue* queue : {&_frames, &_fixedFrames, &_endsOfFrame})
        for (std::size_t i = 0; i < queue->size(); ++i) Stop((*queue)[i].run);
}

RoutineHandle Routines::Start(Routine routine, const Component* owner) {
    const auto run = std::make_shared<RoutineRun>(std::move(routine), *this, owner);
    // Must come before the first step, since the awaiters find the run through the promise.
    run->root._frame.promise().run = run.get();
    run->innermost = run->root._frame;
    // Entered before the first step, so that StopOwnedBy finds the run even when that step calls
    // it.
    if (owner) _owned[owner].push_back(run);
    Step(run);
    return RoutineHandle(run);
}

void Routines::Stop(const std::shared_ptr<RoutineRun>& run) {
    if (run->stopped) return;
    run->stopped = true;
    if (!run->stepping) End(run);  // otherwise Step ends it when the step comes back
}

void Routines::End(const std::shared_ptr<RoutineRun>& run) {
    run->stopped = true;
    if (const auto owned = _owned.find(run->owner); owned != _owned.end()) {
        std::erase(owned->second, run);
        if (owned->second.empty()) _owned.erase(owned);
    }
    // Objects inside the routine may call back in here while they are destroyed.
    const Routine ended = std::move(run->root);
}

void Routines::StopOwnedBy(const Component& owner) {
    const auto found = _owned.find(&owner);
    if (found == _owned.end()) return;
    // Taken out of the map first, because End erases from the same list that this loop would be
    // walking.
    const auto runs = std::move(found->second);
    _owned.erase(found);
    for (const auto& run : runs) Stop(run);
}

void Routines::Step(const std::shared_ptr<RoutineRun>& run) {
    run->stepping = true;
    // Repeats only for a condition that holds at once, which therefore costs no frame. Every other
    // wait leaves the loop after one round.
    do {
        run->waits = false;
        // Without a wait, an inner routine has begun or ended: go on with the innermost one.
        while (run->innermost && !run->waits) run->innermost.resume();
    } while (run->waits && !run->stopped && run->wait.what == Wait::For::Condition && Holds(*run) && !run->stopped);
    run->stepping = false;

    if (run->waits && !run->stopped) {
        Enqueue(run);
        return;
    }
    // Only the root's exception is reported here; an inner routine's has already gone to the one
    // awaiting it.
    if (!run->innermost && run->root._frame.promise().exception)
        _runtime.Guard("a routine", [&] { std::rethrow_exception(run->root._frame.promise().exception); });
    End(run);
}

void Routines::Enqueue(const std::shared_ptr<RoutineRun>& run) {
    const FrameTime& time = _runtime.Time();
    const double now = run->wait.what == Wait::For::RealSeconds ? time.realNow : time.now;
    Queue& queue = run->wait.what == Wait::For::FixedFrame   ? _fixedFrames
                   : run->wait.what == Wait::For::EndOfFrame ? _endsOfFrame
                                                             : _frames;
    // Seconds(2.5) asked for at 10.0 is over from 12.5 on. For waits without a time `seconds` is 0
    // and `until` is not read.
    queue.push_back({run, run->wait.what, now + run->wait.seconds, time.frame});
}

bool Routines::IsOver(const Waiting& waiting) const {
    const FrameTime& time = _runtime.Time();
    switch (waiting.what) {
        case Wait::For::FixedFrame:
        case Wait::For::EndOfFrame:
            return true;
        case Wait::For::Frame:
            // A routine that began to wait in frame 7 before the queue's pass is kept in that pass
            // and goes on in frame 8.
            return waiting.since != time.frame;
        case Wait::For::Seconds:
            return waiting.since != time.frame && time.now >= waiting.until;
        case Wait::For::RealSeconds:
            return waiting.since != time.frame && time.realNow >= waiting.until;
        case Wait::For::Condition:
            // Step has already asked the condition in the frame where the wait began, so it is not
            // asked twice there.
            return waiting.since != time.frame && Holds(*waiting.run);
    }
    return true;
}

bool Routines::Holds(RoutineRun& run) const {
    bool holds = true;  // a condition that fails gives nothing more to wait for
    // It belongs to the routine's step: when it stops the routine, what it refers to lasts until it is through.
    const bool wasStepping = std::exchange(run.stepping, true);
    _runtime.Guard("the condition of a routine", [&] { holds = (*run.condition)(); });
    // Put back rather than cleared, since Step calls this with `stepping` set and must keep it so.
    run.stepping = wasStepping;
    return holds;
}

void Routines::RunQueue(Queue& queue) {
    // Routines that begin to wait during the pass are added behind `present`.
    const std::size_t present = queue.size();
    std::size_t kept = 0;
    for (std::size_t i = 0; i < present; ++i) {
        // Not counting it in `kept` is enough to drop the entry.
        if (queue[i].run->stopped) continue;
        const bool isOver = IsOver(queue[i]);
        // Asked again, because the condition may have stopped its own routine; `stepping` was set
        // then, so ending it is left to this pass.
        if (isOver || queue[i].run->stopped) {
            // Moved out first, since Step may add to this queue and so move its entries in memory.
            const auto run = std::move(queue[i].run);
            run->stopped ? End(run) : Step(run);
        } else {
            // Closes the gaps in order: of four entries with 0 and 2 gone on, 1 and 3 move to 0
            // and 1, and the erase below removes places 2 and 3 while later arrivals move up.
            if (kept != i) queue[kept] = std::move(queue[i]);
            ++kept;
        }
    }
    queue.erase(queue.begin() + std::ptrdiff_t(kept), queue.begin() + std::ptrdiff_t(present));
}

void Routines::RunFrame() {
    RunQueue(_frames);
}
void Routines::RunFixedFrame() {
    RunQueue(_fixedFrames);
}
void Routines::RunEndOfFrame() {
    RunQueue(_endsOfFrame);
}

}  // namespace Engine
