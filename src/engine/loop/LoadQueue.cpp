/*
 * Keeps finishing functions with the frame of their asking and runs them in a later one.
 */
#include "engine/loop/LoadQueue.h"

#include "engine/loop/Runtime.h"

namespace Engine {

LoadQueue::LoadQueue(Runtime& runtime) : _runtime(runtime) {
    runtime.AddStep(Stage::Loads, [this] { Run(); });
}

void LoadQueue::Add(std::function<void()> finish) {
    _waiting.push_back({_runtime.Time().frame, std::move(finish)});
}

void LoadQueue::Run() {
    // Frames never fall towards the back, so the first entry of this frame ends the pass, even one
    // added by a `finish`.
    while (!_waiting.empty() && _waiting.front().since < _runtime.Time().frame) {
        const auto finish = std::move(_waiting.front().finish);
        _waiting.pop_front();
        _runtime.Guard("a load", finish);
    }
}

}  // namespace Engine
