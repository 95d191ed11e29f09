/*
 * Draws a single quad with a camera of its own into a borrowed texture of the screen's size, and
 * gives that texture to a material as its _MaskMap. Setup prepares the camera, the texture and the
 * quad, then switches the object off. For a target, the projection, the camera's pose and the
 * quad's place are set first, and UpdateRenderMask then draws once. A change of screen size swaps
 * the texture for a new one.
 */
#include "tutorial/perform/clip/CaptureGUIProcessor.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(CaptureGUIProcessor);

namespace {

constexpr const char* MaskLayer = "NewbieMask";

std::shared_ptr<Engine::Mesh> MakeScopeMesh() {
    auto mesh = std::make_shared<Engine::Mesh>();
    // A square with sides of 1 around its own middle, so that the local scale given in UpdateQuad
    // is its width and height.
    mesh->vertices = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}};
    mesh->coordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->triangles = {{0, 1, 2, 2, 3, 0}};
    mesh->FitBounds();
    return mesh;
}

}  // namespace

void CaptureGUIProcessor::OnCreated() {
    HOTFIX(OnCreated);
    Initialize();
    SetActive(false);
}

void CaptureGUIProcessor::Initialize() {
    HOTFIX(Initialize);
    auto& layers = Engine::Service<Engine::Layers>();
    _selfCamera = GetObject().GetOrAdd<Engine::Camera>();
    // Keeps the camera out of the regular drawing of a frame. UpdateRenderMask calls Render by
    // hand instead.
    _selfCamera->SetEnabled(false);
    _selfCamera->replacementShader = Engine::Service<Engine::Shaders>().Find("CustomShader/CaptureAlphaScope");
    _selfCamera->replacementTag = "RenderType";
    _selfCamera->flat = true;
    _selfCamera->cullingMask = layers.Mask({MaskLayer});
    _selfCamera->clearMode = Engine::ClearMode::Color;
    _selfCamera->backgroundColor = Engine::Color::Clear();
    // Comes after the camera is made, because it sets the camera's target texture.
    MakeMask();

    // A quad that the template already names is kept, and only an empty field gets one built here.
    if (!_quadTransform) {
        Engine::SceneObject& quad = Engine::SceneObject::Create("Scope", &GetObject());
        quad.layer = layers.Number(MaskLayer);
        auto& renderer = quad.Add<Engine::MeshRenderer>();
        renderer.mesh = MakeScopeMesh();
        renderer.SetMaterial(_scopeMaterial);
        renderer.SetEnabled(false);  // other cameras see all layers
        _quadTransform = quad.GetTransform();
    }
    _quadTransform->SetParent(&GetTransform());
    _quadTransform->SetRotation({});
}

void CaptureGUIProcessor::MakeMask() {
    HOTFIX(MakeMask);
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    // The old texture goes back before another is borrowed. Camera and material must both be
    // pointed at the new one afterwards, or they would go on using the old one.
    PostDrawing::GiveBack(_renderTexture);
    _renderTexture = PostDrawing::Borrow(screen.width, screen.height);
    _selfCamera->targetTexture = _renderTexture;
    if (_targetMaterial.Get()) _targetMaterial.Get()->Set("_MaskMap", _renderTexture);
}

void CaptureGUIProcessor::SetActive(bool state) {
    HOTFIX(SetActive, state);
    _viewGo->SetActive(state);
    GetObject().SetActive(state);
}

void CaptureGUIProcessor::ResetTarget(Engine::Transform& target) {
    HOTFIX(ResetTarget, target);
    _selfCamera->flat = target.AsRect() != nullptr;
}

void CaptureGUIProcessor::UpdateCamera(const Engine::Camera& parentCamera) {
    HOTFIX(UpdateCamera, parentCamera);
    const Engine::Transform& parent = parentCamera.GetTransform();
    GetTransform().SetPosition(parent.Position());
    GetTransform().SetRotation(parent.Rotation());
    // The kind of projection isn't copied along with the lens, since ResetTarget chooses it by the
    // target.
    _selfCamera->flatSize = parentCamera.flatSize.Get();
    // Each scene has a lens of its own.
    _selfCamera->fieldOfView = parentCamera.fieldOfView.Get();
    _selfCamera->nearDistance = parentCamera.nearDistance.Get();
    _selfCamera->farDistance = parentCamera.farDistance.Get();
}

void CaptureGUIProcessor::UpdateQuad(const Engine::Vector3& center, const Engine::Vector3& size) {
    HOTFIX(UpdateQuad, center, size);
    // This is a place in the world, but the quad hangs below the camera. Call UpdateCamera first:
    // moving the camera afterwards would carry the quad away from the target.
    _quadTransform->SetPosition(center);
    // No turn against the parent, which is the camera, so the quad faces the view wherever the
    // camera looks.
    _quadTransform->SetLocalRotation({});
    _quadTransform->SetLocalScale(size);
}

void CaptureGUIProcessor::UpdateRenderMask() {
    HOTFIX(UpdateRenderMask);
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    // Relies on the texture that Initialize has borrowed.
    if (_renderTexture->width != screen.width || _renderTexture->height != screen.height) MakeMask();
    auto* const scope = _quadTransform->Get<Engine::MeshRenderer>();
    scope->SetEnabled(true);
    _selfCamera->Render();
    scope->SetEnabled(false);
}

void CaptureGUIProcessor::Clear() {
    HOTFIX(Clear);
    if (!_renderTexture) return;
    const PostDrawing::KeptTargets kept;
    auto& graphics = Engine::Service<Engine::Graphics>();
    graphics.Run(Engine::RenderTargets{{_renderTexture}});
    graphics.Run(Engine::ClearTargets{});
}

void CaptureGUIProcessor::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The material is shared and can outlive this component. It lets go of the mask before the
    // texture is given back, or it would still read a texture that may by then serve something
    // else.
    if (_targetMaterial.Get()) _targetMaterial.Get()->Set("_MaskMap", std::shared_ptr<Engine::Texture>());
    PostDrawing::GiveBack(_renderTexture);
}
