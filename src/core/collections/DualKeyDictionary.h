#pragma once

#include <map>
#include <stdexcept>
#include <utility>

/// A map whose keys are pairs.
template <class TFirstKey, class TSecondKey, class TValue>
class DualKeyDictionary : public std::map<std::pair<TFirstKey, TSecondKey>, TValue> {
public:
    /// Throws std::invalid_argument when the pair is there.
    void Add(const TFirstKey& first, const TSecondKey& second, TValue value) {
        if (!this->try_emplace({first, second}, std::move(value)).second)
            throw std::invalid_argument("The map has this pair of keys already");
    }
    bool ContainsKey(const TFirstKey& first, const TSecondKey& second) const { return this->contains({first, second}); }
    void Remove(const TFirstKey& first, const TSecondKey& second) { this->erase({first, second}); }
    /// Null when the pair is missing.
    const TValue* TryGetValue(const TFirstKey& first, const TSecondKey& second) const {
        const auto found = this->find({first, second});
        return found == this->end() ? nullptr : &found->second;
    }
};
