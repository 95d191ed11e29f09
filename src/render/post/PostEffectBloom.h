#pragma once

#include <array>

#include "render/post/PostEffect.h"

/// The older bloom: blurs what is bright on small targets of fixed sizes, and adds it to the picture.
class PostEffectBloom : public PostEffect {
public:
    Engine::Field<float> brightThreshold{this, "brightThreshold"};  ///< in sRGB
    Engine::Field<float> blurwidth{this, "blurwidth", 1};           ///< in 512ths of the picture
    Engine::Field<bool> EnableSecondBlur{this, "EnableSecondBlur"};
    Engine::Field<std::shared_ptr<Engine::Material>> bloomMat{this, "bloomMat"};
    Engine::Field<int> BufferSize{this, "BufferSize", 512};  ///< the side of the target for what is bright
    Engine::Field<float> _softKnee{this, "_softKnee", 0.5f};

    float ThresholdLinear() const;
    void SetThresholdLinear(float threshold);
    float SoftKnee() const { return _softKnee; }
    void SetSoftKnee(float softKnee) { _softKnee = softKnee; }

    std::shared_ptr<Engine::Material> GetMaterial() const override { return bloomMat; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::Bloom; }

    void OnStart() override;
    void OnDestroyed() override;

private:
    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override;
    /// Across into the second target, then upwards into the third.
    void Blur(const RenderTexturePtr& source);

    std::array<RenderTexturePtr, 3> _rttTextures;
};
