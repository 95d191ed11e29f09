/*
 * Draws a quad across the target camera's view, after the transparent things of the manager's
 * camera. OnStart turns its own camera off, makes the command list and has ResetTargetCamera
 * follow changes of the main camera. OnLateFrame then records the list anew with the current
 * textures and the quad's placement, but only while there is a manager with a camera.
 */
#include "render/ocean/ScreenSpaceProjector.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"
#include "render/post/PostRenderManager.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(ScreenSpaceProjector);

void ScreenSpaceProjector::OnStart() {
    HOTFIX(OnStart);
    ResetTargetCamera(RenderSystem::GetTargetCamera());
    if (auto* const ownCamera = Get<Engine::Camera>()) ownCamera->SetEnabled(false);
    if (const auto& material = _selfMaterial.Get()) material->SetKeyword("PROCESS_WITH_TRANSPARENCY_DEPTH", false);
    BindTextures();
    _commandBuffer = std::make_shared<Engine::CommandList>();
    RenderSystem::onChangeMainCameraDelegates().Add(this, &ScreenSpaceProjector::ResetTargetCamera);
}

void ScreenSpaceProjector::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (_commandBuffer) _commandBuffer->Clear();
}

void ScreenSpaceProjector::ResetTargetCamera(Engine::Camera* camera) {
    HOTFIX(ResetTargetCamera, camera);
    _targetMainCamera = camera;
}

void ScreenSpaceProjector::BindTextures() {
    HOTFIX(BindTextures);
    static const Engine::NameId depths = "_DepthBufferTexture", normals = "_DepthNormalTexture";
    const PostRenderManager* const manager = PostRenderManager::Instance();
    const auto& material = _selfMaterial.Get();
    if (!manager || !material) return;
    material->Set(depths, manager->NativeDepthRT());
    if (PostDrawing::HasDepthNormals()) material->Set(normals, manager->DepthNormalRT());
}

void ScreenSpaceProjector::OnLateFrame() {
    HOTFIX(OnLateFrame);
    const PostRenderManager* const manager = PostRenderManager::Instance();
    if (!manager || !manager->SelfCamera() || !_commandBuffer) return;
    // A lowered flag is raised here, at the cost of one frame without recording.
    if (!std::exchange(_isUpdateOneFrame, true)) return;
    _commandBuffer->Clear();
    // The list is already empty by now, so without a target camera no old quad is drawn from it.
    if (!_targetMainCamera) return;
    BindTextures();
    // The depths cannot be read while they are a target.
    _commandBuffer->Add(Engine::RenderTargets{{manager->SelfRT()}});
    _commandBuffer->Add(Engine::DrawMesh{_quadMesh.Get(), _selfMaterial.Get(), QuadPlacement()});
    // Makes the depths a target again once the quad has read them, for what is drawn after it.
    _commandBuffer->Add(Engine::RenderTargets{{manager->SelfRT()}, manager->NativeDepthRT()});
    PostDrawing::Attach(*manager->SelfCamera(), Engine::CameraCommands::At::AfterTransparent, _commandBuffer);
}

// Needs a target camera, which OnLateFrame checks before it calls this.
Engine::Matrix ScreenSpaceProjector::QuadPlacement() const {
    HOTFIX(QuadPlacement);
    constexpr float distance = 800;
    const Engine::Transform& eye = _targetMainCamera->GetTransform();
    // How high the view is at that distance: a field of view of 60 degrees gives 1600 * tan(30°),
    // about 924.
    const float height = 2 * distance * std::tan(_targetMainCamera->fieldOfView * Engine::RadiansPerDegree / 2);
    const Engine::Transform* const parent = GetTransform().Parent();
    const Engine::Vector3 scale = parent ? parent->LocalScale() : Engine::Vector3::One();
    // A parent with a local scale of 2 halves the sides, so its x and y must not be 0. The quad is
    // flat, so its third axis can be empty.
    return Engine::Matrix::FromAxes(eye.Right() * (height * _targetMainCamera->Aspect() / scale.x),
                                    eye.Up() * (height / scale.y), {}, eye.Position() + eye.Forward() * distance);
}
