/*
 * Supplies what the kinds of sea do differently: where the material goes and which height the
 * shaders get. The base class calls SetupOceanMaterial and then OpenOceanTempleMethod while it
 * opens, and ProcessExtedGlobalShaderSetting in each frame. Flat seas draw with their own
 * renderer, while the others pass the material to a ProjectedGrid.
 */
#include "render/ocean/OceanManagers.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"
#include "render/environment/EnvQualitySceneSettingData.h"
#include "render/environment/QdrShaderDefine.h"
#include "render/ocean/OceanWaveRenderer.h"
#include "render/ocean/ProjectedGrid.h"

ENGINE_COMPONENT(FlatOceanRTTManager);
ENGINE_COMPONENT(SimpleOceanRTTManager);
ENGINE_COMPONENT(PlaneOceanRTTManager);
ENGINE_COMPONENT(Gles2OceanRTTManager);
ENGINE_COMPONENT(GridOceanRTTManager);
ENGINE_COMPONENT(VertexOceanRTTManager);
ENGINE_COMPONENT(FFTOceanRTTManager);

void FlatOceanRTTManager::SetupOceanMaterial(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetupOceanMaterial, material);
    if (auto* const renderer = Get<Engine::Renderer>()) renderer->SetMaterial(material);
}

void FlatOceanRTTManager::ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) {
    HOTFIX(ProcessExtedGlobalShaderSetting, globals);
    // Read anew in each frame, so moving the object moves the water level. The field _oceanHeight
    // has no part in it.
    globals.Set(QdrShaderDefine::F_OceanHeight, GetTransform().Position().y);
}

void GridOceanRTTManager::SetupOceanMaterial(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetupOceanMaterial, material);
    if (auto* const grid = Get<ProjectedGrid>()) grid->SetOceanTopSideMaterial(material);
}

void VertexOceanRTTManager::ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) {
    HOTFIX(ProcessExtedGlobalShaderSetting, globals);
    // Here the field sets the level, and the height of the object does not count.
    globals.Set(QdrShaderDefine::F_OceanHeight, _oceanHeight.Get());
}

void FFTOceanRTTManager::ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) {
    HOTFIX(ProcessExtedGlobalShaderSetting, globals);
    // Goes out as F_WaterHeight, so this sea leaves F_OceanHeight at whatever was last written
    // there.
    globals.Set(QdrShaderDefine::F_WaterHeight, GetTransform().Position().y);
}

void FFTOceanRTTManager::OpenOceanTempleMethod(const EnvQualitySceneSettingData& setting,
                                               const std::vector<BaseRTT*>& rttList) {
    HOTFIX(OpenOceanTempleMethod, setting, rttList);
    // destMaterial is already the one of the new setting, because OpenOcean stores it first and
    // calls this step last.
    _animatedTexture.Initialize({_destTextureName, _FPS, _targetTextureFrames, destMaterial});
    if (auto* const waves = Get<OceanWaveRenderer>()) waves->SetWaveData(setting.FFTWavaData);
}

void FFTOceanRTTManager::OnLateFrame() {
    HOTFIX(OnLateFrame);
    _animatedTexture.Update();
    static const Engine::NameId glossy = "_GlossyEnvironmentColor";
    auto& graphics = Engine::Service<Engine::Graphics>();
    Engine::Color ambient = graphics.settings.ambient.average;
    ambient.a = 1;
    // Scales the ambient light by the strength of reflections: an average red of 0.4 at an
    // intensity of 0.5 gives 0.2. It is set in each frame, so changes to either reach the shaders.
    graphics.values.Set(glossy, ConvertLinearToActiveColorSpace(ambient * graphics.settings.reflectionIntensity));
}
