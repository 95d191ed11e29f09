/*
 * Carries lighting between live engine objects and the records of an asset, in both directions.
 * SaveSetting reads the lights and the clouds into the records; SetUpSetting writes them back and
 * ends with the air, which goes to the render settings that the whole engine shares. The air is
 * recorded separately, through SaveEnv. Flares have no key but their position, so both directions
 * must be given them in the same order.
 */
#include "render/environment/EnvSettingStage.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/view/Renderer.h"
#include "render/environment/EnvironmentSetting.h"

ENGINE_ASSET(EnvSettingStage);

// The component has the same fields through AirFields, so they are copied one to one.
// EnvironmentSetting::OnEnabled fills a temporary record this way just to call SetUpEnv on it.
void EnvLightData::SaveEnv(const EnvironmentSetting& environmentSetting) {
    HOTFIX(SaveEnv, environmentSetting);
    _skyMaterial = environmentSetting._skyMaterial;
    _SkyColor = environmentSetting._SkyColor;
    _EquatorColor = environmentSetting._EquatorColor;
    _GroundColor = environmentSetting._GroundColor;
    _enableFog = environmentSetting._enableFog;
    _fogColor = environmentSetting._fogColor;
    _fogMode = environmentSetting._fogMode;
    _density = environmentSetting._density;
    _fogStartDistance = environmentSetting._fogStartDistance;
    _fogEndDistance = environmentSetting._fogEndDistance;
}

void EnvLightData::SetUpEnv() const {
    HOTFIX(SetUpEnv);
    Engine::RenderSettings& settings = Engine::Service<Engine::Graphics>().settings;
    settings.sky = _skyMaterial;
    settings.ambient.sky = _SkyColor;
    settings.ambient.equator = _EquatorColor;
    settings.ambient.ground = _GroundColor;
    // The fog is replaced as a whole and by position, so the values must keep the order of the
    // fog's members. A switch made earlier through VisibleFog is overwritten by _enableFog.
    settings.fog = {_enableFog, _fogColor, _fogMode, _density, _fogStartDistance, _fogEndDistance};
}

void DirectionalLightData::SaveLight(const Engine::Light& light) {
    HOTFIX(SaveLight, light);
    _lightTrans->SaveTrans(light.GetTransform());
    _lightColor = light.color;
    _lightIntensity = light.intensity;
    _indirectMultiplier = light.indirectIntensity;
    _lightShadows = light.shadows;
    _shadowStrength = light.shadowStrength;
    _shadowResolution = light.shadowResolution;
    _shadowBias = light.shadowBias;
    _shadowNormalBias = light.shadowNormalBias;
    _shadowNearPlane = light.shadowNearPlane;
    _flare = light.flare;
    _renderMode = light.importance;
    _cullingMask = light.cullingMask;
}

void DirectionalLightData::SetLight(Engine::Light& light) const {
    HOTFIX(SetLight, light);
    _lightTrans->SetUpTrans(light.GetTransform());
    light.color = _lightColor;
    light.intensity = _lightIntensity;
    light.indirectIntensity = _indirectMultiplier;
    light.shadows = _lightShadows;
    light.shadowStrength = _shadowStrength;
    light.shadowResolution = _shadowResolution;
    light.shadowBias = _shadowBias;
    light.shadowNearPlane = _shadowNearPlane;
    light.flare = _flare;
    light.importance = _renderMode;
    light.cullingMask = _cullingMask;
}

void EnvSettingStage::Reset() {
    HOTFIX(Reset);
    *_cloud = {};
    *_envLight = {};
    *_directionLight = *_waterLight = {};
    _postEffectList->clear();
    // Emptying the list first discards the old records. Going straight to MAX_FLARE_LIGHT would
    // leave a list that already has four as it was, with its saved values.
    _flareList.Resize(0);
    _flareList.Resize(MAX_FLARE_LIGHT);
}

void EnvSettingStage::SaveSetting(const Engine::Light& globalLight, const Engine::Light& waterLight,
                                  const std::vector<Engine::Light*>& flareList, Engine::SceneObject* cloudGo) {
    HOTFIX(SaveSetting, globalLight, waterLight, flareList, cloudGo);
    _directionLight->SaveLight(globalLight);
    _waterLight->SaveLight(waterLight);
    // With two flares and four records, records 2 and 3 keep what they held; with six flares, the
    // last two are not saved. A null flare still uses up its index, so those after it stay paired
    // with their own records.
    for (std::size_t i = 0; i < std::min(flareList.size(), _flareList.Size()); ++i)
        if (flareList[i]) _flareList[i]->SaveLight(*flareList[i]);

    // A missing cloud object is recorded as clouds switched off.
    _cloud->_cloudEnable = cloudGo && cloudGo->IsActiveSelf();
    // The material and the placement from an earlier save stay in the record here; SetUpSetting
    // doesn't read them while the clouds are off.
    if (!_cloud->_cloudEnable) return;
    if (const auto* renderer = cloudGo->Get<Engine::Renderer>()) _cloud->_cloudMat = renderer->SharedMaterial();
    _cloud->_cloudTransData->SaveTrans(cloudGo->GetTransform());
}

void EnvSettingStage::SetUpSetting(Engine::Light& globalLight, Engine::Light& waterLight,
                                   const std::vector<Engine::Light*>& flareList, Engine::SceneObject* cloudGo) const {
    HOTFIX(SetUpSetting, globalLight, waterLight, flareList, cloudGo);
    _directionLight->SetLight(globalLight);
    _waterLight->SetLight(waterLight);
    for (std::size_t i = 0; i < std::min(flareList.size(), _flareList.Size()); ++i)
        if (flareList[i]) _flareList[i]->SetLight(*flareList[i]);

    // The object is switched in both cases, so clouds left on by an earlier setting disappear when
    // this one has none.
    if (cloudGo) cloudGo->SetActive(_cloud->_cloudEnable);
    if (cloudGo && _cloud->_cloudEnable) {
        if (auto* const renderer = cloudGo->Get<Engine::Renderer>()) renderer->SetMaterial(_cloud->_cloudMat);
        _cloud->_cloudTransData->SetUpTrans(cloudGo->GetTransform());
    }
    // This comes last and doesn't depend on the clouds. EnvironmentSetting::OnEnabled writes the
    // same shared settings, so whichever of the two runs later decides sky, ambient colours and
    // fog.
    _envLight->SetUpEnv();
}

std::shared_ptr<IPostEffectData> EnvSettingStage::GetPostEffect(PostEffectType type) const {
    HOTFIX(GetPostEffect, type);
    for (const auto& data : _postEffectList.Get())
        if (data && data->GetPostEffectType() == type) return data;
    return nullptr;
}
