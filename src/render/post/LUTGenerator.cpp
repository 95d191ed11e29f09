/*
 * Turns the grading settings into material parameters and draws the lookup table with them. Init
 * stores the settings and calls RefereshLut, which makes the material on first use, converts
 * tones, white balance, wheels, mixer and curves, and then draws into a borrowed target. Material,
 * curve texture and target are reused from one refresh to the next until Release. The settings
 * survive Release, so a later refresh builds everything anew.
 */
#include "render/post/LUTGenerator.h"

#include "engine/render/FloatTexture.h"
#include "engine/script/Hotfix.h"
#include "render/post/ColorGradingPostEffectData.h"
#include "render/post/PostDrawing.h"

using Engine::Color;
using Engine::Vector3;
using Engine::Vector4;

namespace {

/// What the function makes of how far each channel of the wheel leans away from grey.
template <class Function>
Vector3 TurnWheel(Color wheel, Function channel) {
    // Scaling to a mean of 1 removes the brightness of the wheel: (0.2, 0.1, 0.3) becomes (1, 0.5,
    // 1.5), so the channels lean by 0, -0.5 and 0.5.
    const Color normal = LUTGenerator::NormalizeColor(wheel);
    const float mean = (normal.r + normal.g + normal.b) / 3;
    return {channel(normal.r - mean), channel(normal.g - mean), channel(normal.b - mean)};
}

/// Factors for the eye's three kinds of cones.
Vector3 WhiteBalance(float temperature, float tint) {
    const float warmth = temperature / 55;
    // The chromaticity of the white point. At temperature and tint 0 it is about (0.3127, 0.3290),
    // daylight white, and all three factors come out near 1. A temperature of -55 raises x by 0.1,
    // one of 55 lowers it by 0.05.
    const float x = 0.31271f - warmth * (warmth < 0 ? 0.1f : 0.05f);
    const float y = 2.87f * x - 3 * x * x - 0.27509508f + tint / 55 * 0.05f;
    // From chromaticity to XYZ with Y fixed at 1, which is why the middle term of each divisor
    // below is a bare constant.
    const float bigX = x / y, bigZ = (1 - x - y) / y;
    return {0.949237f / (0.7328f * bigX + 0.4296f - 0.1624f * bigZ),
            1.03542f / (-0.7036f * bigX + 1.6975f + 0.0061f * bigZ),
            1.08728f / (0.0030f * bigX + 0.0136f + 0.9834f * bigZ)};
}

void SetTonemapper(Engine::Material& material, const TonemappingSettings& tones) {
    const LUTGenerator::Uniforms& names = LUTGenerator::Uniforms::Get();
    // With the default settings black is (0.02 * 20 + 1) / (0 * 10 + 1) = 1.4 and white is 0.5 /
    // 0.5 = 1.
    const float black = (tones.neutralBlackIn * 20 + 1) / (tones.neutralBlackOut * 10 + 1);
    // neutralWhiteOut has to stay below 20, where the divisor reaches 0.
    const float white = (tones.neutralWhiteIn / 20) / (1 - tones.neutralWhiteOut / 20);
    material.Set(names._NeutralTonemapperParams1,
                 Vector4{0.2f, std::max(0.0f, Engine::Mix(0.57f, 0.37f, black)), Engine::Mix(0.01f, 0.24f, white),
                         std::max(0.0f, Engine::Mix(0.02f, 0.2f, black))});
    material.Set(names._NeutralTonemapperParams2,
                 Vector4{0.02f, 0.3f, tones.neutralWhiteLevel, tones.neutralWhiteClip / 10});
}

}  // namespace

const LUTGenerator::Uniforms& LUTGenerator::Uniforms::Get() {
    // Built once, on the first call, and shared by all generators.
    static const Uniforms names;
    return names;
}

void LUTGenerator::Init(std::shared_ptr<ColorGradingPostEffectData> gradingData) {
    HOTFIX(Init, gradingData);
    _targetGradingData = std::move(gradingData);
    RefereshLut();
}

