#pragma once

#include <ctime>

/// What this thread has computed so far, in milliseconds: other programs do not disturb it.
inline double ThreadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}
