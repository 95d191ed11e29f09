/*
 * Remembers one camera in a shared service and hands it out on request.
 */
#include "render/RenderSystem.h"

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/view/Cameras.h"

namespace {

struct MainCamera {
    Engine::Ref<Engine::Camera> camera;
};

}  // namespace

void RenderSystem::ChangeMainCamera(Engine::Camera* camera) {
    Engine::Service<MainCamera>().camera = camera;
    if (!camera) CommonUtility::Debug::LogWarning("ChangeMainCamera NULL Camera");
}

Engine::Camera* RenderSystem::GetTargetCamera() {
    auto& main = Engine::Service<MainCamera>().camera;
    // The engine's camera is stored too, so a later change of Main() goes unnoticed while this one
    // lives.
    if (!main) main = Engine::Service<Engine::Cameras>().Main();
    return main;
}
