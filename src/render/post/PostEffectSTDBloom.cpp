/*
 * Filters what is bright into a picture of half the size, shrinks it level by level, and widens it
 * again while mixing in each level from the way down. The last result is combined with the input.
 * The number of levels follows from the height and the radius. Blur leaves its levels in two
 * arrays, and ProcessOnPostRender gives them back once the combining draw has read the result.
 */
#include "render/post/PostEffectSTDBloom.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "render/post/BloomThreshold.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(PostEffectSTDBloom);

namespace {

enum PyramidPass { PrefilterPass, FirstDownPass, DownPass, UpPass, CombinePass };

// Mobile platforms take the plain colour format, others the finest one that PostDrawing offers.
// The levels inherit it from the bright picture.
Engine::RenderTexture::Format PyramidFormat() {
    using Format = Engine::RenderTexture::Format;
    const Engine::Platform platform = Engine::Service<Engine::Device>().facts.platform;
    const bool isMobile = platform == Engine::Platform::Android || platform == Engine::Platform::IOS;
    return isMobile ? Format::Color : PostDrawing::FinestFormat();
}

}  // namespace

void PostEffectSTDBloom::SetPostEffectData(std::shared_ptr<IPostEffectData> data) {
    HOTFIX(SetPostEffectData, data);
    _bloomData = std::dynamic_pointer_cast<PostEffectSTDBloomData>(data);
}

void PostEffectSTDBloom::OnStart() {
    HOTFIX(OnStart);
    PostEffect::OnStart();
    // Settings that are replaced after the start do not change this material.
    if (const auto& data = _bloomData.Get(); data && data->targetShader.Get())
        _selfMaterial = std::make_shared<Engine::Material>(data->targetShader.Get());
}

void PostEffectSTDBloom::ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) {
    HOTFIX(ProcessOnPostRender, input, output);
    if (!_bloomData.Get()) return PostDrawing::Blit(input, output);
    const STDBloomBasicSettings& settings = *_bloomData.Get()->stdBloomBasicSetting;
    Engine::Material& material = *_selfMaterial;
    const float threshold = settings.thresholdLinear();
    material.Set("_Threshold", threshold);
    material.Set("_Curve", BloomThreshold::Curve(threshold, settings.softKnee));
    material.Set("_PrefilterOffs", settings.antiFlicker ? -0.5f : 0.0f);
    RenderTexturePtr bright = PostDrawing::Borrow(input->width / 2, input->height / 2, 0, PyramidFormat());
    PostDrawing::Blit(input, bright, _selfMaterial, PrefilterPass);

    // The glow covers the same part of the picture at any size; what whole levels cannot reach, wider samples do.
    const float reach = std::log2(float(bright->height)) + settings.radius - 8;
    // For an input 1080 high, bright is 540 high and radius 4 gives a reach of about 5.08: five
    // levels and a scale of 0.58. Twice the height gives 6.08, so one more level at the same
    // scale.
    const float sampleScale = 0.5f + reach - std::trunc(reach);
    material.Set("_SampleScale", sampleScale);
    material.Set("_Bloom_Settings", Engine::Vector4{sampleScale, settings.intensity, 0, 0});
    // The lower bound keeps at least one level, which Blur needs for its count down; the upper
    // bound is the length of the arrays.
    material.Set("_BloomTex", Blur(bright, int(std::clamp<float>(reach, 1, _maxPyramidBlurLevel))));
    PostDrawing::Blit(input, output, _selfMaterial, CombinePass);

    // Only now, since the combining draw reads the top level from these arrays.
    PostDrawing::GiveBack(bright);
    for (RenderTexturePtr& level : _blurBuffer1) PostDrawing::GiveBack(level);
    for (RenderTexturePtr& level : _blurBuffer2) PostDrawing::GiveBack(level);
}

RenderTexturePtr PostEffectSTDBloom::Blur(RenderTexturePtr picture, int levels) {
    HOTFIX(Blur, picture, levels);
    for (std::size_t level = 0; level < std::size_t(levels); ++level) {
        _blurBuffer1[level] = PostDrawing::Borrow(picture->width / 2, picture->height / 2, 0, picture->format);
        PostDrawing::Blit(picture, _blurBuffer1[level], _selfMaterial, level == 0 ? FirstDownPass : DownPass);
        picture = _blurBuffer1[level];
    }
    // The smallest level is already in picture, so the way up starts one above it. Three levels
    // visit 1 and then 0; a single level skips the loop and returns the shrunken picture itself.
    for (std::size_t level = std::size_t(levels) - 1; level-- > 0;) {
        const RenderTexturePtr& base = _blurBuffer1[level];
        _selfMaterial->Set("_BaseTex", base);
        _blurBuffer2[level] = PostDrawing::Borrow(base->width, base->height, 0, base->format);
        PostDrawing::Blit(picture, _blurBuffer2[level], _selfMaterial, UpPass);
        picture = _blurBuffer2[level];
    }
    // The texture still belongs to one of the arrays; the caller must not give it back separately.
    return picture;
}
