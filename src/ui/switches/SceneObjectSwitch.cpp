/*
 * Walks the list once, switches the wanted state's objects on and the others off, and reports
 * whether an entry had that state.
 */
#include "ui/switches/SceneObjectSwitch.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(SceneObjectSwitch);

bool SceneObjectSwitch::Switch(int state) {
    HOTFIX(Switch, state);
    State = state;
    bool isKnown = false;
    const Engine::SceneObject* target = nullptr;
    for (const auto& entry : SwitchList) {
        const bool isOn = entry->State == state;
        // Noted before the object is checked, so a state whose object is missing still counts as
        // known.
        isKnown |= isOn;
        Engine::SceneObject* const sceneObject = entry->Go;
        if (!sceneObject) {
            CommonUtility::Debug::LogErrorFormat("SceneObject({0}) Lost In GameSwitcher", state);
            continue;
        }
        // With A listed for 1 and then for 2, Switch(1) turns A on and skips its second entry,
        // which would turn it off.
        if (sceneObject == target) continue;
        if (isOn) target = sceneObject;
        SceneObjectExtensionMethods::SetActiveSafe(sceneObject, isOn);
    }
    return isKnown;
}

void SceneObjectSwitch::SwitchWithNoReturn(int state) {
    HOTFIX(SwitchWithNoReturn, state);
    Switch(state);
}
