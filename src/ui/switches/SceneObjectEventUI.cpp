/*
 * Turns the component's enable and disable callbacks into events that others can listen to.
 */
#include "ui/switches/SceneObjectEventUI.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SceneObjectEventUI);

void SceneObjectEventUI::OnEnabled() {
    HOTFIX(OnEnabled);
    onEnable.Raise();
}

void SceneObjectEventUI::OnDisabled() {
    HOTFIX(OnDisabled);
    onDisable.Raise();
}
