/*
 * Copies the camera's rotation and scales the panel with its depth, so that perspective does not
 * change its size on screen.
 */
#include "world/scene/labels/FacingPanel.h"

#include "engine/object/Transform.h"
#include "engine/view/Camera.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(FacingPanel);

void FacingPanel::OnCreated() {
    _scale = GetTransform().LocalScale();
}

void FacingPanel::OnLateFrame() {
    const Engine::Camera* const camera = RenderSystem::GetTargetCamera();
    if (!camera) return;
    const Engine::Transform& eye = camera->GetTransform();
    GetTransform().SetRotation(eye.Rotation());
    // Depth is measured along the view direction. With distance 20, a panel at depth 40 gets twice
    // its template scale.
    GetTransform().SetLocalScale(_scale * (Dot(GetTransform().Position() - eye.Position(), eye.Forward()) / distance));
}
