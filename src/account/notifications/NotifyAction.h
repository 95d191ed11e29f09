#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "core/types/EnumNames.h"

enum class EScheduleType : std::int32_t;
class NotificationSystem;
class ScheduleInfoBind;

/// Those that the device shows by itself; each is a row of the table Notification.
NAMED_ENUM(LocalNotification, None = 0, ShieldIsEnding = 1001, ShieldIsOver = 1002, ShipRepairComplete = 1003,
           ShipProduceComplete = 1004, ShipUpgradeComplete = 1005, PowerTowerBuildComplete = 1006,
           BuildingComplete = 1007, ResearchComplete = 1008, NewProductArrived = 1009, ArmyInShelterComeBack = 1010,
           EnergyIsFull = 1011, StaminaIsFull = 1012, ActivityOnYourMark = 1013, ActivityStart = 1014,
           ActivityIsEnding = 1015, Notification1016 = 1016, Notification1017 = 1017, Notification1018 = 1018);

/// Something that will happen.
template <class T>
struct NotificationItem {
    int id = 0;
    std::string title;    ///< goes into the text
    Core::DateTime time;  ///< on the server's clock
    T info{};             ///< what it came from
};

/// A family of notifications: a reminder ahead of each item, one at its time, or both. The device holds one of each id,
/// so of several items only the last notifies.
template <class T>
class NotifyAction {
public:
    using Item = NotificationItem<T>;
    using Push = std::function<void(NotificationSystem& system, const Item& item, Core::DateTime time)>;

    explicit NotifyAction(LocalNotification onComplete, LocalNotification onReminder = LocalNotification::None,
                          int aheadSeconds = 0)
        : notificationOnReminder(onReminder), reminderAheadSeconds(aheadSeconds), notificationOnComplete(onComplete) {}
    virtual ~NotifyAction() = default;

    LocalNotification notificationOnReminder;
    int reminderAheadSeconds;
    LocalNotification notificationOnComplete;
    std::vector<Item> notificationItems;
    /// Take the place of the usual push.
    Push notifyActionOnReminder, notifyActionOnComplete;

    virtual void ClearItems() { notificationItems.clear(); }
    void AddItem(Item item) { notificationItems.push_back(std::move(item)); }
    void RemoveItem(int id) {
        std::erase_if(notificationItems, [id](const Item& item) { return item.id == id; });
    }
    /// Replaces the first with its id, or is added.
    void UpdateItem(Item item) {
        const auto known = std::ranges::find(notificationItems, item.id, &Item::id);
        if (known == notificationItems.end()) return AddItem(std::move(item));
        *known = std::move(item);
    }

    /// Cancels the family's notifications and pushes those that lie ahead and are switched on. False without items, and
    /// when all notifications are switched off.
    virtual bool CheckAndSetLocalNotification(NotificationSystem& system);

protected:
    /// Answers whether anything may be pushed.
    bool CancelFamily(const NotificationSystem& system) const;
    /// The reminder, unless it is too late for it, and the notification itself.
    void PushFor(NotificationSystem& system, const Item& item, Core::TimeSpan left,
                 const std::vector<std::string>& opts) const;

private:
    void PushIfEnabled(NotificationSystem& system, LocalNotification id, const Push& instead, const Item& item,
                       Core::TimeSpan fromNow, const std::vector<std::string>& opts) const;
};

/// The family of one type of jobs, which goes by the time that they have left.
class ScheduleNotifyAction : public NotifyAction<std::shared_ptr<ScheduleInfoBind>> {
public:
    ScheduleNotifyAction(EScheduleType type, LocalNotification onComplete,
                         LocalNotification onReminder = LocalNotification::None, int aheadSeconds = 0)
        : NotifyAction(onComplete, onReminder, aheadSeconds), scheduleType(type) {}

    EScheduleType scheduleType;

    bool CheckAndSetLocalNotification(NotificationSystem& system) override;
};
