/*
 * Draws the picture through a material of its own, made at the first start that finds settings
 * with a shader. ApplySettings turns the chosen preset into two shader vectors, at start and
 * whenever it is called again.
 */
#include "render/post/PostEffectFXAA.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(PostEffectFXAA);

void PostEffectFXAA::OnStart() {
    HOTFIX(OnStart);
    PostEffect::OnStart();
    const auto& data = _fxaaData.Get();
    // A material from an earlier start is kept. Without a shader there is none, and the picture is
    // drawn with a null material.
    if (_selfMaterial || !data || !data->targetShader.Get()) return;
    _selfMaterial = std::make_shared<Engine::Material>(data->targetShader.Get());
    ApplySettings();
}

void PostEffectFXAA::ApplySettings() {
    HOTFIX(ApplySettings);
    // The settings can call this before the pass has started, when there is no material to fill.
    if (!_selfMaterial || !_fxaaData.Get()) return;
    const auto& qualities = PostEffectFXAAData::FxaaQualitySettings::presets;
    const int preset = int(_fxaaData.Get()->settingData.Get());
    if (preset < 0 || preset >= std::ssize(qualities))
        return CommonUtility::Debug::LogErrorFormat("There is no FXAA preset {0}", preset);
    const auto& quality = qualities[std::size_t(preset)];
    _selfMaterial->Set("_QualitySettings",
                       Engine::Vector4{quality.subpixelAliasingRemovalAmount, quality.edgeDetectionThreshold,
                                       quality.minimumRequiredLuminance, 0});
    // The check above covers this table too, as both have five rows. Default, number 2, takes
    // 0.75, 0.166, 0.0833 from the first and 0.5, 8, 0.125, 0.05 from this one.
    const auto& console = PostEffectFXAAData::FxaaConsoleSettings::presets[std::size_t(preset)];
    _selfMaterial->Set("_ConsoleSettings",
                       Engine::Vector4{console.subpixelSpreadAmount, console.edgeSharpnessAmount,
                                       console.edgeDetectionThreshold, console.minimumRequiredLuminance});
}

void PostEffectFXAA::ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) {
    HOTFIX(ProcessOnPostRender, input, output);
    PostDrawing::Blit(input, output, _selfMaterial);
}
