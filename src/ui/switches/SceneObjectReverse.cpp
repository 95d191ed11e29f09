/*
 * Flips its object on a click, or sets it to the opposite of a given flag.
 */
#include "ui/switches/SceneObjectReverse.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(SceneObjectReverse);

void SceneObjectReverse::OnClick() {
    HOTFIX(OnClick);
    GetObject().SetActive(!GetObject().IsActiveSelf());
}

void SceneObjectReverse::SetActiveReverse(bool active) {
    HOTFIX(SetActiveReverse, active);
    // True switches the object off, false on.
    SceneObjectExtensionMethods::SetActiveSafe(&GetObject(), !active);
}
