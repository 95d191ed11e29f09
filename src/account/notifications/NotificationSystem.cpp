/*
 * Fills the device with local notifications when the application pauses or quits, and empties it
 * on attaching and on return to the foreground. Schedules, stamina, energy and activities are
 * gathered into NotifyAction families, which work out the times and hand them to UpdateLocalNotify
 * for the SDK. Gathering has to come before pushing, since a family pushes only the items that it
 * holds. The switches take a second path: _enableDict mirrors the server's mask, is rebuilt by
 * OnSettings and goes back whole after a change, while ids outside the server's range are left to
 * the SDK.
 */
#include "account/notifications/NotificationSystem.h"

#include "account/notifications/NotificationSettingsEvent.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "items/PortEvent.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/player/ActivitySettings.h"
#include "tables/player/NotificationSettings.h"
#include "world/buffs/CapitalBuffSystem.h"

using Core::DateTime;
using Utility::Time::ServerTimeOf;

REGISTER_SUBSYSTEM(NotificationSystem);

namespace {

constexpr int ReminderSeconds = 600;
constexpr const char* RefreshCommand = "refreshnotification";

bool IsKeptByServer(int id) {
    return id >= 2000 && id <= 2999;
}

/// 0 for an id beyond the mask.
std::uint64_t MaskBitOf(int id) {
    // Id 2003 takes bit 3 and so gives 8; 2063 takes bit 63, the last one. For 2064 the result is
    // 0, so such a switch reads as on in OnSettings. The ids passed come from _enableDict and
    // start at 2000, so the shift is not negative.
    const int bit = id - NotificationSystem::s_SERVER_ENABLE_ALL;
    return bit <= NotificationSystem::s_BITARRAY_LENGTH ? std::uint64_t(1) << bit : 0;
}

}  // namespace

NotificationSystem::NotificationSystem()
    : NetworkSubsystemBase(SystemId),
      scheduleNotifyActions{{
          {EScheduleType::eCapitalBuff, LocalNotification::ShieldIsOver, LocalNotification::ShieldIsEnding,
           ReminderSeconds},
          {EScheduleType::eFix_Ship, LocalNotification::ShipRepairComplete},
          {EScheduleType::eProduce_Ship, LocalNotification::ShipProduceComplete},
          {EScheduleType::eUpgrade_Ship, LocalNotification::ShipUpgradeComplete},
          {EScheduleType::eHide_Army, LocalNotification::None, LocalNotification::ArmyInShelterComeBack,
           ReminderSeconds},
          {EScheduleType::ePowerTower_Building, LocalNotification::PowerTowerBuildComplete},
          {EScheduleType::eCity_Building_Work, LocalNotification::BuildingComplete},
          {EScheduleType::eResearch, LocalNotification::ResearchComplete},
      }} {
    // The map points into the member array, so its addresses hold only while this object stays
    // where it is; the map of a copy would still point into the first object.
    for (ScheduleNotifyAction& action : scheduleNotifyActions) scheduleNotifyMap[action.scheduleType] = &action;
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

void NotificationSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&NotificationSystem::OnSettings);
    Handle(&NotificationSystem::OnSettingsSent);
    usedEventSystem().RegisterListenerWithObject(&NotificationSystem::OnPortEvent, this);
    usedEventSystem().RegisterListenerWithTagAndObject(&NotificationSystem::OnPmCommand, this,
                                                       std::string(RefreshCommand));
    // Has to precede the reset, which uses sdkCross to cancel what an earlier run left on the
    // device.
    sdkCross = OrvSdk::OrvSdkCross::Instance();
    ResetAllNotifications();
}

void NotificationSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
}

bool NotificationSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    return sdkCross && sdkCross->IsInitFinished();
}

void NotificationSystem::OnConnected() {
    HOTFIX(OnConnected);
    LoadSettings();
    // The flag is cleared as it is read, so the waiting report goes out once. It tells the state
    // of this moment, not that of the moment when the flag was set.
    if (std::exchange(_readyToNotifyStatus, false)) ReportStatus();
    // Readiness does not wait for the answer to LoadSettings; until the first one comes, the
    // server's own notifications count as on.
    SetReady(true);
}

void NotificationSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void NotificationSystem::OnPause(bool pauseStatus) {
    HOTFIX(OnPause, pauseStatus);
    _isInBackground = pauseStatus;
    if (pauseStatus) {
        Debug::Log("[Notification] Refresh Push Notifications");
        RefreshPushNotifications();
    } else {
        Debug::Log("[Notification] Reset Push Notifications");
        ResetAllNotifications();
    }
    // Without a connection only a return to the foreground is kept for OnConnected; a pause is
    // not.
    if (IsConnected())
        ReportStatus();
    else if (!pauseStatus)
        _readyToNotifyStatus = true;
}

