#include "core/types/Stopwatch.h"

#include "engine/loop/Runtime.h"

namespace Core {

std::chrono::nanoseconds Stopwatch::Now() {
    return Engine::Runtime::Current().GetClock().SinceStart();
}

}  // namespace Core
