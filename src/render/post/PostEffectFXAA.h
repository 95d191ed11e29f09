#pragma once

#include "render/post/PostEffect.h"
#include "render/post/PostEffectFXAAData.h"

/// Smooths the stairs of edges.
class PostEffectFXAA : public PostEffect {
public:
    Engine::Field<std::shared_ptr<PostEffectFXAAData>> _fxaaData{this, "_fxaaData"};

    /// Hands the preset to the material. One that does not exist is logged and changes nothing.
    void ApplySettings();

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _selfMaterial; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::FXAA; }
    std::shared_ptr<IPostEffectData> GetPostEffectData() const override { return _fxaaData.Get(); }
    std::shared_ptr<PostEffectFXAAData> GetFXAAPostEffectData() const { return _fxaaData; }

    void OnStart() override;

private:
    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override;

    std::shared_ptr<Engine::Material> _selfMaterial;
};
