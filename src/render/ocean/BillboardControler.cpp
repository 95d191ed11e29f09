/*
 * Copies the main camera's rotation to its object in each frame in which _isEnterVisible is set.
 * Without a renderer the flag stays false and the object is never turned.
 */
#include "render/ocean/BillboardControler.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(BillboardControler);

void BillboardControler::OnCreated() {
    HOTFIX(OnCreated);
    auto* const renderer = Get<Engine::Renderer>();
    if (!renderer) return;
    // The event reports changes, so the state at the start is read here.
    _isEnterVisible = renderer->IsVisible();
    renderer->onVisibleChanged.Add(this, &BillboardControler::OnVisibleChanged);
}

void BillboardControler::OnVisibleChanged(bool isVisible) {
    HOTFIX(OnVisibleChanged, isVisible);
    _isEnterVisible = isVisible;
}

void BillboardControler::OnFrame() {
    HOTFIX(OnFrame);
    if (!_isEnterVisible) return;
    if (const Engine::Camera* const camera = RenderSystem::GetTargetCamera())
        GetTransform().SetRotation(camera->GetTransform().Rotation());
}
