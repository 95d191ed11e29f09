#pragma once

#include <cstdint>

#include "core/types/EnumNames.h"
#include "engine/render/RenderSettings.h"
#include "engine/template/Field.h"
#include "services/settings/GameConfig.h"

/// What one level of the graphics means.
class QualitySettingData : public Engine::Record {
public:
    NESTED_NAMED_ENUM(ScreenResolution, HD = 0, FHD = 1);
    NESTED_NAMED_ENUM(TextureRes, Full = 0, Half = 1, Quarter = 2);
    /// Frames per second.
    NESTED_NAMED_ENUM(FPSMode, FastMode = 15, MidMode = 20, NormalMode = 30, HighMode = 60);
    /// Shaders above this level are replaced by simpler ones.
    NESTED_NAMED_ENUM(ShaderLOD, Vertex = 200, Diffuse = 200, BumpedSpecular = 500, ParallaxSpecular = 500);
    NESTED_NAMED_ENUM(WaterType, SimpleWater = 0, PlaneWater = 1, VertexWater = 2, FFTWater = 3, GLES2Water = 4);

    QualitySettingData() = default;
    explicit QualitySettingData(GameConfig::QuilityLevel level) { _quilityLevel = level; }
    /// The same settings for another level.
    QualitySettingData ShallowCopy(GameConfig::QuilityLevel level) const;

    GameConfig::QuilityLevel QuilityLevel() const { return _quilityLevel; }

private:
    Engine::Field<GameConfig::QuilityLevel> _quilityLevel{this, "_quilityLevel"};

public:
    Engine::Field<ScreenResolution> _screenResolution{this, "_screenResolution"};
    Engine::Field<TextureRes> _textureResolution{this, "_textureResolution"};
    Engine::Field<Engine::Shadows::Kind> _shadow{this, "_shadow"};
    Engine::Field<float> _shadowDistance{this, "_shadowDistance"};
    Engine::Field<Engine::Shadows::MaskMode> _shadowMask{this, "_shadowMask"};
    Engine::Field<std::int32_t> _shadowCascades{this, "_shadowCascades"};
    Engine::Field<Engine::Shadows::Resolution> _shadowRes{this, "_shadowRes"};
    Engine::Field<std::int32_t> _vsyncCount{this, "_vsyncCount"};  ///< refreshes of the screen a frame; 0 for none
    Engine::Field<float> _lodBias{this, "_lodBias"};
    Engine::Field<FPSMode> _fpsMode{this, "_fpsMode"};
    Engine::Field<std::int32_t> _maxBattleEffectCount{this, "_maxBattleEffectCount", 50};
    /// Seconds between two checks of which effects are seen.
    Engine::Field<float> _updateBattleEffectVisibleTimer{this, "_updateBattleEffectVisibleTimer", 0.15f};
    /// Screens with more dots per inch are drawn smaller.
    Engine::Field<std::int32_t> _targetDPI{this, "_targetDPI", 326};
    Engine::Field<bool> _buildEffectDisable{this, "_buildEffectDisable"};
    Engine::Field<ShaderLOD> _shaderLod{this, "_shaderLod"};
    Engine::Field<WaterType> _cityWaterType{this, "_cityWaterType"};
    Engine::Field<WaterType> _otherWaterType{this, "_otherWaterType"};
    Engine::Field<bool> _postProcessToggle{this, "_postProcessToggle"};
};
