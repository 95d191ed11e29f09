/*
 * Finds the middle or the surrounding box of a lesson's target in world space, and the screen
 * rectangle of a widget. Widgets go by the corners of their rectangle, scene objects by the boxes
 * of their meshes. Both searches write to one shared record, which the cached getters read back
 * later.
 */
#include "tutorial/perform/clip/CaptureClipTools.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "engine/view/MeshRenderer.h"
#include "tutorial/hooks/IFocusGUIOffset.h"

using Engine::Vector3;

CaptureClipTools::Found& CaptureClipTools::Last() {
    return Engine::Service<Found>();
}

Vector3 CaptureClipTools::CachedCenter() {
    return Last().center;
}

Engine::Bounds CaptureClipTools::CachedBounds() {
    return Last().bounds;
}

Vector3 CaptureClipTools::GetGraphicCenter(Engine::RectTransform& rect) {
    HOTFIX_STATIC(CaptureClipTools, GetGraphicCenter, rect);
    Vector3 sum;
    for (const Vector3& corner : rect.WorldCorners()) sum += corner;
    // A reference into the shared record, so the offset added below moves the kept centre too. The
    // kept bounds stay as they were.
    Vector3& center = Last().center;
    // The mean of four corners: x values of 0, 0, 4 and 4 add up to 8 and give 2.
    center = sum * 0.25f;
    if (const auto* const offset = rect.Get<IFocusGUIOffset>(); offset && offset->HasOffset())
        center += offset->Offset();
    return center;
}

Engine::Bounds CaptureClipTools::GetTargetBounds(Engine::Transform& target) {
    HOTFIX_STATIC(CaptureClipTools, GetTargetBounds, target);
    const auto renderers = target.GetObject().GetAllInChildren<Engine::MeshRenderer>();
    // Leaves before the record is written, so the cached values remain those of an earlier target.
    if (renderers.empty()) return {target.Position(), {}};
    Engine::Bounds bounds = renderers.front()->WorldBounds();
    for (const auto* const renderer : renderers) {
        const Engine::Bounds more = renderer->WorldBounds();
        bounds.Include(more.Min());
        bounds.Include(more.Max());
    }
    Last() = {bounds.center, bounds};
    return bounds;
}

Engine::Rect CaptureClipTools::RectTransformToScreenSpace(Engine::RectTransform& rect) {
    HOTFIX_STATIC(CaptureClipTools, RectTransformToScreenSpace, rect);
    const Vector3 scale = rect.WorldScale(), place = rect.Position();
    const Engine::Vector2 anchored = rect.AnchoredPosition();
    const float height = float(Engine::Service<Engine::Device>().screen.height);
    // Turns y over, to count from the top: a height of 1080 with place.y 300 and anchored.y 20
    // gives 760.
    return {{place.x + anchored.x, height - place.y - anchored.y}, rect.Size() * Engine::Vector2{scale.x, scale.y}};
}
