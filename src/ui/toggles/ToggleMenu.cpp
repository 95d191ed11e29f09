/*
 * Switches two lists of objects in opposite directions. OffList comes second, so an object in both
 * lists ends up active only for false.
 */
#include "ui/toggles/ToggleMenu.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(ToggleMenu);

void ToggleMenu::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    for (Engine::SceneObject* const object : OnList) SceneObjectExtensionMethods::SetActiveSafe(object, isOn);
    for (Engine::SceneObject* const object : OffList) SceneObjectExtensionMethods::SetActiveSafe(object, !isOn);
}
