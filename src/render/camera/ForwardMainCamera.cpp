/*
 * Turns the object against the main camera's view once at the start, then in the first frame in
 * which the interval has passed or the main camera is not the one last faced. Face records the
 * camera and clears the timer, so either reason restarts the wait.
 */
#include "render/camera/ForwardMainCamera.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"

ENGINE_COMPONENT(ForwardMainCamera);

void ForwardMainCamera::OnStart() {
    HOTFIX(OnStart);
    if (Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main()) Face(*camera);
}

void ForwardMainCamera::OnFrame() {
    HOTFIX(OnFrame);
    _deltaTime += GetRuntime().Time().delta;
    Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (camera && (camera != _lastCamera || _deltaTime > sampeInterval)) Face(*camera);
}

void ForwardMainCamera::Face(Engine::Camera& camera) {
    HOTFIX(Face, camera);
    _lastCamera = camera;
    _deltaTime = 0;
    const Engine::Vector3 view = camera.GetTransform().Forward();
    // With useX and useZ set but not useY, a view of (0.6, -0.8, 0) gives (-0.6, 0, 0), so the
    // object stays upright.
    GetTransform().SetRotation(
        Engine::Quaternion::LookRotation({useX ? -view.x : 0, useY ? -view.y : 0, useZ ? -view.z : 0}));
}
