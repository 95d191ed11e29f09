#pragma once

#include "engine/render/Material.h"
#include "render/post/ColorGradingCurve.h"
#include "render/post/IPostEffectData.h"

class PostEffectColorGrading;

struct BasicSettings : Engine::Record {
    Engine::Field<float> postExposure{this, "postExposure"};  ///< in stops
    Engine::Field<float> temperature{this, "temperature"};
    Engine::Field<float> tint{this, "tint"};
    Engine::Field<float> hueShift{this, "hueShift"};  ///< in degrees
    Engine::Field<float> saturation{this, "saturation", 1};
    Engine::Field<float> contrast{this, "contrast", 1};
};

struct TonemappingSettings : Engine::Record {
    Engine::Field<float> neutralBlackIn{this, "neutralBlackIn", 0.02f};
    Engine::Field<float> neutralWhiteIn{this, "neutralWhiteIn", 10};
    Engine::Field<float> neutralBlackOut{this, "neutralBlackOut"};
    Engine::Field<float> neutralWhiteOut{this, "neutralWhiteOut", 10};
    Engine::Field<float> neutralWhiteLevel{this, "neutralWhiteLevel", 5.3f};  ///< the light that becomes white
    Engine::Field<float> neutralWhiteClip{this, "neutralWhiteClip", 10};
};

/// What each channel of the result takes of red, green and blue.
struct ChannelMixerSettings : Engine::Record {
    Engine::Field<Engine::Vector3> red{this, "red", {1, 0, 0}};
    Engine::Field<Engine::Vector3> green{this, "green", {0, 1, 0}};
    Engine::Field<Engine::Vector3> blue{this, "blue", {0, 0, 1}};
    Engine::Field<int> currentEditingChannel{this, "currentEditingChannel"};
};

// Colour wheels: red, green and blue are a direction, alpha is the strength.
struct LogColorSettings : Engine::Record {
    Engine::Field<Engine::Color> slope{this, "slope", Engine::Color::Clear()};
    Engine::Field<Engine::Color> power{this, "power", Engine::Color::Clear()};
    Engine::Field<Engine::Color> offset{this, "offset", Engine::Color::Clear()};
};
struct LinearColorSettings : Engine::Record {
    Engine::Field<Engine::Color> lift{this, "lift", Engine::Color::Clear()};
    Engine::Field<Engine::Color> gamma{this, "gamma", Engine::Color::Clear()};
    Engine::Field<Engine::Color> gain{this, "gain", Engine::Color::Clear()};
};
struct ColorSettings : Engine::Record {
    Engine::Field<LogColorSettings> log{this, "log"};
    Engine::Field<LinearColorSettings> linear{this, "linear"};
};

/// At first none of them changes anything.
struct CurvesSettings : Engine::Record {
    CurvesSettings();

    Engine::Field<ColorGradingCurve> master{this, "master"}, red{this, "red"}, green{this, "green"}, blue{this, "blue"};
    // A change of the second over the first; 0.5 is none.
    Engine::Field<ColorGradingCurve> hueVShue{this, "hueVShue"}, hueVSsat{this, "hueVSsat"};
    Engine::Field<ColorGradingCurve> satVSsat{this, "satVSsat"}, lumVSsat{this, "lumVSsat"};
    // What an editor shows.
    Engine::Field<int> e_CurrentEditingCurve{this, "e_CurrentEditingCurve"};
    Engine::Field<bool> e_CurveY{this, "e_CurveY", true};
    Engine::Field<bool> e_CurveR{this, "e_CurveR"}, e_CurveG{this, "e_CurveG"}, e_CurveB{this, "e_CurveB"};
};

class ColorGradingPostEffectData : public IPostEffectData {
public:
    Engine::Field<CurvesSettings> curves{this, "curves"};
    Engine::Field<TonemappingSettings> toneMapping{this, "toneMapping"};
    Engine::Field<BasicSettings> basicSetting{this, "basicSetting"};
    Engine::Field<ColorSettings> colorSetting{this, "colorSetting"};
    Engine::Field<ChannelMixerSettings> channelMixer{this, "channelMixer"};
    /// Draws the table.
    Engine::Field<std::shared_ptr<Engine::Shader>> targetShader{this, "targetShader"};
    Engine::Ref<PostEffectColorGrading> TargetPostEffectColorGrading;

    PostEffectType GetPostEffectType() const override { return PostEffectType::ColorGrading; }
    /// Whoever changes a field calls it, so that the target pass follows.
    void OnValuesChanged();
};
