#pragma once

#include <memory>
#include <vector>

#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "render/environment/TransformData.h"
#include "render/post/IPostEffectData.h"

class EnvironmentSetting;

/// Ambient colours, fog and sky, as fields of a record or a component.
template <class Owner>
struct AirFields : Owner {
    Engine::Field<std::shared_ptr<Engine::Material>> _skyMaterial{this, "_skyMaterial"};
    Engine::Field<Engine::Color> _SkyColor{this, "_SkyColor", Engine::Color::White()};
    Engine::Field<Engine::Color> _EquatorColor{this, "_EquatorColor", Engine::Color::White()};
    Engine::Field<Engine::Color> _GroundColor{this, "_GroundColor", Engine::Color::Black()};
    Engine::Field<bool> _enableFog{this, "_enableFog"};
    Engine::Field<Engine::Color> _fogColor{this, "_fogColor", Engine::Color::White()};
    Engine::Field<Engine::Fog::Mode> _fogMode{this, "_fogMode", Engine::Fog::Mode::ExponentialSquared};
    Engine::Field<float> _density{this, "_density", 0.0001f};
    Engine::Field<float> _fogStartDistance{this, "_fogStartDistance"};
    Engine::Field<float> _fogEndDistance{this, "_fogEndDistance"};
};

struct EnvLightData : AirFields<Engine::Record> {
    void SaveEnv(const EnvironmentSetting& environmentSetting);
    /// Leaves the mode of the ambient light alone.
    void SetUpEnv() const;
    EnvLightData Clone() const { return *this; }
};

struct DirectionalLightData : Engine::Record {
    enum class LightMode { Realtime, Mixed, Baked };

    void SaveLight(const Engine::Light& light);
    /// All but the mode and the normal bias.
    void SetLight(Engine::Light& light) const;

    Engine::Field<TransformData> _lightTrans{this, "_lightTrans"};
    Engine::Field<Engine::Color> _lightColor{this, "_lightColor"};
    Engine::Field<LightMode> _lightMode{this, "_lightMode"};
    Engine::Field<float> _lightIntensity{this, "_lightIntensity"};
    Engine::Field<float> _indirectMultiplier{this, "_indirectMultiplier"};
    Engine::Field<Engine::Light::ShadowKind> _lightShadows{this, "_lightShadows"};
    Engine::Field<float> _shadowStrength{this, "_shadowStrength"};
    Engine::Field<int> _shadowResolution{this, "_shadowResolution", -1};
    Engine::Field<float> _shadowBias{this, "_shadowBias"};
    Engine::Field<float> _shadowNormalBias{this, "_shadowNormalBias"};
    Engine::Field<float> _shadowNearPlane{this, "_shadowNearPlane"};
    Engine::Field<std::shared_ptr<Engine::Material>> _flare{this, "_flare"};
    Engine::Field<Engine::Light::Importance> _renderMode{this, "_renderMode"};
    Engine::Field<int> _cullingMask{this, "_cullingMask"};
};

struct CloudSettingData : Engine::Record {
    Engine::Field<bool> _cloudEnable{this, "_cloudEnable"};
    Engine::Field<TransformData> _cloudTransData{this, "_cloudTransData"};
    Engine::Field<std::shared_ptr<Engine::Material>> _cloudMat{this, "_cloudMat"};
};

/// The light of one kind of scene at one level of quality, or that of a stage; a data asset.
class EnvSettingStage : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr int MAX_FLARE_LIGHT = 4;

    void Reset();
    /// Takes lights and clouds as they stand; not the air. Flares are paired with records by index, as far as both go.
    void SaveSetting(const Engine::Light& globalLight, const Engine::Light& waterLight,
                     const std::vector<Engine::Light*>& flareList, Engine::SceneObject* cloudGo);
    /// Sets lights, clouds and air; no post effect.
    void SetUpSetting(Engine::Light& globalLight, Engine::Light& waterLight,
                      const std::vector<Engine::Light*>& flareList, Engine::SceneObject* cloudGo) const;

    const std::vector<std::shared_ptr<IPostEffectData>>& GetPostEffect() const { return _postEffectList; }
    /// The first of this type, or null.
    std::shared_ptr<IPostEffectData> GetPostEffect(PostEffectType type) const;

    Engine::Field<CloudSettingData> _cloud{this, "_cloud"};
    Engine::Field<EnvLightData> _envLight{this, "_envLight"};
    Engine::Field<DirectionalLightData> _directionLight{this, "_directionLight"};
    Engine::Field<std::vector<std::shared_ptr<IPostEffectData>>> _postEffectList{this, "_postEffectList"};
    Engine::Field<DirectionalLightData> _waterLight{this, "_waterLight"};
    Engine::FieldList<DirectionalLightData> _flareList{this, "_flareList"};
};
