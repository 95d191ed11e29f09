#pragma once

#include <cstdint>
#include <string_view>

#include "engine/object/Callback.h"

/// Timers with a key and perhaps a name. The time service implements them.
class ITimers {
public:
    /// Takes the timer's key and the seconds since its last call.
    using Callback = Engine::Callback<void(std::int32_t, float)>;

    /// Calls back each time the interval (in seconds) is over, or only once. Answers the key, which is above 0, or -1
    /// when the name is taken; a timer may do without a name.
    virtual std::int32_t Schedule(std::string_view name, float interval, Callback callback, bool once) = 0;
    virtual void Unschedule(std::int32_t key) = 0;
    /// Answers the key of the timer, or -1 when there is none of this name.
    virtual std::int32_t Unschedule(std::string_view name) = 0;

protected:
    ~ITimers() = default;
};

/// The timers that components use; a service of the runtime, filled in by the time service and the application.
struct TimerSource {
    Engine::Ref<ITimers> timers;
    /// Set once the application's start-up is over. Before that there are no timers.
    bool isApplicationInitialized = false;

    ITimers* Get() const { return isApplicationInitialized ? timers.Get() : nullptr; }
};
