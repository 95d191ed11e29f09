#pragma once

#include "render/post/ColorGradingPostEffectData.h"
#include "render/post/LUTGenerator.h"
#include "render/post/PostEffect.h"

/// Colour grading: looks every colour up in a table, which is made from the settings that the pass starts with.
class PostEffectColorGrading : public PostEffect {
public:
    Engine::Field<std::shared_ptr<Engine::Material>> _colorGradingMaterial{this, "_colorGradingMaterial"};
    Engine::Field<std::shared_ptr<ColorGradingPostEffectData>> _gradingData{this, "_gradingData"};

    /// Makes the table anew and hands it to the material, with the exposure.
    void BindLut();

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _colorGradingMaterial; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::ColorGrading; }
    std::shared_ptr<IPostEffectData> GetPostEffectData() const override { return _gradingData.Get(); }
    std::shared_ptr<ColorGradingPostEffectData> GetColorGradingData() const { return _gradingData; }
    /// Settings of another kind leave it without any. The table stays as it is.
    void SetPostEffectData(std::shared_ptr<IPostEffectData> data) override;

    void OnStart() override;
    void OnDestroyed() override;

private:
    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override;

    LUTGenerator _lutGenerator;
};
