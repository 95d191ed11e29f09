#pragma once

#include <atomic>
#include <memory>

namespace TableManager {

/// What a row or a table works out from loaded tables on first use, and keeps, also across reloads:
///
///     const std::vector<const UnlockSetting*>& BuildingLevelUpSetting::GetUnlockList() const {
///         return _unlocks.Get<UnlockSettings>([this] { ... });
///     }
///
/// Until the named tables are loaded it is empty, and nothing is kept. Any thread may ask.
template <class Value>
class Kept {
public:
    Kept() = default;
    Kept(const Kept&) = delete;
    Kept& operator=(const Kept&) = delete;
    ~Kept() { delete _value.load(); }

    template <class... Tables, class Make>
    const Value& Get(const Make& make) const {
        if (const Value* kept = _value.load()) return *kept;
        static const Value none{};
        if (!(Tables::GetInstance().IsLoaded() && ...)) return none;
        auto made = std::make_unique<const Value>(make());
        const Value* kept = nullptr;
        return _value.compare_exchange_strong(kept, made.get()) ? *made.release() : *kept;
    }

private:
    mutable std::atomic<const Value*> _value{};
};

}  // namespace TableManager
