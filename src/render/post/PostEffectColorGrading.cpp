/*
 * Keeps a lookup table for colours and draws the picture through the material that reads it.
 * OnStart prepares the generator from the settings, and BindLut then fills the table and passes
 * its measures and the exposure to the material. Each frame only draws, so changed settings show
 * after BindLut has run again.
 */
#include "render/post/PostEffectColorGrading.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(PostEffectColorGrading);

void PostEffectColorGrading::SetPostEffectData(std::shared_ptr<IPostEffectData> data) {
    HOTFIX(SetPostEffectData, data);
    _gradingData = std::dynamic_pointer_cast<ColorGradingPostEffectData>(data);
}

void PostEffectColorGrading::OnStart() {
    HOTFIX(OnStart);
    PostEffect::OnStart();
    const auto& data = _gradingData.Get();
    // Without settings or a shader the generator is never initialised and BindLut is not called
    // from here.
    if (!data || !data->targetShader.Get())
        return CommonUtility::Debug::LogError("Colour grading needs settings that name a shader");
    _lutGenerator.Init(data);
    data->TargetPostEffectColorGrading = this;
    BindLut();
}

void PostEffectColorGrading::OnDestroyed() {
    HOTFIX(OnDestroyed);
    _lutGenerator.Release();
    PostEffect::OnDestroyed();
}

void PostEffectColorGrading::BindLut() {
    HOTFIX(BindLut);
    _lutGenerator.RefereshLut();
    Engine::Material* const material = _colorGradingMaterial->get();
    if (!material) return;
    const LUTGenerator::Uniforms& names = LUTGenerator::Uniforms::Get();
    const RenderTexturePtr table = _lutGenerator.GetLutRT();
    const auto width = float(table->width), height = float(table->height);
    // A table of 1024 by 32, for example, gives 1/1024, 1/32 and 31.
    material->Set(names._LogLut_Params, Engine::Vector4{1 / width, 1 / height, height - 1, 0});
    material->Set(names._LogLut, table);
    if (const auto& data = _gradingData.Get())
        material->Set(names._ExposureEV, std::exp(data->basicSetting->postExposure * 0.6931472f));
}

void PostEffectColorGrading::ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) {
    HOTFIX(ProcessOnPostRender, input, output);
    PostDrawing::Blit(input, output, _lutGenerator.HasLut() ? GetMaterial() : nullptr);
}
