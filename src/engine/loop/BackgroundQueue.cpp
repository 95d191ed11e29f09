/*
 * Runs pieces of work one by one on its own thread and calls their finishing functions from a step
 * of the runtime. Both sides share one deque, in which the first `_done` pieces await Report and
 * the rest await Work.
 */
#include "engine/loop/BackgroundQueue.h"

#include "engine/loop/Runtime.h"

namespace Engine {

BackgroundQueue::BackgroundQueue(Runtime& runtime)
    : _runtime(runtime), _thread([this](const std::stop_token& stop) { Work(stop); }) {
    runtime.AddStep(Stage::Loads, [this] { Report(); });
}

void BackgroundQueue::Add(std::function<void()> work, Callback<void()> finish) {
    const std::lock_guard guard(_lock);
    _pieces.push_back({std::move(work), std::move(finish)});
    _added.notify_one();
}

void BackgroundQueue::Work(const std::stop_token& stop) {
    std::unique_lock guard(_lock);
    while (_added.wait(guard, stop, [this] { return _done < _pieces.size(); }) && !stop.stop_requested()) {
        // The reference outlasts the unlocking, since Report removes only pieces already counted
        // in `_done`.
        const Piece& piece = _pieces[_done];
        guard.unlock();
        _runtime.Guard("work in the background", piece.work);
        guard.lock();
        ++_done;
    }
}

void BackgroundQueue::Report() {
    std::unique_lock guard(_lock);
    while (_done > 0) {
        Piece piece = std::move(_pieces.front());
        _pieces.pop_front();
        --_done;
        // Unlocked, so that `finish` may call Add.
        guard.unlock();
        _runtime.Guard("the end of work in the background", piece.finish);
        piece = {};
        guard.lock();
    }
}

}  // namespace Engine
