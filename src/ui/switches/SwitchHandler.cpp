/*
 * Subscribes each entry to its switch and shows or hides the entry's renderer and object with it.
 */
#include "ui/switches/SwitchHandler.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(SwitchHandler);

void SwitchHandler::HandleInfo::Show(bool isOn) {
    if (renderer) renderer->SetEnabled(isOn);
    SceneObjectExtensionMethods::SetActiveSafe(sceneObject, isOn);
}

void SwitchHandler::OnCreated() {
    HOTFIX(OnCreated);
    for (auto& entry : list) {
        HandleInfo& info = *entry;
        // The listener refers to the entry itself, so entries must stay in place while subscribed.
        const auto listener =
            SubscribeProperty<bool>(info.propertyKey.Get(), [&info](bool, bool isOn) { info.Show(isOn); });
        if (listener) info.Show(listener->Value());
    }
}
