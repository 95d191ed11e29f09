/*
 * Passes a finger's tap on to the component that should react to it. A ray from the finger finds a
 * collider within the layer mask, and the search setting decides whether the target is sought on
 * that object, above it or below it. The target then raises its own tap event.
 */
#include "services/input/FingerTapOn3DObject.h"

#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"

namespace Utility::Input {

ENGINE_COMPONENT(TapableObejct);
ENGINE_OPERATION(TapableObejct, OnFingerTap);
ENGINE_COMPONENT(FingerTapOn3DObject);
ENGINE_OPERATION(FingerTapOn3DObject, OnFingerTap);

void FingerTapOn3DObject::OnFingerTap(const Engine::FingerPtr& finger) {
    // Nobody taps through a window.
    if (finger->StartedOverInterface() || !Engine::Service<Engine::Cameras>().Main()) return;
    const auto hit = Engine::Service<Engine::Colliders>().RayCast(finger->GetRay(), Engine::Unlimited, layerMask);
    // A tap that hits no collider leaves lastTapableObejct as it was; a collider without a target
    // sets it to null below.
    if (!hit) return;
    const Engine::SceneObject& object = hit->collider->GetObject();
    switch (search.Get()) {
        case SearchType::GetComponent:
            lastTapableObejct = object.Get<TapableObejct>();
            break;
        case SearchType::GetComponentInParent:
            lastTapableObejct = object.GetInParents<TapableObejct>();
            break;
        case SearchType::GetComponentInChildren:
            lastTapableObejct = object.GetInChildren<TapableObejct>();
            break;
    }
    if (lastTapableObejct) lastTapableObejct->OnFingerTap(finger);
}

}  // namespace Utility::Input
