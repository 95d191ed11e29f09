/*
 * Reads the engine clock as the time passed since its start.
 */
#include "core/types/Stopwatch.h"

#include "engine/loop/Clock.h"

namespace Core {

std::chrono::nanoseconds Stopwatch::Now() {
    return Engine::Clock::Current().SinceStart();
}

}  // namespace Core
