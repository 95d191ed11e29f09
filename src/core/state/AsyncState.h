#pragma once

#include <algorithm>
#include <map>

namespace Utility {

/// Tells when a group of asynchronous steps is done. Add a step before it starts, since it may end at once.
/// Main thread only.
template <class T>
class AsyncState {
public:
    /// A step that is there keeps its state.
    void AddState(const T& t) {
        _stateDict.try_emplace(t, false);
        _isFinished = false;
    }
    /// A step that was never added is passed over.
    void FinishState(const T& t) {
        if (const auto found = _stateDict.find(t); found != _stateDict.end()) found->second = true;
        _isFinished = std::ranges::all_of(_stateDict, [](const auto& state) { return state.second; });
    }
    void Reset() {
        _stateDict.clear();
        _isFinished = true;
    }
    bool IsFinished() const { return _isFinished; }

private:
    std::map<T, bool> _stateDict;
    bool _isFinished = true;
};

}  // namespace Utility
