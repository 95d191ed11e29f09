#pragma once

#include <functional>
#include <utility>

namespace GameLogic::AI {

/// Holds the state of a machine. A request takes effect at the next MoveNext, and of several the last one counts.
template <class T>
class State {
public:
    std::function<void(T)> OnStateChanged;

    explicit State(T state) : _init(state), _current(state), _new(state) {}

    T Current() const { return _current; }
    operator T() const { return _current; }
    /// Whether the last MoveNext entered the state.
    bool IsEntering() const { return _isEntering; }

    /// Asking for the current state after another one enters the current state again.
    void SetValue(T value) {
        _new = value;
        if (value != _current) _hasNewState = true;
    }

    T MoveNext() {
        _isEntering = std::exchange(_hasNewState, false);
        if (_isEntering) {
            _current = _new;
            if (OnStateChanged) OnStateChanged(_new);
        }
        return _current;
    }

    void Reset() {
        _current = _new = _init;
        _hasNewState = _isEntering = false;
    }
    void Clear() { Reset(); }

private:
    T _init, _current, _new;
    bool _hasNewState = false;
    bool _isEntering = false;
};

}  // namespace GameLogic::AI
