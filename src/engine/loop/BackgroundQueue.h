#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/object/Callback.h"

namespace Engine {

class Runtime;

/// Work that would hold up a frame. It is done on another thread, one piece after the other in the order of asking, so
/// it must touch no objects. When the runtime ends, the piece under way is waited for and the rest is dropped.
class BackgroundQueue {
public:
    explicit BackgroundQueue(Runtime& runtime);

    /// `finish` is called in Stage::Loads of a later frame, also when the work has thrown.
    void Add(std::function<void()> work, Callback<void()> finish);

private:
    struct Piece {
        std::function<void()> work;
        Callback<void()> finish;
    };

    void Work(const std::stop_token& stop);
    void Report();

    Runtime& _runtime;
    std::mutex _lock;
    std::condition_variable_any _added;
    std::deque<Piece> _pieces;  ///< only the main thread adds and removes, which moves no other piece
    std::size_t _done = 0;      ///< of the pieces, from the front
    std::jthread _thread;
};

}  // namespace Engine