void NotificationSystem::OnQuit() {
    HOTFIX(OnQuit);
    RefreshPushNotifications();
}

void NotificationSystem::ReportStatus() {
    HOTFIX(ReportStatus);
    const auto notify = std::make_shared<Wire::MSG_CL2GS_UTILITY_STATUS_NOTIFY>();
    notify->status = _isInBackground ? 1 : 0;
    Send(notify, {}, false);
}

bool NotificationSystem::IsNotifyEnable(int id) const {
    HOTFIX(IsNotifyEnable, id);
    // Without an SDK the device's ids count as off, whereas a server's id that is not in
    // _enableDict counts as on.
    if (!IsKeptByServer(id)) return sdkCross && sdkCross->IsNotifyEnable(id);
    return !_enableDict.contains(id) || _enableDict.at(id);
}

bool NotificationSystem::IsNotifyEnableAll() const {
    HOTFIX(IsNotifyEnableAll);
    if (_enableDict.contains(s_SERVER_ENABLE_ALL)) return _enableDict.at(s_SERVER_ENABLE_ALL);
    return sdkCross && sdkCross->IsNotifyEnableAll();
}

void NotificationSystem::SetNotifyEnable(int id, bool enableNotify) {
    HOTFIX(SetNotifyEnable, id, enableNotify);
    // A server's id outside _enableDict matches neither branch, so nothing changes before
    // OnSettings has filled the map.
    if (_enableDict.contains(id)) {
        _enableDict[id] = enableNotify;
        SendNotifyEnable();
    } else if (!IsKeptByServer(id) && sdkCross) {
        sdkCross->SetNotifyEnable(id, enableNotify);
    }
}

void NotificationSystem::SetNotifyEnableAll(bool enableNotify) {
    HOTFIX(SetNotifyEnableAll, enableNotify);
    SetNotifyEnable(s_SERVER_ENABLE_ALL, enableNotify);
    // The SDK needs its own copy, because NotifyAction asks the SDK, not _enableDict, whether
    // anything may be pushed.
    if (sdkCross) sdkCross->SetNotifyEnableAll(enableNotify);
}

void NotificationSystem::SendNotifyEnable() {
    HOTFIX(SendNotifyEnable);
    // A set bit means off: with only 2001 and 2003 off, the mask is 2 + 8 = 10. The request
    // carries the whole mask, so calling this with an empty _enableDict would send 0, which stands
    // for everything on.
    std::uint64_t switchedOff = 0;
    for (const auto& [id, isOn] : _enableDict)
        if (!isOn) switchedOff |= MaskBitOf(id);
    const auto request = std::make_shared<Wire::MSG_CL2GS_UTILITY_SET_NOTIFICATION_SETTING_REQUEST>();
    request->setting = switchedOff;
    Send(request, {}, false);
}

void NotificationSystem::OnSettingsSent(const Wire::MSG_GS2CL_UTILITY_SET_NOTIFICATION_SETTING_RESPONSE& response) {
    HOTFIX(OnSettingsSent, response);
    // SetNotifyEnable has already changed _enableDict, so after a refusal the server's state is
    // fetched again.
    if (response.nResult != EErrorCode::eEC_Success) LoadSettings();
}

void NotificationSystem::LoadSettings() {
    HOTFIX(LoadSettings);
    Load<Wire::MSG_CL2GS_UTILITY_GET_NOTIFICATION_SETTING_REQUEST>(false);
}

