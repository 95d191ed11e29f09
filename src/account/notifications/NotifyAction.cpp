#include "account/notifications/NotifyAction.h"

#include "account/notifications/NotificationSystem.h"
#include "account/sdk/OrvSdkCross.h"
#include "jobs/schedules/ScheduleInfoBind.h"

template <class T>
bool NotifyAction<T>::CancelFamily(const NotificationSystem& system) const {
    for (const LocalNotification id : {notificationOnReminder, notificationOnComplete})
        if (id != LocalNotification::None) NotificationSystem::CancelLocalNotify(id);
    return !notificationItems.empty() && system.sdkCross && system.sdkCross->IsNotifyEnableAll();
}

template <class T>
void NotifyAction<T>::PushIfEnabled(NotificationSystem& system, LocalNotification id, const Push& instead,
                                    const Item& item, Core::DateTime time, const std::vector<std::string>& opts) const {
    if (id == LocalNotification::None || !system.sdkCross->IsNotifyEnable(int(id))) return;
    if (instead) return instead(system, item, time);
    NotificationSystem::UpdateLocalNotify(id, time, opts);
}

template <class T>
bool NotifyAction<T>::CheckAndSetLocalNotification(NotificationSystem& system) {
    if (!CancelFamily(system)) return false;
    const Core::DateTime now = Core::DateTime::Now();
    for (const Item& item : notificationItems) {
        if (item.time <= now) continue;
        if (const Core::DateTime time = item.time.AddSeconds(-reminderAheadSeconds); time > now)
            PushIfEnabled(system, notificationOnReminder, notifyActionOnReminder, item, time, {item.title});
        PushIfEnabled(system, notificationOnComplete, notifyActionOnComplete, item, item.time, {item.title});
    }
    return true;
}

bool ScheduleNotifyAction::CheckAndSetLocalNotification(NotificationSystem& system) {
    if (!CancelFamily(system)) return false;
    const auto after = [now = Core::DateTime::UtcNow()](double seconds) {
        return now.AddSeconds(seconds).ToLocalTime();
    };
    for (const Item& item : notificationItems) {
        const auto left = double(item.info->RemainingTime());
        if (left > reminderAheadSeconds)
            PushIfEnabled(system, notificationOnReminder, notifyActionOnReminder, item,
                          after(left - reminderAheadSeconds), {});
        PushIfEnabled(system, notificationOnComplete, notifyActionOnComplete, item, after(left), {});
    }
    return true;
}

template class NotifyAction<std::nullptr_t>;
template class NotifyAction<const EnergyAccumulation*>;
template class NotifyAction<const StaminaAccumulation*>;
template class NotifyAction<NotificationSystem::Activity>;
template class NotifyAction<std::shared_ptr<ScheduleInfoBind>>;
