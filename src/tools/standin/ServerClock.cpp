#include "tools/standin/ServerClock.h"

#include <algorithm>

#include "core/types/DateTime.h"

namespace Standin {

std::int64_t ServerClock::Now() {
    // A clock that leaps further ahead has been put right again, as in a machine that wakes up in the year 2000.
    constexpr std::int64_t longestPause = std::chrono::milliseconds(std::chrono::years(1)).count();
    const auto machine = std::int64_t((Core::DateTime::UtcNow() - Core::DateTime(1970, 1, 1)).TotalMilliseconds());
    const std::int64_t passed = machine - _machine;
    if (passed < 0 || passed > longestPause) _ahead = std::max<std::int64_t>(_ahead - passed, 0);
    _machine = machine;
    return machine + _ahead;
}

void ServerClock::Jump(std::chrono::milliseconds by) {
    Now();
    _ahead += by.count();
}

}  // namespace Standin
