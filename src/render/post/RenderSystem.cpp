/*
 * Holds one record, in an engine service, of the current main camera and those who want to hear of
 * changes. Setting a camera and asking for it both go through that record, while the position
 * lookup works from the camera it is handed.
 */
#include "render/post/RenderSystem.h"

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"

namespace {

struct MainCamera {
    Engine::Ref<Engine::Camera> s_mainCamera;
    Engine::CallbackList<Engine::Camera*> subscribers;
};

}  // namespace

// The camera is stored before the subscribers are raised, so one that calls GetTargetCamera
// meanwhile gets the new camera.
void RenderSystem::ChangeMainCamera(Engine::Camera* camera) {
    HOTFIX_STATIC(RenderSystem, ChangeMainCamera, camera);
    MainCamera& main = Engine::Service<MainCamera>();
    main.s_mainCamera = camera;
    main.subscribers.Raise(camera);
    if (!main.s_mainCamera) CommonUtility::Debug::LogWarning("ChangeMainCamera NULL Camera");
}

Engine::Camera* RenderSystem::GetTargetCamera() {
    HOTFIX_STATIC(RenderSystem, GetTargetCamera);
    auto& main = Engine::Service<MainCamera>().s_mainCamera;
    // The fallback is kept, so later calls return the same camera until it is gone or replaced.
    // Subscribers are not told of it.
    if (!main) main = Engine::Service<Engine::Cameras>().Main();
    return main;
}

Engine::CallbackList<Engine::Camera*>& RenderSystem::onChangeMainCameraDelegates() {
    return Engine::Service<MainCamera>().subscribers;
}

Engine::Vector3 RenderSystem::GetDestScreenPosition(float widthRatio, float heightRatio,
                                                    const Engine::Camera& targetCamera, float depthRatio) {
    HOTFIX_STATIC(RenderSystem, GetDestScreenPosition, widthRatio, heightRatio, targetCamera, depthRatio);
    // Only a perspective view widens with distance: at 10 units and a 60 degree field of view,
    // half the height is 10 × tan 30°, about 5.77.
    const float distance = Engine::Mix<float>(targetCamera.nearDistance, targetCamera.farDistance, depthRatio);
    const float halfHeight = targetCamera.flat
                                 ? targetCamera.flatSize.Get()
                                 : distance * std::tan(targetCamera.fieldOfView * Engine::RadiansPerDegree / 2);
    const float halfWidth = halfHeight * targetCamera.Aspect();
    return targetCamera.GetTransform().ToWorld(
        {(2 * widthRatio - 1) * halfWidth, (2 * heightRatio - 1) * halfHeight, distance});
}
