#pragma once

#include "render/post/PostEffect.h"

/// Ambient occlusion: darkens corners and creases, as far as the picture's depths and normals show them.
class PostEffectSSAO : public PostEffect {
public:
    Engine::Field<std::shared_ptr<Engine::Material>> _ssaoMaterial{this, "_ssaoMaterial"};

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _ssaoMaterial; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::SSAO; }

private:
    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override;
};