void NotificationSystem::OnSettings(const Wire::MSG_GS2CL_UTILITY_GET_NOTIFICATION_SETTING_RESPONSE& response) {
    HOTFIX(OnSettings, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    _enableDict = {{s_SERVER_ENABLE_ALL, true}};
    for (const auto& row : TableManager::NotificationSettings::GetAll())
        if (IsKeptByServer(row.NotificationID)) _enableDict[row.NotificationID] = true;
    // Reverses SendNotifyEnable: a setting of 10 turns 2001 and 2003 off and the others on.
    for (auto& [id, isOn] : _enableDict) isOn = (response.setting.Value() & MaskBitOf(id)) == 0;
    // Needs the finished map, since IsNotifyEnableAll reads it. The event comes last so that its
    // listeners find the new switches here and in the SDK.
    if (sdkCross) sdkCross->SetNotifyEnableAll(IsNotifyEnableAll());
    usedEventSystem().SendEvent(NotificationSettingsEvent::Allocate());
}

void NotificationSystem::RefreshPushNotifications() {
    HOTFIX(RefreshPushNotifications);
    UpdateScheduleNotifications();
    for (ScheduleNotifyAction& action : scheduleNotifyActions) action.CheckAndSetLocalNotification(*this);
    UpdateEnergyFullTime();
    energyNotification.CheckAndSetLocalNotification(*this);
    UpdateStaminaFullTime();
    staminaNotification.CheckAndSetLocalNotification(*this);
    // Not gathered here: its time comes from the last OnPortEvent, and one that has passed is not
    // pushed.
    portNotification.CheckAndSetLocalNotification(*this);
    UpdateActivityNotification();
    activityPreparation.CheckAndSetLocalNotification(*this);
    activityExecution.CheckAndSetLocalNotification(*this);
    for (const auto& [idle, hours] :
         {std::pair{&idleNotification23, 23}, {&idleNotification47, 47}, {&idleNotification71, 71}}) {
        // The items keep id 0, so UpdateItem replaces the previous one and the wait starts anew
        // with every refresh. A pause at 12:00 sets the first for 11:00 on the next day.
        idle->UpdateItem({.time = TimeManager::Instance()->ServerDateTime().AddHours(hours)});
        idle->CheckAndSetLocalNotification(*this);
    }
}

void NotificationSystem::ResetAllNotifications() {
    HOTFIX(ResetAllNotifications);
    // The loop covers 1001 to 1018 by number, so a new LocalNotification must lie between these
    // two names or the bounds have to move.
    for (int id = int(LocalNotification::ShieldIsEnding); id <= int(LocalNotification::Notification1018); ++id)
        CancelLocalNotify(LocalNotification(id));
    if (sdkCross) sdkCross->CancelAllNotify();
}

// The values in opts go into the content, not the title. NotifyAction passes the time in UTC, not
// on the server's clock.
void NotificationSystem::UpdateLocalNotify(LocalNotification id, const DateTime& time,
                                           const std::vector<std::string>& opts) {
    HOTFIX_STATIC(NotificationSystem, UpdateLocalNotify, id, time, opts);
    auto* const sdk = OrvSdk::OrvSdkCross::Instance();
    const auto* const row = TableManager::NotificationSettings::Get(int(id));
    if (!sdk || !row) return;
    const std::string title = LocalizationManager::GetTextValue(row->Title);
    const std::string content = LocalizationManager::GetTextValue(row->Info, std::vector(opts));
    sdk->CancelNotify(int(id));
    sdk->PushLocalNotify(int(id), time, title, content);
    Debug::LogFormat("[Notification] Update Notification {0}: {1} / {2} / {3}", id, title, content, time);
}

void NotificationSystem::CancelLocalNotify(LocalNotification id) {
    HOTFIX_STATIC(NotificationSystem, CancelLocalNotify, id);
    auto* const sdk = OrvSdk::OrvSdkCross::Instance();
    if (!sdk) return;
    sdk->CancelNotify(int(id));
    Debug::LogFormat("[Notification] Cancel Notification: {0}", id);
}

void NotificationSystem::UpdateScheduleNotifications() {
    HOTFIX(UpdateScheduleNotifications);
    // UpdateItem replaces only an item with the same id, so without this a finished schedule would
    // stay in its family.
    for (ScheduleNotifyAction& action : scheduleNotifyActions) action.ClearItems();
    if (const auto* const schedules = GetOtherSystem<ScheduleSystem>())
        for (const auto& info : schedules->GetAllSchedule())
            UpdateScheduleNotify(info, ScheduleListChangeEvent::ActionType::Add);
}

void NotificationSystem::UpdateScheduleNotify(const std::shared_ptr<ScheduleInfoBind>& info,
                                              ScheduleListChangeEvent::ActionType action) {
    HOTFIX(UpdateScheduleNotify, info, action);
    // Lets callers pass a null info; types without a family are dropped here too.
    if (!info || !scheduleNotifyMap.contains(info->Type)) return;
    int id = info->UId;
    if (info->Type == EScheduleType::eCapitalBuff) {
        const auto* const buff = info->State.empty() ? nullptr : TableManager::CapitalBuffSettings::Get(info->State[0]);
        if (!buff || buff->BuffTypeIndex != int(CapitalBuffType::Shield)) return;
        // Keyed by buff instead of schedule, so a later schedule of the same buff replaces the
        // earlier item.
        id = buff->CapitalBuffID;
    }
    // No time is set, because ScheduleNotifyAction asks info for the time left when it pushes.
    scheduleNotifyMap.at(info->Type)->UpdateItem({.id = id, .info = info});
}

void NotificationSystem::UpdateStaminaFullTime() {
    HOTFIX(UpdateStaminaFullTime);
    staminaNotification.ClearItems();
    const auto* const player = GetOtherSystem<PlayerSystem>();
    const auto* const stamina = player ? player->StaminaState() : nullptr;
    // 0 stands for a missing player or state and adds no item. With 5400 seconds left at 10:00 the
    // item is due at 11:30.
    if (const int seconds = stamina ? stamina->GetEstimatedTimeToFull() : 0; seconds > 0)
        staminaNotification.AddItem(
            {.time = TimeManager::Instance()->ServerDateTime().AddSeconds(seconds), .info = stamina});
}

void NotificationSystem::UpdateEnergyFullTime() {
    HOTFIX(UpdateEnergyFullTime);
    constexpr float Never = 1e9f;  // as when nothing grows
    energyNotification.ClearItems();
    const auto* const player = GetOtherSystem<PlayerSystem>();
    const auto* const energy = player ? player->EnergyState() : nullptr;
    // Both bounds matter: 3600 adds an item an hour from now, while 0 and 1e9 leave the family
    // empty, so a refresh only cancels.
    if (const float seconds = energy ? energy->GetEstimatedTimeToFull() : 0; seconds > 0 && seconds < Never)
        energyNotification.AddItem(
            {.time = TimeManager::Instance()->ServerDateTime().AddSeconds(seconds), .info = energy});
}

void NotificationSystem::UpdateActivityNotification() {
    HOTFIX(UpdateActivityNotification);
    const auto* const activities = GetOtherSystem<ActivitySystem>();
    // Items from an earlier call then stay, as the clearing happens in CheckActivityNotifications.
    if (!activities) return;
    std::vector<Activity> wonders;
    activities->ActivityInfo().Get(wonders, EActivityType::eWONDER);
    CheckActivityNotifications(wonders);
}

void NotificationSystem::CheckActivityNotifications(const std::vector<Activity>& activities) {
    HOTFIX(CheckActivityNotifications, activities);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // Both families are built with a lead of 0, so the table's values must be in place before the
    // next push.
    activityPreparation.reminderAheadSeconds = constants.ActivityStart;
    activityExecution.reminderAheadSeconds = constants.ActivityEnd;
    activityPreparation.ClearItems();
    activityExecution.ClearItems();
    for (const Activity& activity : activities) {
        const auto* const row = TableManager::ActivitySettings::Get(activity->id);
        const Wire::EClientActivityStatus status = activity->status;
        if (!row || !activity->joinPeriodStartTime.Specified() || !activity->joinPeriodEndTime.Specified() ||
            status > Wire::EClientActivityStatus::eEXECUTION)
            continue;
        const std::string name = LocalizationManager::GetTextValue(row->Name);
        const DateTime start = ServerTimeOf(activity->joinPeriodStartTime);
        // The reminder comes the same time ahead of this mark once more.
        const DateTime endMark = ServerTimeOf(std::int64_t(activity->joinPeriodEndTime) - constants.ActivityEnd);
        Debug::LogFormat("[Activity Info] {0} {1} {2}-{3}", name, status, start, endMark);
        // With ActivityStart at 300 and a start at 12:00, the reminder falls at 11:55 and the
        // other notification at 12:00. The name travels as the item's title into the text.
        if (start > TimeManager::Instance()->ServerDateTime())
            activityPreparation.AddItem({activity->id, name, start, activity});
        // With ActivityEnd at 600 and an end at 18:00, the mark is 17:50 and the reminder comes at
        // 17:40. The mark itself brings nothing, as this family has None for completion.
        if (endMark > TimeManager::Instance()->ServerDateTime())
            activityExecution.AddItem({activity->id, name, endMark, activity});
    }
}

void NotificationSystem::OnPortEvent(const PortEvent& event) {
    HOTFIX(OnPortEvent, event);
    portNotification.ClearItems();
    portNotification.AddItem({.time = ServerTimeOf(event.RefreshTimeOffset)});
}

void NotificationSystem::OnPmCommand(const LocalPmCmdEvent& event) {
    HOTFIX(OnPmCommand, event);
    // Works in the foreground too; what it pushes is cancelled at the next return to the
    // foreground.
    if (event.cmdKey == RefreshCommand) RefreshPushNotifications();
}

void NotificationSystem::OnScheduleChange(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleChange, event);
    if (const auto* const schedules = GetOtherSystem<ScheduleSystem>())
        UpdateScheduleNotify(schedules->TryGetScheduleByUId(event.ScheduleId), event.Action);
}

void NotificationSystem::OnEventListUpdate(const ActivityListUpdateEvent& event) {
    HOTFIX(OnEventListUpdate, event);
    std::vector<Activity> wonders;
    // An event without infos leaves the list empty, and the check then clears both activity
    // families.
    if (event.activityInfos) event.activityInfos->Get(wonders, EActivityType::eWONDER);
    CheckActivityNotifications(wonders);
}
