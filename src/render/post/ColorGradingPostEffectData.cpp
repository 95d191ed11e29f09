/*
 * Fills the grading curves with neutral values and, when a field has changed, lets the target pass
 * bind its table again, if there is one.
 */
#include "render/post/ColorGradingPostEffectData.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/post/PostEffectColorGrading.h"

ENGINE_ASSET(ColorGradingPostEffectData);

CurvesSettings::CurvesSettings() {
    constexpr Engine::Vector2 bounds{0, 1};
    constexpr bool loops = true;
    *master = *red = *green = *blue = ColorGradingCurve({{{0, 0, 1, 1}, {1, 1, 1, 1}}}, 0, !loops, bounds);
    *hueVShue = *hueVSsat = ColorGradingCurve({}, 0.5f, loops, bounds);
    *satVSsat = *lumVSsat = ColorGradingCurve({}, 0.5f, !loops, bounds);
}

void ColorGradingPostEffectData::OnValuesChanged() {
    HOTFIX(OnValuesChanged);
    if (TargetPostEffectColorGrading) TargetPostEffectColorGrading->BindLut();
}