void LUTGenerator::RefereshLut() {
    HOTFIX(RefereshLut);
    if (!_targetGradingData) return;
    // From here on HasLut is true, even before the table is drawn. If MakeMaterial throws, it
    // stays false.
    if (!_generateLUTMaterial) MakeMaterial();
    const Uniforms& names = Uniforms::Get();
    const ColorGradingPostEffectData& data = *_targetGradingData;
    Engine::Material& material = *_generateLUTMaterial;
    const auto set = [&](Engine::NameId name, Vector3 v) { material.Set(name, Vector4{v.x, v.y, v.z, 0}); };

    SetTonemapper(material, *data.toneMapping);
    const BasicSettings& basic = *data.basicSetting;
    // Degrees become turns: 90 gives 0.25.
    material.Set(names._HueShift, basic.hueShift / 360);
    material.Set(names._Saturation, basic.saturation.Get());
    material.Set(names._Contrast, basic.contrast.Get());
    set(names._Balance, WhiteBalance(basic.temperature, basic.tint));

    const LinearColorSettings& linear = *data.colorSetting->linear;
    // The results come in the order of the arguments. The middle one is already inverted, as
    // _InvGamma needs it.
    const auto [lift, gamma, gain] = CalculateLiftGammaGain(linear.lift, linear.gamma, linear.gain);
    set(names._Lift, lift);
    set(names._InvGamma, gamma);
    set(names._Gain, gain);
    const LogColorSettings& log = *data.colorSetting->log;
    const auto [slope, power, offset] = CalculateSlopePowerOffset(log.slope, log.power, log.offset);
    set(names._Slope, slope);
    set(names._Power, power);
    set(names._Offset, offset);

    set(names._ChannelMixerRed, data.channelMixer->red);
    set(names._ChannelMixerGreen, data.channelMixer->green);
    set(names._ChannelMixerBlue, data.channelMixer->blue);
    // Samples the curves anew on each refresh, so that changed keys reach this drawing.
    material.Set(names._Curves, GetCurveTexture());
    // Comes last, since the drawing uses the parameters set above. The table is made without a
    // source picture.
    PostDrawing::Blit(nullptr, GetLutRT(), _generateLUTMaterial);
}

void LUTGenerator::MakeMaterial() {
    HOTFIX(MakeMaterial);
    const std::shared_ptr<Engine::Shader>& shader = _targetGradingData->targetShader;
    if (!shader) throw std::invalid_argument("The settings of the colour grading name no shader");
    // The material keeps this shader until Release; another targetShader takes effect only after
    // that.
    _generateLUTMaterial = std::make_shared<Engine::Material>(shader);
    // Keeps what follows the last slash. Without a slash rfind gives npos, and npos + 1 wraps to
    // 0, so the whole name stays.
    _generateLUTMaterial->name = "PostEffect - " + shader->name.substr(shader->name.rfind('/') + 1);
    constexpr float size = c_InternalLogLutSize;
    // Half a pixel is 0.5 / 1024 across the table and 0.5 / 32 down. The last number is 32 / 31
    // written out, so it does not follow a change of the size.
    _generateLUTMaterial->Set(Uniforms::Get()._LutParams, Vector4{size, 0.5f / (size * size), 0.5f / size, 1.032258f});
}

RenderTexturePtr LUTGenerator::GetLutRT() {
    HOTFIX(GetLutRT);
    constexpr int size = c_InternalLogLutSize;
    // 1024 by 32 pixels without depth. It is borrowed once, so whoever holds it sees later
    // refreshes in the same texture.
    if (!_lutRT) _lutRT = PostDrawing::Borrow(size * size, size, 0, PostDrawing::FinestFormat());
    return _lutRT;
}

std::shared_ptr<Engine::FloatTexture> LUTGenerator::GetCurveTexture() {
    HOTFIX(GetCurveTexture);
    if (!_targetGradingData) return nullptr;
    if (!_gradingCurveTexture) {
        _gradingCurveTexture = std::make_shared<Engine::FloatTexture>(c_CurvePrecision, 2);
        _gradingCurveTexture->name = "Internal Curves Texture";
        _gradingCurveTexture->wrap = Engine::Texture::Wrap::Clamp;
    }
    CurvesSettings& curves = *_targetGradingData->curves;
    // Evaluate reads the widened copy of a looping curve, so the copy must be renewed before the
    // sampling below.
    curves.hueVShue->Cache();
    curves.hueVSsat->Cache();
    std::vector<Color>& pixels = _gradingCurveTexture->colors;
    for (std::size_t i = 0; i < c_CurvePrecision; ++i) {
        // Samples lie at i / 128; the last one is at 0.9921875, so 1 itself is never sampled.
        const float t = float(i) * c_CurveStep;
        pixels[i] = {curves.hueVShue->Evaluate(t), curves.hueVSsat->Evaluate(t), curves.satVSsat->Evaluate(t),
                     curves.lumVSsat->Evaluate(t)};
        // Skips the first row: i = 5 lands on pixel 133.
        pixels[c_CurvePrecision + i] = {curves.red->Evaluate(t), curves.green->Evaluate(t), curves.blue->Evaluate(t),
                                        curves.master->Evaluate(t)};
    }
    // The pixels were written in place, so the revision moves on once both rows are complete.
    _gradingCurveTexture->revision.Advance();
    return _gradingCurveTexture;
}

