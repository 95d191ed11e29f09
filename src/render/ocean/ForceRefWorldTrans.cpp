/*
 * Copies the pose of refTransform late in the frame and does nothing while none is set.
 */
#include "render/ocean/ForceRefWorldTrans.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ForceRefWorldTrans);

void ForceRefWorldTrans::OnLateFrame() {
    HOTFIX(OnLateFrame);
    if (!refTransform) return;
    Engine::Transform& place = GetTransform();
    place.SetPosition(refTransform->Position());
    place.SetRotation(refTransform->Rotation());
    // Sizes in the world match only where the parents' scales do.
    place.SetLocalScale(refTransform->LocalScale());
}
