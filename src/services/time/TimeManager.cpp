/*
 * Derives the server's present time from one answer of the server: SetServerTime stores the
 * server's time beside the device's UTC time of that moment, and the getters and conversions add
 * or subtract the distance from that pair. OnFrame drives the timers and then looks for a change
 * of the server's day, while a routine publishes the device's local time. The object also serves
 * as root of the time groups. The round trips must be set before SetServerTime, which reads them
 * once for its correction.
 */
#include "services/time/TimeManager.h"

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TimeEvents.h"
#include "events/properties/PropertyManager.h"

namespace Utility::Time {

using CommonUtility::Debug;
using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using Core::DateTime;
using Core::TimeSpan;
using Log::LogTagEx;
using PropertyObserve::PropertyKey;

ENGINE_COMPONENT(TimeManager);

namespace {

constexpr auto Never = std::numeric_limits<std::int64_t>::min();

// Rounds towards the earlier second even before 1970: -0.5 seconds become -1, where a plain cast
// would give 0.
std::int64_t WholeSeconds(TimeSpan span) {
    return std::chrono::floor<std::chrono::seconds>(span.Duration()).count();
}

}  // namespace

void TimeManager::OnAwake() {
    PropertyManager::Instance().AddProperty(PropertyKey::LocalDateTime, _dataTime);
    PropertyManager::Instance().AddProperty(PropertyKey::ServerBuildTime, _serverBuildTime);
    _refreshTask = GetRuntime().StartRoutine(RefreshLocalTime());
    Engine::Service<TimerSource>().timers = this;
}

// The routine writes to _dataTime, a member of this object, so it must not outlive it.
void TimeManager::OnSingletonDestroy() {
    PropertyManager::Instance().RemoveProperty(PropertyKey::LocalDateTime);
    PropertyManager::Instance().RemoveProperty(PropertyKey::ServerBuildTime);
    _refreshTask.Stop();
}

Engine::Routine TimeManager::RefreshLocalTime() {
    while (true) {
        _dataTime.SetValue(DateTime::Now());
        co_await Engine::RealSeconds(0.1);
    }
}

void TimeManager::OnFrame() {
    const float seconds = GetRuntime().Time().delta;
    RunSchedulers(seconds);
    CheckDay(seconds);
}

void TimeManager::CheckDay(float seconds) {
    // Asks the optional directly, since IsServerTimeSet would log an error at each look.
    if (!_timeWhenReceivedServerTime) return;
    // Looks once for each second gone by. If a long frame brings the timer to 3.5, there are three
    // looks and 0.5 is left over.
    for (_timer += seconds; _timer > 1; _timer -= 1) {
        const DateTime now = ServerDateTimeUTC();
        if (now.Day() == _serverTime.Day()) continue;
        // Stored before the event goes out, so the next look does not report the same day again.
        // The login time restarts first as well, so that handlers already read the new
        // LoginPassTime.
        _serverTime = now;
        SetLoginTime();
        EventSystem::Instance().SendEvent(PassDayEvent::Allocate(), EventSystem::ForceNow);
    }
}

void TimeManager::SetServerTime(std::int64_t serverTime, std::int32_t timeZoneOffset, bool millisecondPrecision) {
    const auto rest = std::chrono::milliseconds(millisecondPrecision ? serverTime % 1000 : 0);
    // Seconds and milliseconds are converted apart to keep the fraction: 1500 becomes 1 second
    // plus 500 milliseconds. The quotient and the remainder share their sign, so negative times
    // add up too.
    const DateTime now = ToDateTime(millisecondPrecision ? serverTime / 1000 : serverTime) + rest + GetServerSyncTime();
    constexpr int beyondAllDates = 100'000'000;  // in hours; more would overflow before it is refused
    const TimeSpan offset = std::chrono::hours(std::clamp(timeZoneOffset, -beyondAllDates, beyondAllDates));
    _serverTime = now - offset;  // a time that is no date has thrown by now, and nothing has changed
    _timeWhenReceivedServerTime = DateTime::UtcNow();
    _serverTimeAtSync = now - CppTimeStart;
    _serverUTCTimeOffset = offset;
}

// Takes half the round trip as the answer's way back and adds the wait before it was handled. A
// latency of 80 ms and a route time of 130 ms give 40 + 50 = 90 ms.
TimeSpan TimeManager::GetServerSyncTime() const {
    // Only the part below a second counts of either span.
    const float onTheWay = float(_networkLatency.Milliseconds()) * 0.5f;
    const float waited = float((_messageRouteTime - _networkLatency).Milliseconds());
    return std::chrono::duration<float, std::milli>(onTheWay + waited);
}

bool TimeManager::IsServerTimeSet() const {
    if (!_timeWhenReceivedServerTime) Debug::LogError("you should set server time FIRST!!!", LogTagEx::Time);
    return _timeWhenReceivedServerTime.has_value();
}

DateTime TimeManager::ServerDateTime() const {
    return IsServerTimeSet() ? ToDateTime(ServerTime() + SinceSync()) : DateTime();
}

DateTime TimeManager::ServerDateTimeUTC() const {
    return IsServerTimeSet() ? ToDateTime(ServerTimeUTC() + SinceSync()) : DateTime();
}

DateTime TimeManager::ServerDateTimeWithoutSync() const {
    return ToDateTime(ServerTime() - GetServerSyncTime() + SinceSync());
}

DateTime TimeManager::ServerDateTimeToLocal() const {
    return IsServerTimeSet() ? ToLocalTime(ServerTime() + SinceSync()) : DateTime();
}

DateTime TimeManager::ToLocalTime(std::int64_t unixSeconds) const {
    if (!IsServerTimeSet()) return DateTime();
    // Moves the moment of the sync by the distance on the server's clock. If the server's time was
    // 1000 then, 1090 lies 90 seconds after the device's time of receipt.
    return _timeWhenReceivedServerTime->AddSeconds(double(unixSeconds) - ServerTime().TotalSeconds()).ToLocalTime();
}

DateTime TimeManager::ToLocalTime(TimeSpan sinceEpoch) const {
    return IsServerTimeSet() ? (*_timeWhenReceivedServerTime + (sinceEpoch - ServerTime())).ToLocalTime() : DateTime();
}

// The reverse of ToLocalTime, apart from the rounding.
std::int64_t TimeManager::ToServerTime(const DateTime& local) const {
    return IsServerTimeSet() ? WholeSeconds(local.ToUniversalTime() - *_timeWhenReceivedServerTime + ServerTime())
                             : Never;
}

std::int64_t TimeManager::ToServerTimeWithoutSync(const DateTime& local) const {
    if (!IsServerTimeSet()) return Never;
    return WholeSeconds(local.ToUniversalTime() - *_timeWhenReceivedServerTime + ServerTime() - GetServerSyncTime());
}

std::int64_t TimeManager::ToTimet(const DateTime& dateTime) {
    return (dateTime - CppTimeStart).Count() / TimeSpan::TicksPerSecond;
}

TimeSpan TimeManager::LoginPassTime() const {
    if (_timeWhenLoginTime) return DateTime::UtcNow() - *_timeWhenLoginTime;
    Debug::LogError("you should set login time FIRST!!!", LogTagEx::Time);
    return TimeSpan(Never);
}

// Counts down to the server's midnight: 22:30:00 leaves 5400 seconds, and midnight itself gives a
// full 86400.
TimeSpan TimeManager::GetResetTime() const {
    const DateTime now = ServerDateTime();
    return std::chrono::seconds(86400 - 3600 * now.Hour() - 60 * now.Minute() - now.Second());
}

DateTime TimeManager::ResetTime(int hour) const {
    // The date comes from the device, but date and hour are then read as server time and converted
    // back.
    return ToLocalTime(DateTime::Today().AddDays(1).AddHours(hour) - CppTimeStart);
}

DateTime TimeManager::ExchangeTimeUTC(int hour) const {
    const DateTime now = ServerDateTime();
    DateTime target = now.Date().AddHours(hour);
    // Exactly at the hour, today still counts. At 06:00 with hour 5, the target is 05:00 tomorrow;
    // with an offset of 8 hours that is 21:00 UTC today.
    if (now > target) target = target.AddDays(1);
    return target - ServerUTCTimeOffset();
}

// Time in the background is added on return, so a pause under way is not yet subtracted. A return
// before any pause adds nothing.
void TimeManager::OnPause(bool paused) {
    if (paused)
        _applicationPauseTime = RealSeconds();
    else if (_applicationPauseTime)
        _backgroundTotalSeconds += RealSeconds() - *_applicationPauseTime;
}

double TimeManager::RealSeconds() const {
    return std::chrono::duration<double>(GetRuntime().GetClock().SinceStart()).count();
}

float TimeManager::OperationTimeInForeground() const {
    return float(RealSeconds() - _backgroundTotalSeconds);
}

ITimeGroup::Ptr TimeManager::GetTimeGroup(std::string_view name) {
    return name == ClassName ? nullptr : _groupContainer.GetTimeGroup(name);
}

ITimeGroup::Ptr TimeManager::GetTimeGroupRecursively(std::string_view name) {
    if (name == ClassName) return nullptr;
    // This pointer shares no ownership: it refers to the root but has an empty owner, so releasing
    // it never deletes the manager.
    return name == _groupName ? Ptr(Ptr(), this) : _groupContainer.GetTimeGroupRecursively(name);
}

ITimeGroup::Ptr TimeManager::CreateTimeGroup(std::string_view name) {
    return name == ClassName ? nullptr : _groupContainer.CreateTimeGroup(name);
}

}  // namespace Utility::Time
