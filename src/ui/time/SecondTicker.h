#pragma once

#include <cmath>

/// Ticks about once a second, from the time of the frames. A frame of several seconds ticks once.
class SecondTicker {
public:
    /// What a frame does with which exactly a second is full.
    enum class FullSecond { Ticks, Waits };

    explicit SecondTicker(FullSecond fullSecond) : _fullSecond(fullSecond) {}

    bool Ticks(float frame) {
        _gathered += frame;
        if (_fullSecond == FullSecond::Ticks ? _gathered < 1 : _gathered <= 1) return false;
        _gathered = std::fmod(_gathered, 1.0f);
        return true;
    }

private:
    const FullSecond _fullSecond;
    float _gathered = 0;
};
