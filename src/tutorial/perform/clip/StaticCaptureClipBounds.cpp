/*
 * Keeps a box relative to its object's position, so that it moves along with the object but
 * neither turns nor scales with it.
 */
#include "tutorial/perform/clip/StaticCaptureClipBounds.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "tutorial/perform/clip/CaptureClipTools.h"

ENGINE_COMPONENT(StaticCaptureClipBounds);

Engine::Bounds StaticCaptureClipBounds::GetBounds() const {
    HOTFIX(GetBounds);
    Engine::Bounds bounds = _clipBounds;
    bounds.center += GetTransform().Position();
    return bounds;
}

void StaticCaptureClipBounds::CalculateBounds() {
    HOTFIX(CalculateBounds);
    Engine::Bounds bounds = CaptureClipTools::GetTargetBounds(GetTransform());
    // The reverse of GetBounds: an object at x = 10 with its box around 12 stores 2.
    bounds.center -= GetTransform().Position();
    _clipBounds = bounds;
}
