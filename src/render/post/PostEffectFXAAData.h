/*
 * Settings for the FXAA pass: a shader, and a preset whose number picks one row from each of two
 * tables. The pass copies those rows into its material, so a changed preset has no effect on the
 * picture until OnValuesChanged or the pass itself applies it.
 */
#pragma once

#include <array>

#include "engine/render/Material.h"
#include "render/post/IPostEffectData.h"

class PostEffectFXAA;

// The numbers serve as row indices into both preset tables, so a new preset needs a row at the
// same place in each.
NAMED_ENUM(FxaaPreset, ExtremePerformance = 0, Performance = 1, Default = 2, Quality = 3, ExtremeQuality = 4);

class PostEffectFXAAData : public IPostEffectData {
public:
    struct FxaaQualitySettings {
        float subpixelAliasingRemovalAmount, edgeDetectionThreshold, minimumRequiredLuminance;
        /// One for each FxaaPreset.
        static const std::array<FxaaQualitySettings, 5> presets;
    };
    struct FxaaConsoleSettings {
        float subpixelSpreadAmount, edgeSharpnessAmount, edgeDetectionThreshold, minimumRequiredLuminance;
        /// One for each FxaaPreset.
        static const std::array<FxaaConsoleSettings, 5> presets;
    };

    Engine::Field<std::shared_ptr<Engine::Shader>> targetShader{this, "targetShader"};
    Engine::Field<FxaaPreset> settingData{this, "settingData", FxaaPreset::Default};
    Engine::Ref<PostEffectFXAA> TargetPostEffectFXAA;

    PostEffectType GetPostEffectType() const override { return PostEffectType::FXAA; }
    /// Whoever changes a field calls it, so that the target pass follows.
    void OnValuesChanged();
};
