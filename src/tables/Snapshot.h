#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

namespace TableManager {

/// What a table works out from its rows on first use, and anew after each load:
///
///     static const Levels& GetLevels() { return GetInstance()._levels.Get([] { ... }); }
///     void OnReload() override { _levels.Drop(); }
///
/// What was handed out stays good for ever and never changes. Any thread may ask.
template <class Value>
class Snapshot {
public:
    /// When `make` throws, nothing is kept, and the next use tries again.
    template <class Make>
    const Value& Get(const Make& make) const {
        if (const Value* current = _current.load(std::memory_order_acquire)) return *current;
        const std::lock_guard guard(_making);
        if (const Value* current = _current.load(std::memory_order_relaxed)) return *current;
        const Value& made = *_all.emplace_back(std::shared_ptr<const Value>(new Value(make())));
        _current.store(&made, std::memory_order_release);
        return made;
    }
    void Drop() { _current.store(nullptr); }

private:
    mutable std::atomic<const Value*> _current{};
    mutable std::mutex _making;
    mutable std::vector<std::shared_ptr<const Value>> _all;
};

}  // namespace TableManager
