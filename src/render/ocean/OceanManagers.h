#pragma once

#include "engine/render/Texture.h"
#include "render/ocean/BaseOceanRTTManager.h"
#include "ui/animation/AnimatedTexture.h"

/// A sea without waves: the renderer of its object, at the object's height.
class FlatOceanRTTManager : public BaseOceanRTTManager {
private:
    void SetupOceanMaterial(const std::shared_ptr<Engine::Material>& material) override;
    void ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) override;
};

class SimpleOceanRTTManager : public FlatOceanRTTManager {
public:
    WaterType GetOceanType() const override { return WaterType::SimpleWater; }
};

class PlaneOceanRTTManager : public FlatOceanRTTManager {
public:
    WaterType GetOceanType() const override { return WaterType::PlaneWater; }
};

/// For devices below shader model 3.
class Gles2OceanRTTManager : public FlatOceanRTTManager {
public:
    WaterType GetOceanType() const override { return WaterType::GLES2Water; }
};

/// A sea with waves: the ProjectedGrid of its object.
class GridOceanRTTManager : public BaseOceanRTTManager {
private:
    void SetupOceanMaterial(const std::shared_ptr<Engine::Material>& material) override;
};

/// Its shader moves the grid by a few waves of its own.
class VertexOceanRTTManager : public GridOceanRTTManager {
public:
    WaterType GetOceanType() const override { return WaterType::VertexWater; }

private:
    void ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) override;
};

/// Its waves come from the OceanWaveRenderer of its object.
class FFTOceanRTTManager : public GridOceanRTTManager {
public:
    // A series of textures that the material shows by turns.
    Engine::Field<Engine::NameId> _destTextureName{this, "_destTextureName"};
    Engine::Field<float> _FPS{this, "_FPS"};
    Engine::Field<std::vector<std::shared_ptr<Engine::Texture>>> _targetTextureFrames{this, "_targetTextureFrames"};

    WaterType GetOceanType() const override { return WaterType::FFTWater; }
    /// The engine lights in linear colours, so the colour stays as it is.
    static Engine::Color ConvertLinearToActiveColorSpace(Engine::Color color) { return color; }

    void OnLateFrame() override;

private:
    void OpenOceanTempleMethod(const EnvQualitySceneSettingData& setting,
                               const std::vector<BaseRTT*>& rttList) override;
    void ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) override;

    AnimatedTexture _animatedTexture;
};
