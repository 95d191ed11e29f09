#pragma once

#include <functional>

#include "battle/memory/BattleMemory.h"

namespace GameLogic {

template <class T>
struct BlendValue {
    T value{};
    float weight = 0;
};

/// The last few weighted values. Its owner hears of each that enters or leaves, and so keeps a moving average.
template <class T>
class BlendValueQueue {
public:
    using Callback = std::function<void(BlendValueQueue&, const BlendValue<T>&)>;

    explicit BlendValueQueue(MemorySource memory = {}) : requests(memory) {}

    int queueMaxCount = 10;
    BlendValue<T> blendVector;  ///< the owner's running sum
    Callback onAddBlendVector, onRemoveBlendVector;

    int Count() const { return int(requests.size()); }

    /// At most one value leaves, after the new one has entered.
    void AddBlendVector(const BlendValue<T>& value) {
        requests.push_back(value);
        if (onAddBlendVector) onAddBlendVector(*this, value);
        if (Count() > queueMaxCount) RemoveOldest();
    }
    void Clear() {
        while (!requests.empty()) RemoveOldest();
    }

private:
    void RemoveOldest() {
        const BlendValue<T> oldest = std::move(requests.front());
        requests.erase(requests.begin());
        if (onRemoveBlendVector) onRemoveBlendVector(*this, oldest);
    }

    BattleList<BlendValue<T>> requests;  ///< oldest first
};

}  // namespace GameLogic
