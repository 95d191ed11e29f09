/*
 * Connects a full-screen pass with its manager. OnStart registers it and OnDestroyed removes it;
 * in between, the manager's calls arrive at the final methods, which hand them to the Process
 * hooks of the derived class.
 */
#include "render/post/PostEffect.h"

#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"
#include "render/post/PostRenderManager.h"

ENGINE_COMPONENT(PostEffect);

namespace {

struct SharedQuad {
    SharedQuad() {
        // The corners lie at -1 and 1, the edges of clip space, and the texture coordinates follow
        // in the same order from 0 to 1.
        mesh->vertices = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
        mesh->coordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
        mesh->triangles = {{0, 1, 2, 2, 3, 0}};
        mesh->FitBounds();
    }

    std::shared_ptr<Engine::Mesh> mesh = std::make_shared<Engine::Mesh>();
};

}  // namespace

std::shared_ptr<const Engine::Mesh> PostEffect::QuadMesh() {
    HOTFIX_STATIC(PostEffect, QuadMesh);
    // All callers share this one mesh.
    return Engine::Service<SharedQuad>().mesh;
}

void PostEffect::OnStart() {
    HOTFIX(OnStart);
    if (PostRenderManager* const manager = PostRenderManager::Instance()) manager->AddInterface(*this);
}

void PostEffect::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // Checked here too, as the manager may be gone before the pass.
    if (PostRenderManager* const manager = PostRenderManager::Instance()) manager->RemoveInterface(*this);
}

void PostEffect::OnResetTargetcamera(Engine::Camera& camera) {
    HOTFIX(OnResetTargetcamera, camera);
    ProcessResetTargetcamera(camera);
}

void PostEffect::OnPreCull() {
    HOTFIX(OnPreCull);
    ProcessPreCull();
}

void PostEffect::OnPostRender(const RenderTexturePtr& inputRTT, const RenderTexturePtr& outputRTT) {
    HOTFIX(OnPostRender, inputRTT, outputRTT);
    // The output must be filled in either case, hence the copy.
    if (GetMaterial())
        ProcessOnPostRender(inputRTT, outputRTT);
    else
        PostDrawing::Blit(inputRTT, outputRTT);
}

bool PostEffect::IsEnable() const {
    HOTFIX(IsEnable);
    return GetObject().IsActiveSelf() && IsEnabled();
}

void PostEffect::SetPostEffectData(std::shared_ptr<IPostEffectData> data) {
    HOTFIX(SetPostEffectData, data);
    // A pass that accepts new settings has to override this.
    throw std::logic_error("Not implemented: the settings of " + GetClass().Name() + " cannot be replaced");
}

void PostEffect::BindDepthNormals(Engine::Material& material) {
    HOTFIX_STATIC(PostEffect, BindDepthNormals, material);
    // Needs a living manager. The material gets the texture of this moment, so bind again once the
    // manager has another.
    material.Set("_CameraDepthNormalsTexture", PostRenderManager::Instance()->DepthNormalRT());
}
