/*
 * Gives each switch its first value on creation, publishes it under its key on start, and later
 * changes it by key.
 */
#include "ui/switches/SwitchCenter.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SwitchCenter);

void SwitchCenter::OnCreated() {
    HOTFIX(OnCreated);
    for (auto& info : propertyInfos) info->isOn.SetValue(info->isOnAtFirst);
}

void SwitchCenter::OnStart() {
    HOTFIX(OnStart);
    for (auto& info : propertyInfos) AddProperty(info->propertyKey.Get(), info->isOn);
}

void SwitchCenter::PropertyValueChange(PropertyKey key, bool value) {
    HOTFIX(PropertyValueChange, key, value);
    for (auto& info : propertyInfos) {
        if (info->propertyKey != key) continue;
        // Only the first switch with the key is looked at, and an equal value is not set again.
        if (info->isOn.Value() != value) info->isOn.SetValue(value);
        return;
    }
}
