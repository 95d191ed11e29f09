#pragma once

#include <array>
#include <memory>

#include "engine/maths/Geometry.h"
#include "engine/object/NameId.h"
#include "render/post/IPostRenderManager.h"

namespace Engine {
class FloatTexture;
}
class ColorGradingPostEffectData;

/// Draws the table of the colour grading: 32 slices of 32 by 32 colours, side by side. It works only when it is told
/// to; what it makes is kept until Release.
class LUTGenerator {
public:
    static constexpr int c_InternalLogLutSize = 32;
    static constexpr int c_CurvePrecision = 128;
    static constexpr float c_CurveStep = 1.0f / c_CurvePrecision;

    /// What the shaders of the table and of the grading read.
    struct Uniforms {
        static const Uniforms& Get();

        Engine::NameId _LutParams = "_LutParams";
        Engine::NameId _NeutralTonemapperParams1 = "_NeutralTonemapperParams1";
        Engine::NameId _NeutralTonemapperParams2 = "_NeutralTonemapperParams2";
        Engine::NameId _HueShift = "_HueShift", _Saturation = "_Saturation", _Contrast = "_Contrast";
        Engine::NameId _Balance = "_Balance";
        Engine::NameId _Lift = "_Lift", _InvGamma = "_InvGamma", _Gain = "_Gain";
        Engine::NameId _Slope = "_Slope", _Power = "_Power", _Offset = "_Offset";
        Engine::NameId _ChannelMixerRed = "_ChannelMixerRed", _ChannelMixerGreen = "_ChannelMixerGreen";
        Engine::NameId _ChannelMixerBlue = "_ChannelMixerBlue";
        Engine::NameId _Curves = "_Curves";
        Engine::NameId _LogLut = "_LogLut", _LogLut_Params = "_LogLut_Params", _ExposureEV = "_ExposureEV";
    };

    /// Draws the table of these settings, which must name a shader.
    void Init(std::shared_ptr<ColorGradingPostEffectData> gradingData);
    /// Draws it again; does nothing without settings.
    void RefereshLut();
    bool HasLut() const { return _generateLUTMaterial != nullptr; }
    RenderTexturePtr GetLutRT();
    /// The curves of hue and saturation in the lower row, those of the channels in the upper. Null without settings.
    std::shared_ptr<Engine::FloatTexture> GetCurveTexture();
    void Release();

    // From colour wheels to what the shader takes.
    using Wheels = std::array<Engine::Vector3, 3>;
    static Wheels CalculateLiftGammaGain(Engine::Color lift, Engine::Color gamma, Engine::Color gain);
    static Wheels CalculateSlopePowerOffset(Engine::Color slope, Engine::Color power, Engine::Color offset);
    static Engine::Vector3 GetLiftValue(Engine::Color lift);
    /// The inverse of the gamma.
    static Engine::Vector3 GetGammaValue(Engine::Color gamma);
    static Engine::Vector3 GetGainValue(Engine::Color gain);
    static Engine::Vector3 GetSlopeValue(Engine::Color slope);
    static Engine::Vector3 GetPowerValue(Engine::Color power);
    static Engine::Vector3 GetOffsetValue(Engine::Color offset);
    /// Red, green and blue average 1 then; black becomes white.
    static Engine::Color NormalizeColor(Engine::Color color);
    static Engine::Vector3 ClampVector(Engine::Vector3 vector, float least, float most);

private:
    void MakeMaterial();

    std::shared_ptr<Engine::FloatTexture> _gradingCurveTexture;
    RenderTexturePtr _lutRT;
    std::shared_ptr<Engine::Material> _generateLUTMaterial;
    std::shared_ptr<ColorGradingPostEffectData> _targetGradingData;
};
