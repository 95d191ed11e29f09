/*
 * Holds the numbers behind each FXAA preset and passes changes of the settings on to the pass that
 * uses them, if one is set.
 */
#include "render/post/PostEffectFXAAData.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/post/PostEffectFXAA.h"

ENGINE_ASSET(PostEffectFXAAData);

// Rows follow the numbers of FxaaPreset. The edge threshold falls from 0.333 to 0.063, so later
// rows treat fainter contrasts as edges.
const std::array<PostEffectFXAAData::FxaaQualitySettings, 5> PostEffectFXAAData::FxaaQualitySettings::presets{{
    {0, 0.333f, 0.0833f},
    {0.25f, 0.25f, 0.0833f},
    {0.75f, 0.166f, 0.0833f},
    {1, 0.125f, 0.0625f},
    {1, 0.063f, 0.0312f},
}};

const std::array<PostEffectFXAAData::FxaaConsoleSettings, 5> PostEffectFXAAData::FxaaConsoleSettings::presets{{
    {0.33f, 8, 0.25f, 0.06f},
    {0.33f, 8, 0.125f, 0.06f},
    {0.5f, 8, 0.125f, 0.05f},
    {0.5f, 4, 0.125f, 0.04f},
    {0.5f, 2, 0.125f, 0.04f},
}};

void PostEffectFXAAData::OnValuesChanged() {
    HOTFIX(OnValuesChanged);
    if (TargetPostEffectFXAA) TargetPostEffectFXAA->ApplySettings();
}
