/*
 * Turns gathered items into pushes on the device, or into calls of a callback set in their place.
 * A family first cancels its own notifications, then goes through its items: the general version
 * compares their times with the server's clock, the one for schedules asks each for its time left.
 * CancelFamily must have answered true before anything is pushed, since the later steps use
 * sdkCross without testing it.
 */
#include "account/notifications/NotifyAction.h"

#include "account/notifications/NotificationSystem.h"
#include "account/sdk/OrvSdkCross.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "services/time/TimeManager.h"

template <class T>
bool NotifyAction<T>::CancelFamily(const NotificationSystem& system) const {
    for (const LocalNotification id : {notificationOnReminder, notificationOnComplete})
        if (id != LocalNotification::None) NotificationSystem::CancelLocalNotify(id);
    return !notificationItems.empty() && system.sdkCross && system.sdkCross->IsNotifyEnableAll();
}

template <class T>
void NotifyAction<T>::PushIfEnabled(NotificationSystem& system, LocalNotification id, const Push& instead,
                                    const Item& item, Core::TimeSpan fromNow,
                                    const std::vector<std::string>& opts) const {
    if (id == LocalNotification::None || !system.sdkCross->IsNotifyEnable(int(id))) return;
    // The time left was not measured on this clock; adding it to UtcNow keeps a difference from
    // the server's clock out of the result.
    const Core::DateTime time = Core::DateTime::UtcNow() + fromNow;
    if (instead) return instead(system, item, time);
    NotificationSystem::UpdateLocalNotify(id, time, opts);
}

template <class T>
void NotifyAction<T>::PushFor(NotificationSystem& system, const Item& item, Core::TimeSpan left,
                              const std::vector<std::string>& opts) const {
    const Core::TimeSpan ahead = std::chrono::seconds(reminderAheadSeconds);
    // With a lead of 600 and 900 seconds left, the reminder comes in 300 and the other in 900;
    // with 500 left the reminder is dropped.
    if (left > ahead) PushIfEnabled(system, notificationOnReminder, notifyActionOnReminder, item, left - ahead, opts);
    PushIfEnabled(system, notificationOnComplete, notifyActionOnComplete, item, left, opts);
}

template <class T>
bool NotifyAction<T>::CheckAndSetLocalNotification(NotificationSystem& system) {
    if (!CancelFamily(system)) return false;
    const Core::DateTime now = Utility::Time::TimeManager::Instance()->ServerDateTime();
    for (const Item& item : notificationItems)
        if (item.time > now) PushFor(system, item, item.time - now, {item.title});
    return true;
}

bool ScheduleNotifyAction::CheckAndSetLocalNotification(NotificationSystem& system) {
    if (!CancelFamily(system)) return false;
    for (const Item& item : notificationItems)
        PushFor(system, item, Core::TimeSpan::FromSeconds(double(item.info->RemainingTime())), {});
    return true;
}

// The template bodies are defined here and not in the header, so a family with another T needs its
// own line.
template class NotifyAction<std::nullptr_t>;
template class NotifyAction<const EnergyAccumulation*>;
template class NotifyAction<const StaminaAccumulation*>;
template class NotifyAction<NotificationSystem::Activity>;
template class NotifyAction<std::shared_ptr<ScheduleInfoBind>>;
