/*
 * Projects a remembered world position onto the canvas each late frame.
 */
#include "world/scene/labels/LabelPin.h"

#include "base/scene/buildings/ScenePin.h"
#include "engine/ui/Canvas.h"

ENGINE_COMPONENT(LabelPin);

void LabelPin::OnLateFrame() {
    Engine::Transform& transform = GetTransform();
    Engine::Canvas* const canvas = GetObject().GetInParents<Engine::Canvas>();
    if (!canvas) return;
    // A local position other than the one left last frame means that somebody moved the label, so
    // its world position becomes the new place.
    if (transform.LocalPosition() != _pinned) _place = transform.Position();
    transform.SetPosition(ScenePin::Over(*canvas, _place));
    _pinned = transform.LocalPosition();
}
