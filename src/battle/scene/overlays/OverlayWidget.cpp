/*
 * Places a widget above its unit and turns it like a given transform. MoveToFar and MoveToOrigin
 * only store an offset, which takes effect at the next SyncPosition.
 */
#include "battle/scene/overlays/OverlayWidget.h"

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

void OverlayWidget::JoinOverlay(Engine::Transform& placeParent) {
    HOTFIX(JoinOverlay, placeParent);
    GetTransform().SetParent(&placeParent);
    GetObject().layer = placeParent.GetObject().layer;
}

void OverlayWidget::SyncPosition(const Engine::Transform& targetTransform, const Engine::Transform& faceTransform,
                                 int distanceFromTargetHeight) {
    HOTFIX(SyncPosition, targetTransform, faceTransform, distanceFromTargetHeight);
    Engine::Transform& own = GetTransform();
    // With a height of 5, a target at (1, 0, 2) puts the widget at (1, 5, 2), or at (1, 5, -9998)
    // after MoveToFar.
    own.SetPosition(targetTransform.Position() + Engine::Vector3{0, float(distanceFromTargetHeight), -_toFarPosition});
    own.SetRotation(faceTransform.Rotation());
}

void OverlayWidget::MoveToFar() {
    HOTFIX(MoveToFar);
    _toFarPosition = 10000;
}

void OverlayWidget::MoveToOrigin() {
    HOTFIX(MoveToOrigin);
    _toFarPosition = 0;
}
