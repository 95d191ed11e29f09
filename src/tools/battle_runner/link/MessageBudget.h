#pragma once

#include <atomic>
#include <cstddef>
#include <memory>

namespace BattleRunnerModule {

/// The memory that what several connections receive may take together. It outlives all shares.
class MessageBudget {
public:
    explicit MessageBudget(std::size_t bytes) : _free(bytes) {}

    /// A share that gives its bytes back when it is dropped; null while there are not so many.
    std::shared_ptr<void> Take(std::size_t bytes) {
        for (std::size_t free = _free; free >= bytes;)
            if (_free.compare_exchange_weak(free, free - bytes))
                return {this, [this, bytes](void*) { _free += bytes; }};
        return nullptr;
    }

private:
    std::atomic<std::size_t> _free;
};

}  // namespace BattleRunnerModule
