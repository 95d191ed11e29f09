#pragma once

#include <optional>
#include <unordered_map>

#include "core/memory/LinkedListPool.h"
#include "core/memory/RefCountedObject.h"
#include "core/singleton/Singleton.h"
#include "core/types/DateTime.h"
#include "engine/loop/Routine.h"
#include "engine/object/ShortLived.h"
#include "events/component/ITimers.h"
#include "events/properties/SubscribableField.h"
#include "services/time/TimeGroup.h"

namespace Utility::Time {

/// The game's clock. It knows the server's time from the last answer of the server, converts between clocks, runs
/// timers and is the root of the time groups.
///
/// Three clocks are told apart: the device's local one, the server's, and the server's in UTC. The server's go on with
/// the device's, so a player who changes the device's clock changes them until the next answer. Unix seconds count on
/// the server's clock.
///
/// Before the first answer the server's times are logged as errors and read as the smallest value of their type.
class TimeManager : public Singleton<TimeManager>, public ITimers, public ITimeGroup {
public:
    static constexpr std::string_view ClassName = "TimeManager";
    /// Where server times and Unix seconds begin.
    static constexpr Core::DateTime CppTimeStart = Core::DateTime::FromUnixSeconds(0);

    // Setting the clock. The two round trips come first, since the server's time is corrected by them.
    /// Until the answer was handled.
    void SetMessageRouteTime(Core::TimeSpan time) { _messageRouteTime = time; }
    /// Until the answer reached the device.
    void SetNetworkLatency(Core::TimeSpan latency) { _networkLatency = latency; }
    /// In milliseconds or seconds since 1970 on the server's clock, whose zone is given in hours.
    void SetServerTime(std::int64_t serverTime, std::int32_t timeZoneOffset, bool millisecondPrecision);
    /// The player has logged in now.
    void SetLoginTime() { _timeWhenLoginTime = Core::DateTime::UtcNow(); }
    void SetServerBuildTime(std::int64_t unixSeconds) { _serverBuildTime.SetValue(ToDateTime(unixSeconds)); }

    // As they were when the server's time was set, since 1970.
    Core::TimeSpan ServerTime() const { return _serverTimeAtSync; }
    Core::TimeSpan ServerTimeUTC() const { return _serverTimeAtSync - _serverUTCTimeOffset; }
    Core::TimeSpan ServerUTCTimeOffset() const { return _serverUTCTimeOffset; }

    // Now.
    Core::DateTime ServerDateTime() const;
    Core::DateTime ServerDateTimeUTC() const;
    /// Without the correction by the round trips. Throws when the server's time was never set.
    Core::DateTime ServerDateTimeWithoutSync() const;
    Core::DateTime ServerDateTimeToLocal() const;
    /// How old the server's time was when it was handled.
    Core::TimeSpan GetServerSyncTime() const;
    /// Since the login, or since the server's day changed.
    Core::TimeSpan LoginPassTime() const;
    /// Seconds since the start without those in the background.
    float OperationTimeInForeground() const;

    // Conversions.
    /// To the device's clock.
    Core::DateTime ToLocalTime(std::int64_t unixSeconds) const;
    Core::DateTime ToLocalTime(Core::TimeSpan sinceEpoch) const;
    /// To whole Unix seconds, rounded down.
    std::int64_t ToServerTime(const Core::DateTime& local) const;
    std::int64_t ToServerTimeWithoutSync(const Core::DateTime& local) const;
    static Core::DateTime ToDateTime(Core::TimeSpan sinceEpoch) { return CppTimeStart + sinceEpoch; }
    static Core::DateTime ToDateTime(std::int64_t unixSeconds) { return Core::DateTime::FromUnixSeconds(unixSeconds); }
    /// To Unix seconds as if the date were universal.
    static std::int64_t ToTimet(const Core::DateTime& dateTime);
    /// The same for a date on the device's clock.
    static std::int64_t ToTimetUTC(const Core::DateTime& dateTime) { return ToTimet(dateTime.ToUniversalTime()); }

    // Moments of the day, by hours from 0 to 23 on the server's clock.
    /// What is left of the server's day.
    Core::TimeSpan GetResetTime() const;
    /// When it is that hour on the day after the device's today; on the device's clock.
    Core::DateTime ResetTime(int hour) const;
    /// When it is that hour next; on the server's UTC clock.
    Core::DateTime ExchangeTimeUTC(int hour) const;

    // Timers. They count scaled seconds and are called in the order in which they were added, at most once a frame.
    std::int32_t Schedule(float interval, Callback callback, bool once) {
        return Schedule({}, interval, std::move(callback), once);
    }
    std::int32_t Schedule(std::string_view scheduleName, float interval, Callback callback, bool once) override;
    void Unschedule(std::int32_t key) override;
    std::int32_t Unschedule(std::string_view scheduleName) override;

