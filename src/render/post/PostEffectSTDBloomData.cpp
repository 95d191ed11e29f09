/*
 * Converts the bloom threshold between the stored sRGB value and the linear one used for drawing;
 * setting a linear value overwrites the stored one.
 */
#include "render/post/PostEffectSTDBloomData.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/post/BloomThreshold.h"

ENGINE_ASSET(PostEffectSTDBloomData);

float STDBloomBasicSettings::thresholdLinear() const {
    HOTFIX(thresholdLinear);
    return BloomThreshold::ToLinear(threshold.Get());
}

void STDBloomBasicSettings::SetThresholdLinear(float linear) {
    HOTFIX(SetThresholdLinear, linear);
    threshold = BloomThreshold::ToSrgb(linear);
}
