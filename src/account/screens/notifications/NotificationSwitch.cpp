/*
 * Keeps a pair of toggles in step with the notification settings. OnEnabled reads the state into
 * the toggles, both when the component is enabled and when the settings report a change.
 * OnToggleValueChange carries a player's choice the other way. The flag _initialized separates the
 * two directions.
 */
#include "account/screens/notifications/NotificationSwitch.h"

#include "account/notifications/NotificationSettingsEvent.h"
#include "account/notifications/NotificationSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"

ENGINE_COMPONENT(NotificationSwitch);

void NotificationSwitch::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<NotificationSettingsEvent>(&NotificationSwitch::OnEnabled);
}

void NotificationSwitch::OnEnabled() {
    HOTFIX(OnEnabled);
    // Setting the toggles below can report changes as if the player had tapped. While the flag is
    // false, OnToggleValueChange ignores them and writes nothing back.
    _initialized = false;
    const auto* const notifications = GetSubsystem<NotificationSystem>();
    if (!notifications) return;
    const bool isOn = notificationIds.Empty() ? notifications->IsNotifyEnableAll()
                                              : notifications->IsNotifyEnable(notificationIds[0]);
    (isOn ? on : off)->SetOn(true);
    (isOn ? off : on)->SetOn(false);
    _initialized = true;
}

void NotificationSwitch::OnToggleValueChange(bool value) {
    HOTFIX(OnToggleValueChange, value);
    auto* const notifications = GetSubsystem<NotificationSystem>();
    // One tap changes both toggles; only the one that goes on counts, so the choice is written
    // once.
    if (!_initialized || !value || !notifications) return;
    if (notificationIds.Empty()) notifications->SetNotifyEnableAll(on->IsOn());
    for (const int id : notificationIds) notifications->SetNotifyEnable(id, on->IsOn());
}
