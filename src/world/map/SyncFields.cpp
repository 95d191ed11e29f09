/*
 * Answers the map records' questions about time from the server's clock and the engine's frame
 * count; the functions that need the clock check for it themselves, so they may be called before
 * it is known.
 */
#include "world/map/SyncFields.h"

#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"

std::int64_t Sync::SecondsUntil(std::int64_t time) {
    const auto now = Utility::Time::ServerNow();
    return now ? time - *now : 0;
}

double Sync::SecondsSince(std::int64_t time) {
    const Core::DateTime now = Now();
    // The smallest date is Now's sign for an unknown clock, and subtracting from it would give a
    // huge negative span.
    return now == Core::DateTime() ? 0 : (now - Utility::Time::TimeManager::ToDateTime(time)).TotalSeconds();
}

Core::DateTime Sync::Now() {
    const auto* const clock = Utility::Time::TimeManager::Instance();
    return clock ? clock->ServerDateTime() : Core::DateTime();
}

Core::DateTime Sync::LocalTime(std::int64_t time) {
    const auto* const clock = Utility::Time::TimeManager::Instance();
    return clock ? clock->ToLocalTime(time) : Core::DateTime();
}

std::uint64_t Sync::FrameCount() {
    return Engine::Runtime::Current().Time().frame;
}
