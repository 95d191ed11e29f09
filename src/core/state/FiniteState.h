#pragma once

#include <chrono>
#include <mutex>

#include "core/types/Stopwatch.h"

namespace Utility {

/// The state of a machine that its owner polls. T is usually an enumeration.
///
/// Anybody may ask for another state with Transit, from any thread; it holds from the owner's next Tick on. Of several
/// requests the last one counts, and one for the present state enters it again.
///
///     switch (_state.Tick()) {
///         case State::Wait:
///             if (_state.Entering()) SendQuery();
///             if (_state.Elapsed() > 10) _state.Transit(State::Failed);
///             break;
template <class T>
class FiniteState {
public:
    /// The first Tick enters the initial state.
    explicit FiniteState(T initialState) : _initialState(initialState) { Init(); }

    /// Goes back to the initial state, which the next Tick enters. Only while no other thread uses the machine.
    void Init() {
        _nextState = _prevState = _currentState = _initialState;
        _toTransit = true;
        _isEntering = false;
        _transitTime.Restart();
    }

    void Transit(T newState) {
        const std::lock_guard guard(_lock);
        _nextState = newState;
        _toTransit = true;
    }

    /// Changes to the state that was asked for and answers the present one.
    T Tick() {
        const std::lock_guard guard(_lock);
        _isEntering = _toTransit;
        if (_toTransit) {
            _transitTime.Restart();
            _toTransit = false;
            _prevState = _currentState;
            _currentState = _nextState;
        }
        return _currentState;
    }

    T Current() const { return Read(_currentState); }
    T Previous() const { return Read(_prevState); }
    /// Whether the last Tick entered the state.
    bool Entering() const { return Read(_isEntering); }
    /// Real seconds since the Tick that entered the state.
    double Elapsed() const {
        const std::lock_guard guard(_lock);
        return std::chrono::duration<double>(_transitTime.Elapsed()).count();
    }

private:
    template <class Field>
    Field Read(const Field& field) const {
        const std::lock_guard guard(_lock);
        return field;
    }

    mutable std::mutex _lock;
    T _currentState;
    const T _initialState;
    bool _isEntering;
    T _nextState;
    T _prevState;
    bool _toTransit;
    Core::Stopwatch _transitTime;
};

}  // namespace Utility
