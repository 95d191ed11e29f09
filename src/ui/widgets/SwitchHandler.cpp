/*
 * Ties each entry of a list to a bool property and shows its value at once, then after each
 * change. The listeners refer to the entries, which must outlive them.
 */
#include "ui/widgets/SwitchHandler.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SwitchHandler);

void SwitchHandler::HandleInfo::Show(bool isOn) {
    if (renderer) renderer->SetEnabled(isOn);
    if (sceneObject) sceneObject->SetActive(isOn);
}

void SwitchHandler::OnCreated() {
    HOTFIX(OnCreated);
    for (auto& entry : list) {
        HandleInfo& info = *entry;
        const auto listener =
            SubscribeProperty<bool>(info.propertyKey.Get(), [&info](bool, bool isOn) { info.Show(isOn); });
        if (listener) info.Show(listener->Value());
    }
}
