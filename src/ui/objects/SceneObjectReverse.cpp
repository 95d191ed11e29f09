/*
 * Toggles its own object on a click, or sets it to the opposite of a given state, so that passing
 * true hides it.
 */
#include "ui/objects/SceneObjectReverse.h"

#include "engine/script/Hotfix.h"
#include "ui/objects/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(SceneObjectReverse);

void SceneObjectReverse::OnClick() {
    HOTFIX(OnClick);
    GetObject().SetActive(!GetObject().IsActiveSelf());
}

void SceneObjectReverse::SetActiveReverse(bool active) {
    HOTFIX(SetActiveReverse, active);
    SceneObjectExtensionMethods::SetActiveSafe(&GetObject(), !active);
}