void LUTGenerator::Release() {
    HOTFIX(Release);
    _gradingCurveTexture.reset();
    _generateLUTMaterial.reset();
    // Also empties _lutRT, so the next GetLutRT borrows again.
    PostDrawing::GiveBack(_lutRT);
}

LUTGenerator::Wheels LUTGenerator::CalculateLiftGammaGain(Color lift, Color gamma, Color gain) {
    HOTFIX_STATIC(LUTGenerator, CalculateLiftGammaGain, lift, gamma, gain);
    return {GetLiftValue(lift), GetGammaValue(gamma), GetGainValue(gain)};
}

LUTGenerator::Wheels LUTGenerator::CalculateSlopePowerOffset(Color slope, Color power, Color offset) {
    HOTFIX_STATIC(LUTGenerator, CalculateSlopePowerOffset, slope, power, offset);
    return {GetSlopeValue(slope), GetPowerValue(power), GetOffsetValue(offset)};
}

Vector3 LUTGenerator::GetLiftValue(Color lift) {
    HOTFIX_STATIC(LUTGenerator, GetLiftValue, lift);
    // Neutral is 0. A lean of 0.5 with an alpha of 0.2 gives 0.05 + 0.2 = 0.25.
    return ClampVector(TurnWheel(lift, [&](float lean) { return lean * 0.1f + lift.a; }), -1, 1);
}

Vector3 LUTGenerator::GetGammaValue(Color gamma) {
    HOTFIX_STATIC(LUTGenerator, GetGammaValue, gamma);
    // Alpha weighs more upwards than downwards: 0.2 adds 1 and, without a lean, gives 1 / 2 = 0.5,
    // while -0.2 subtracts 0.16. The floor of 0.01 below keeps the divisor above zero.
    const float strength = gamma.a * (gamma.a < 0 ? 0.8f : 5);
    const auto channel = [&](float lean) { return 1 / std::max(0.01f, std::exp2(lean * 0.5f) + strength); };
    return ClampVector(TurnWheel(gamma, channel), 0, 5);
}

Vector3 LUTGenerator::GetGainValue(Color gain) {
    HOTFIX_STATIC(LUTGenerator, GetGainValue, gain);
    // Without a lean, an alpha of 1 gives 1 + 3 = 4, the upper limit, and -1 gives 0.
    const float strength = gain.a > 0 ? gain.a * 3 : gain.a;
    return ClampVector(TurnWheel(gain, [&](float lean) { return std::exp2(lean * 0.5f) + strength; }), 0, 4);
}

Vector3 LUTGenerator::GetSlopeValue(Color slope) {
    HOTFIX_STATIC(LUTGenerator, GetSlopeValue, slope);
    // Neutral is 1; an alpha of 1 without a lean gives 1.5.
    return ClampVector(TurnWheel(slope, [&](float lean) { return lean * 0.1f + slope.a * 0.5f + 1; }), 0, 2);
}

Vector3 LUTGenerator::GetPowerValue(Color power) {
    HOTFIX_STATIC(LUTGenerator, GetPowerValue, power);
    // Inverted, so a higher alpha lowers the result: without a lean, 1 gives 1 / 1.5, about 0.67,
    // and -1 gives 2.
    const auto channel = [&](float lean) { return 1 / std::max(0.01f, lean * 0.1f + power.a * 0.5f + 1); };
    return ClampVector(TurnWheel(power, channel), 0.5f, 2.5f);
}

Vector3 LUTGenerator::GetOffsetValue(Color offset) {
    HOTFIX_STATIC(LUTGenerator, GetOffsetValue, offset);
    // Neutral is 0; a lean of 1 with an alpha of 1 gives 0.55.
    return ClampVector(TurnWheel(offset, [&](float lean) { return lean * 0.05f + offset.a * 0.5f; }), -0.8f, 0.8f);
}

Color LUTGenerator::NormalizeColor(Color color) {
    HOTFIX_STATIC(LUTGenerator, NormalizeColor, color);
    const float mean = (color.r + color.g + color.b) / 3;
    // A mean near zero cannot be divided by. White takes its place, so a black wheel leans nowhere
    // and its alpha alone counts.
    if (std::abs(mean) < 1e-6f) return {1, 1, 1, color.a};
    return {color.r / mean, color.g / mean, color.b / mean, color.a};
}

Vector3 LUTGenerator::ClampVector(Vector3 vector, float least, float most) {
    HOTFIX_STATIC(LUTGenerator, ClampVector, vector, least, most);
    // std::clamp requires that least is not above most.
    return {std::clamp(vector.x, least, most), std::clamp(vector.y, least, most), std::clamp(vector.z, least, most)};
}
