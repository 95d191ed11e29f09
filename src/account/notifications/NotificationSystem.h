#pragma once

#include <array>
#include <map>

#include "account/notifications/NotifyAction.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "protocol/messages/Forward.h"

class ActivityListUpdateEvent;
class EnergyAccumulation;
class LocalPmCmdEvent;
class PortEvent;
class StaminaAccumulation;

namespace OrvSdk {
class OrvSdkCross;
}

/// While the application is in the background or closed, the device holds notifications of what will happen to the
/// player; in the foreground it holds none. The server hears of each such change.
class NotificationSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::NotificationSystem;
    /// The server's switch for all; the ids of its own notifications follow.
    static constexpr int s_SERVER_ENABLE_ALL = 2000;
    /// The highest bit of the server's mask.
    static constexpr int s_BITARRAY_LENGTH = 63;

    using LocalNotification = ::LocalNotification;
    using Activity = std::shared_ptr<Wire::ClientActivityInfo>;

    NotificationSystem();

    // Switches. The server keeps those from 2000 to 2999, which are on and cannot be changed until it has told them;
    // the device keeps the others.
    bool IsNotifyEnable(int id) const;
    bool IsNotifyEnableAll() const;
    void SetNotifyEnable(int id, bool enableNotify);
    void SetNotifyEnableAll(bool enableNotify);
    void SendNotifyEnable();

    // What the device holds.
    void RefreshPushNotifications();
    void ResetAllNotifications();
    /// With the values for its text. Nothing happens for an id that the table lacks.
    static void UpdateLocalNotify(LocalNotification id, const Core::DateTime& time,
                                  const std::vector<std::string>& opts);
    static void CancelLocalNotify(LocalNotification id);

    // These only gather the items.
    void UpdateScheduleNotifications();
    void UpdateScheduleNotify(const std::shared_ptr<ScheduleInfoBind>& info,
                              ScheduleListChangeEvent::ActionType action);
    void UpdateStaminaFullTime();
    void UpdateEnergyFullTime();
    void UpdateActivityNotification();
    void CheckActivityNotifications(const std::vector<Activity>& activities);
    // So do these, for whoever wants to subscribe them; a refresh gathers everything anew.
    void OnScheduleChange(const ScheduleListChangeEvent& event);
    void OnEventListUpdate(const ActivityListUpdateEvent& event);
    void OnStaminaChanged() { UpdateStaminaFullTime(); }
    void OnMaxStaminaChanged() { UpdateStaminaFullTime(); }
    void OnEnergyChanged() { UpdateEnergyFullTime(); }
    void OnMaxEnergyChanged() { UpdateEnergyFullTime(); }

    Engine::Ref<OrvSdk::OrvSdkCross> sdkCross;

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;
    void OnPause(bool pauseStatus) override;
    void OnQuit() override;

private:
    using Plain = NotifyAction<std::nullptr_t>;

    void LoadSettings();
    void OnSettings(const Wire::MSG_GS2CL_UTILITY_GET_NOTIFICATION_SETTING_RESPONSE& response);
    void OnSettingsSent(const Wire::MSG_GS2CL_UTILITY_SET_NOTIFICATION_SETTING_RESPONSE& response);
    void OnPortEvent(const PortEvent& event);
    void OnPmCommand(const LocalPmCmdEvent& event);
    void ReportStatus();

    NotifyAction<Activity> activityPreparation{LocalNotification::ActivityStart, LocalNotification::ActivityOnYourMark};
    NotifyAction<Activity> activityExecution{LocalNotification::None, LocalNotification::ActivityIsEnding};
    NotifyAction<const StaminaAccumulation*> staminaNotification{LocalNotification::StaminaIsFull};
    NotifyAction<const EnergyAccumulation*> energyNotification{LocalNotification::EnergyIsFull};
    Plain portNotification{LocalNotification::NewProductArrived};
    Plain idleNotification23{LocalNotification::Notification1016};
    Plain idleNotification47{LocalNotification::Notification1017};
    Plain idleNotification71{LocalNotification::Notification1018};
    std::array<ScheduleNotifyAction, 8> scheduleNotifyActions;
    std::map<EScheduleType, ScheduleNotifyAction*> scheduleNotifyMap;

    std::map<int, bool> _enableDict;  ///< the server's switches
    bool _isInBackground = false;
    bool _readyToNotifyStatus = false;  ///< a report waits for the next connection
};