    // The root of the time groups, whose scale is always 1.
    float GlobalTimeScale() const { return TimeScale(); }
    const std::string& GroupName() const override { return _groupName; }
    bool IsRootTimeGroup() const override { return true; }
    ITimeGroup* GetPrarentTimeGroup() const override { return nullptr; }
    /// The name of this class is never found, nor can a group be created under it.
    Ptr GetTimeGroup(std::string_view name) override;
    /// The root itself, under its empty name, is not kept alive by the result.
    Ptr GetTimeGroupRecursively(std::string_view name) override;
    Ptr CreateTimeGroup(std::string_view name) override;
    Ptr GetOrCreateTimeGroup(std::string_view name) override { return _groupContainer.GetOrCreateTimeGroup(name); }
    bool RemoveTimeGroup(std::string_view name) override { return _groupContainer.RemoveTimeGroup(name); }
    bool RemoveFromPrarentTimeGroup() override { return false; }
    void SetPrarentTimeGroup(ITimeGroup*) override {}
    float TimeScale() const override { return _timeScaleContainer.TimeScale(); }
    void SetTimeScale(float) override {}
    TimeScaleListenerPtr AddTimeScaleChangedCallback(OnTimeScaleChanged callback) override {
        return _timeScaleContainer.AddTimeScaleChangedCallback(std::move(callback));
    }
    void AddTimeScaleChangeListner(TimeScaleListenerPtr listener) override {
        _timeScaleContainer.AddTimeScaleChangeListner(std::move(listener));
    }
    void RemoveTimeScaleChangeListner(const TimeScaleListenerPtr& listener) override {
        _timeScaleContainer.RemoveTimeScaleChangeListner(listener);
    }

    void OnFrame() override;
    void OnPause(bool paused) override;

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    class Scheduler final : public Utility::MemoryManagement::RefCountedObject<Scheduler> {
    public:
        static constexpr int ReserveSize = 50;

        static Utility::MemoryManagement::Counted<Scheduler> Allocate(std::string_view name, std::int32_t key,
                                                                      float interval, Callback func, bool once);
        /// Lets time pass. True when the interval is over.
        bool Tick(float seconds);
        /// Keeps what has passed of the next interval.
        void BeginNext();

        std::string Name;
        std::int32_t Key = 0;
        float Interval = 0;
        Callback Func;
        bool Once = false;
        float ElapsedTime = 0;  ///< since the last call
    };
    using SchedulerList = LinkedListPool<Utility::MemoryManagement::Counted<Scheduler>>;

    /// Logs an error when it is not.
    bool IsServerTimeSet() const;
    Core::TimeSpan SinceSync() const { return Core::DateTime::UtcNow() - _timeWhenReceivedServerTime.value(); }
    double RealSeconds() const;

    Engine::Routine RefreshLocalTime();
    void RunSchedulers(float seconds);
    void Run(Scheduler& scheduler, float seconds);
    void CheckDay(float seconds);

    std::optional<double> _applicationPauseTime;  ///< in real seconds since the start
    double _backgroundTotalSeconds = 0;

    const std::string _groupName;
    TimeGroupContainer _groupContainer{*this};
    TimeScaleContainer _timeScaleContainer;

    Core::TimeSpan _networkLatency, _messageRouteTime;
    // Set together.
    /// On the device's clock, but in UTC, since the local one jumps twice a year.
    std::optional<Core::DateTime> _timeWhenReceivedServerTime;
    Core::TimeSpan _serverTimeAtSync{std::numeric_limits<std::int64_t>::min()};
    Core::TimeSpan _serverUTCTimeOffset;

    std::optional<Core::DateTime> _timeWhenLoginTime;  ///< on the same clock
    Core::DateTime _serverTime;                        ///< in UTC; its day is the one that is known to the game
    float _timer = 0;                                  ///< towards the next look at the day

    SchedulerList _schedulers;
    SchedulerList::Node _nextScheduler = _schedulers.end();  ///< in the pass under way
    std::pmr::unordered_map<std::int32_t, SchedulerList::Node> _keyToschedulerDic{&Engine::ShortLivedMemory()};
    Core::OrderedMap<std::string, std::int32_t> _nameToSchedulerIdDic;
    std::int32_t _increaseKey = 0;

    CommonUtility::EventSystem::SubscribableField<Core::DateTime> _dataTime, _serverBuildTime;
    Engine::RoutineHandle _refreshTask;
};

}  // namespace Utility::Time
