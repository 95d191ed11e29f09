#pragma once

#include <cmath>

/// Ticks about once in each interval, by the time of the frames. A frame of several intervals ticks once.
class Ticker {
public:
    /// What a frame does with which exactly an interval is full.
    enum class FullInterval { Ticks, Waits };

    explicit Ticker(float seconds, FullInterval full = FullInterval::Ticks) : _seconds(seconds), _full(full) {}

    bool Ticks(float frame) {
        _gathered += frame;
        if (_full == FullInterval::Ticks ? _gathered < _seconds : _gathered <= _seconds) return false;
        _gathered = std::fmod(_gathered, _seconds);
        return true;
    }

private:
    const float _seconds;
    const FullInterval _full;
    float _gathered = 0;
};
