#pragma once

#include "render/post/PostEffect.h"

/// Depth of field: blurs what lies away from the material's focus. Below shader model 3 it copies its input.
class PostEffectDOF : public PostEffect {
public:
    Engine::Field<std::shared_ptr<Engine::Material>> _DOFMaterial{this, "_DOFMaterial"};

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _DOFMaterial; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::DOF; }

private:
    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override;
};
