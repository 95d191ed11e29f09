#pragma once

#include <cstdint>

#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "render/post/IPostEffectData.h"
#include "render/post/IPostRenderManager.h"

namespace Engine {
class Mesh;
}

/// A full-screen pass over the picture of the scene. It is registered with the PostRenderManager from its start to its
/// end, and runs while it is enabled and its own object is shown, whatever the parents are.
class PostEffect : public Engine::Component, public IPostRenderManager, public IMaterialInterface {
public:
    /// Higher ones run earlier.
    Engine::Field<std::uint32_t> Priority{this, "Priority"};

    /// Covers the view when its vertices are taken as they are.
    static std::shared_ptr<const Engine::Mesh> QuadMesh();

    void OnResetTargetcamera(Engine::Camera& camera) final;
    void OnPreCull() final;
    /// A pass without a material copies its input.
    void OnPostRender(const RenderTexturePtr& inputRTT, const RenderTexturePtr& outputRTT) final;
    bool IsEnable() const final;

    virtual PostEffectType GetPostEffectType() const = 0;
    /// Null for a pass without settings.
    virtual std::shared_ptr<IPostEffectData> GetPostEffectData() const { return nullptr; }
    /// Throws std::logic_error for a pass whose settings cannot be replaced.
    virtual void SetPostEffectData(std::shared_ptr<IPostEffectData> data);

    // Overrides call the base.
    void OnStart() override;
    void OnDestroyed() override;

protected:
    virtual void ProcessResetTargetcamera(Engine::Camera&) {}
    virtual void ProcessPreCull() {}
    virtual void ProcessOnPostRender(const RenderTexturePtr&, const RenderTexturePtr&) {}

    /// Hands the material the manager's present texture of depths and normals.
    static void BindDepthNormals(Engine::Material& material);
};
