#pragma once

#include "engine/render/Material.h"
#include "render/post/IPostEffectData.h"

struct STDBloomBasicSettings : Engine::Record {
    Engine::Field<float> intensity{this, "intensity", 0.5f};
    /// In sRGB. The picture of the scene has nothing above 1.
    Engine::Field<float> threshold{this, "threshold", 1.1f};
    Engine::Field<float> softKnee{this, "softKnee", 0.5f};  ///< as a part of the threshold
    Engine::Field<float> radius{this, "radius", 4};         ///< each step doubles the reach
    Engine::Field<bool> antiFlicker{this, "antiFlicker"};

    float thresholdLinear() const;
    void SetThresholdLinear(float linear);
};

class PostEffectSTDBloomData : public IPostEffectData {
public:
    Engine::Field<STDBloomBasicSettings> stdBloomBasicSetting{this, "stdBloomBasicSetting"};
    Engine::Field<std::shared_ptr<Engine::Shader>> targetShader{this, "targetShader"};

    PostEffectType GetPostEffectType() const override { return PostEffectType::StdBloom; }
};
