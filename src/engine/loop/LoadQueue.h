#pragma once

#include <cstdint>
#include <deque>
#include <functional>

namespace Engine {

class Runtime;

/// Work that was asked for in one frame and is done in Stage::Loads of the next one, in the order of asking: loads that
/// finish without another thread, so that the same frames always see the same results.
class LoadQueue {
public:
    explicit LoadQueue(Runtime& runtime);

    void Add(std::function<void()> finish);

private:
    struct Waiting {
        std::uint64_t since;
        std::function<void()> finish;
    };

    void Run();

    Runtime& _runtime;
    std::deque<Waiting> _waiting;
};

}  // namespace Engine
