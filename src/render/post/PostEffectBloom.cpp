/*
 * Cuts out what exceeds a brightness threshold, blurs it across and then upwards, and composites
 * the result with the input. Three targets are borrowed in OnStart and held until OnDestroyed, so
 * pictures can only be processed between the two. All draws share one material, whose textures and
 * offsets are overwritten from step to step, which is why the order of setting and drawing
 * matters.
 */
#include "render/post/PostEffectBloom.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "render/post/BloomThreshold.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(PostEffectBloom);

namespace {

enum OldBloomPass { BrightPass, BlurPass, CompositePass };
constexpr int BlurSize = 256;

void ClearToWhite(const RenderTexturePtr& target) {
    auto& graphics = Engine::Service<Engine::Graphics>();
    graphics.Run(Engine::RenderTargets{{target}});
    graphics.Run(Engine::ClearTargets{.color = Engine::Color::White()});
}

}  // namespace

float PostEffectBloom::ThresholdLinear() const {
    HOTFIX(ThresholdLinear);
    return BloomThreshold::ToLinear(brightThreshold.Get());
}

void PostEffectBloom::SetThresholdLinear(float threshold) {
    HOTFIX(SetThresholdLinear, threshold);
    brightThreshold = BloomThreshold::ToSrgb(threshold);
}

void PostEffectBloom::OnStart() {
    HOTFIX(OnStart);
    // The order is fixed: bright parts, half blurred, blurred. Blur addresses the last two by
    // index. BufferSize is read only here, so a later change does not resize the target.
    _rttTextures = {PostDrawing::Borrow(BufferSize, BufferSize), PostDrawing::Borrow(BlurSize, BlurSize),
                    PostDrawing::Borrow(BlurSize, BlurSize)};
    PostEffect::OnStart();
}

void PostEffectBloom::OnDestroyed() {
    HOTFIX(OnDestroyed);
    for (RenderTexturePtr& texture : _rttTextures) PostDrawing::GiveBack(texture);
    PostEffect::OnDestroyed();
}

void PostEffectBloom::ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) {
    HOTFIX(ProcessOnPostRender, input, output);
    using Engine::Vector4;
    const auto& [bright, halfBlurred, blurred] = _rttTextures;
    // Both axes use the width: at 1920 by 1080 a step is 1.5 pixels across but about 0.84 upwards.
    const float threshold = ThresholdLinear(), step = 1.5f / float(input->width);
    Engine::Material& material = *bloomMat.Get();
    material.Set("ColorBuffer", input);
    material.Set("Parameter", Vector4{0, 0, threshold, 0});
    material.Set("Curve", BloomThreshold::Curve(threshold, _softKnee));
    material.Set("OffsetsA", Vector4{step, step, -step, step});
    material.Set("OffsetsB", Vector4{-step, -step, step, -step});
    ClearToWhite(bright);
    // This must be drawn before Blur, which replaces OffsetsA and OffsetsB in the same material.
    PostDrawing::DrawQuad(bright, bloomMat, BrightPass);

    ClearToWhite(halfBlurred);
    Blur(bright);
    if (EnableSecondBlur) {
        Blur(blurred);
        PostDrawing::Blit(blurred, output);
    }
    // Blur leaves BrightTex on the half blurred target, so it has to be set again here.
    material.Set("BrightTex", blurred);
    PostDrawing::DrawQuad(output, bloomMat, CompositePass);
}

void PostEffectBloom::Blur(const RenderTexturePtr& source) {
    HOTFIX(Blur, source);
    const auto blur = [this](const RenderTexturePtr& from, const RenderTexturePtr& to, Engine::Vector2 step) {
        const auto bothWays = [](Engine::Vector2 way) { return Engine::Vector4{way.x, way.y, -way.x, -way.y}; };
        Engine::Material& material = *bloomMat.Get();
        material.Set("BrightTex", from);
        material.Set("OffsetsA", bothWays(step * 1.5f));
        material.Set("OffsetsB", bothWays(step * 0.5f));
        PostDrawing::DrawQuad(to, bloomMat, BlurPass);
    };
    // A blurwidth of 1 gives 1/512, half a texel of a 256 target. The four samples then lie 0.25
    // and 0.75 texels to either side.
    const float width = blurwidth / 512;
    blur(source, _rttTextures[1], {width, 0});
    blur(_rttTextures[1], _rttTextures[2], {0, width});
}
