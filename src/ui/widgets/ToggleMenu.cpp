/*
 * Switches two lists of objects in opposite directions, skipping empty entries; an object in both
 * follows OffList.
 */
#include "ui/widgets/ToggleMenu.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ToggleMenu);

void ToggleMenu::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    for (Engine::SceneObject* const object : OnList)
        if (object) object->SetActive(isOn);
    for (Engine::SceneObject* const object : OffList)
        if (object) object->SetActive(!isOn);
}
