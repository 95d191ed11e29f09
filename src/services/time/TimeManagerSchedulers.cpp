/*
 * Keeps repeating and one-time timers in a list and runs those that are due. Schedule enters a
 * timer under a new key and, if it has one, its name; RunSchedulers hands the passed time to each
 * through Run. The list, both dictionaries and the cursor _nextScheduler change together in
 * Unschedule, so a callback may cancel its own timer or another one during a pass.
 */
#include <cmath>

#include "engine/loop/Runtime.h"
#include "services/time/TimeManager.h"

namespace Utility::Time {

using Utility::MemoryManagement::Counted;

Counted<TimeManager::Scheduler> TimeManager::Scheduler::Allocate(std::string_view name, std::int32_t key,
                                                                 float interval, Callback func, bool once) {
    auto scheduler = RefCountedObject::Allocate();
    scheduler->Name = name;
    scheduler->Key = key;
    scheduler->Interval = interval;
    scheduler->Func = std::move(func);
    scheduler->Once = once;
    // A pooled object may carry the time of its last use, so the count starts afresh like the
    // other fields.
    scheduler->ElapsedTime = 0;
    return scheduler;
}

bool TimeManager::Scheduler::Tick(float seconds) {
    ElapsedTime += seconds;
    return ElapsedTime >= Interval;
}

void TimeManager::Scheduler::BeginNext() {
    // With interval 2 and 7 elapsed, 5 remain, then 5 - 2 * 2 = 1. With 4 elapsed, 2 remain and
    // the next Tick is due at once. The check for a positive interval keeps the division from
    // zero.
    ElapsedTime -= Interval;
    // Intervals that were missed are not made up for; a rest of exactly one interval still counts.
    if (Interval > 0 && ElapsedTime > Interval) ElapsedTime -= Interval * std::trunc(ElapsedTime / Interval);
}

std::int32_t TimeManager::Schedule(std::string_view scheduleName, float interval, Callback callback, bool once) {
    // A name in use is refused before a key is spent. Timers without a name never collide.
    if (!scheduleName.empty() && _nameToSchedulerIdDic.contains(scheduleName)) return -1;
    const std::int32_t key = ++_increaseKey;
    _keyToschedulerDic[key] =
        _schedulers.AddLast(Scheduler::Allocate(scheduleName, key, interval, std::move(callback), once));
    if (!scheduleName.empty()) _nameToSchedulerIdDic.insert_or_assign(std::string(scheduleName), key);
    return key;
}

void TimeManager::Unschedule(std::int32_t key) {
    const auto found = _keyToschedulerDic.find(key);
    if (found == _keyToschedulerDic.end()) return;
    const SchedulerList::Node node = found->second;
    // Holds the timer beyond its removal from the list, since its name and callback are still
    // needed below.
    const Counted<Scheduler> scheduler = std::exchange(*node, nullptr);
    // RunSchedulers would otherwise go on from a removed node.
    if (node == _nextScheduler) ++_nextScheduler;
    _schedulers.Remove(node);
    _keyToschedulerDic.erase(found);
    _nameToSchedulerIdDic.erase(scheduler->Name);
    scheduler->Func = nullptr;  // the pool shall not keep what it holds
}

std::int32_t TimeManager::Unschedule(std::string_view scheduleName) {
    const auto found = _nameToSchedulerIdDic.find(scheduleName);
    if (found == _nameToSchedulerIdDic.end()) return -1;
    const std::int32_t key = found->second;
    Unschedule(key);
    return key;
}

void TimeManager::RunSchedulers(float seconds) {
    _nextScheduler = _schedulers.begin();
    while (_nextScheduler != _schedulers.end()) {
        // The cursor moves on before the callback runs, and the counted copy keeps the timer alive
        // if that callback cancels it.
        const Counted<Scheduler> scheduler = *_nextScheduler++;
        Run(*scheduler, seconds);
    }
}

void TimeManager::Run(Scheduler& scheduler, float seconds) {
    if (!scheduler.Tick(seconds)) return;
    const std::int32_t key = scheduler.Key;
    const bool isLast = scheduler.Once || !scheduler.Func;
    GetRuntime().Guard("a timer", [&] { scheduler.Func(key, scheduler.ElapsedTime); });
    // The callback may have cancelled this timer; there is no next period then.
    if (!_keyToschedulerDic.contains(key)) return;
    scheduler.BeginNext();
    if (isLast) Unschedule(key);
}

}  // namespace Utility::Time
