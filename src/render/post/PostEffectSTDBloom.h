#pragma once

#include <array>

#include "render/post/PostEffect.h"
#include "render/post/PostEffectSTDBloomData.h"

/// The standard bloom: takes what is bright down a pyramid of ever smaller pictures and up again, and adds it to the
/// picture. Its material is made once, from the settings that it starts with.
class PostEffectSTDBloom : public PostEffect {
public:
    Engine::Field<std::shared_ptr<PostEffectSTDBloomData>> _bloomData{this, "_bloomData"};

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _selfMaterial; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::StdBloom; }
    std::shared_ptr<IPostEffectData> GetPostEffectData() const override { return _bloomData.Get(); }
    std::shared_ptr<PostEffectSTDBloomData> GetPostEffectBloomData() const { return _bloomData; }
    /// Settings of another kind leave it without any, and it copies its input.
    void SetPostEffectData(std::shared_ptr<IPostEffectData> data) override;

    void OnStart() override;

private:
    static constexpr int _maxPyramidBlurLevel = 16;

    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override;
    /// Answers the top of the way up.
    RenderTexturePtr Blur(RenderTexturePtr picture, int levels);

    /// The levels on the way down and up; empty between frames.
    std::array<RenderTexturePtr, _maxPyramidBlurLevel> _blurBuffer1, _blurBuffer2;
    std::shared_ptr<Engine::Material> _selfMaterial;
};
