#include "services/time/WireDate.h"

#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"

namespace Utility::Time {

std::int64_t WireTimeNow() {
    return TimeManager::ToTimet(TimeManager::Instance()->ServerDateTime()) - WireTimeStart;
}

Core::DateTime LocalTimeOf(std::int64_t wireTime) {
    return TimeManager::Instance()->ToLocalTime(WireTimeStart + wireTime);
}

std::int64_t WireTimeOf(Core::DateTime localTime) {
    return std::max<std::int64_t>(TimeManager::Instance()->ToServerTime(localTime), 0) - WireTimeStart;
}

}  // namespace Utility::Time
