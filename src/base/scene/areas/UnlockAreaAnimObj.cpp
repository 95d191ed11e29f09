/*
 * Passes what happens at a marker on to the controller: a tap starts the unlocking scene for its
 * area, and the end of the animation releases the scene's wait.
 */
#include "base/scene/areas/UnlockAreaAnimObj.h"

#include "base/scene/areas/AreaController.h"
#include "engine/script/Hotfix.h"
#include "services/input/TapableObejct.h"

ENGINE_COMPONENT(UnlockAreaAnimObj);

void UnlockAreaAnimObj::SetAreaId(int id) {
    HOTFIX(SetAreaId, id);
    areaId = id;
    auto* const target = GetObject().GetInChildren<Utility::Input::TapableObejct>(Engine::Inactive::Include);
    if (!target) return;
    // The id is read when the tap comes.
    target->onTap.Add(this, [this](const Engine::FingerPtr&) {
        if (controller) controller->OnUnlockClick(areaId);
    });
}

void UnlockAreaAnimObj::OnAnimEnd() {
    HOTFIX(OnAnimEnd);
    if (controller) controller->OnUnlockAnimEnd(areaId);
    _onAnimEnd.Raise();
}
