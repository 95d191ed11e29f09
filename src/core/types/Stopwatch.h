#pragma once

#include <chrono>

namespace Core {

/// Measures by the engine's clock, which only tests stop, whatever the game's time does. Runs from the start.
class Stopwatch {
public:
    Stopwatch() { Restart(); }
    void Restart() { _started = Now(); }
    std::chrono::nanoseconds Elapsed() const { return Now() - _started; }

private:
    static std::chrono::nanoseconds Now();

    std::chrono::nanoseconds _started;
};

}  // namespace Core
