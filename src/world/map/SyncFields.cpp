#include "world/map/SyncFields.h"

#include "services/time/TimeManager.h"

std::int64_t Sync::SecondsUntil(std::int64_t time) {
    const auto* const clock = Utility::Time::TimeManager::Instance();
    const std::int64_t now = clock ? clock->ToServerTime(Core::DateTime::Now()) : -1;
    return now < 0 ? 0 : time - now;
}

double Sync::SecondsSince(std::int64_t time) {
    const Core::DateTime local = LocalTime(time);
    return local == Core::DateTime() ? 0 : (Core::DateTime::Now() - local).TotalSeconds();
}

Core::DateTime Sync::LocalTime(std::int64_t time) {
    const auto* const clock = Utility::Time::TimeManager::Instance();
    return clock ? clock->ToLocalTime(time) : Core::DateTime();
}

std::uint64_t Sync::FrameCount() {
    return Engine::Runtime::Current().Time().frame;
}
