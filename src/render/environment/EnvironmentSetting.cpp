/*
 * Applies a scene's own air, time of day, camera effect and scenery when the component is enabled.
 * Most values go to graphics settings shared with GlobalEnvironment, so a later write from there
 * replaces them. The sun is found by its name and then kept for SetStageLightSetting.
 */
#include "render/environment/EnvironmentSetting.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "render/environment/QualityInForce.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(EnvironmentSetting);

namespace {

constexpr std::string_view SceneLightName = "Directional light";

}  // namespace

void EnvironmentSetting::OnEnabled() {
    HOTFIX(OnEnabled);
    auto& graphics = Engine::Service<Engine::Graphics>();
    EnvLightData air;
    air.SaveEnv(*this);
    air.SetUpEnv();
    // SetUpEnv doesn't touch the mode, so it is set here for the sky, equator and ground colours
    // to take effect.
    graphics.settings.ambient.mode = Engine::AmbientLight::Mode::ThreeColors;
    AttachEffectUnderCamera(RenderSystem::GetTargetCamera());
    graphics.values.Set("_IsNight", dayAndNight == eDayAndNight::Night ? 1.0f : 0.0f);

    // A light that is already assigned is kept; otherwise the first with the right name is taken.
    for (Engine::Light* const light : GetRuntime().GetScenes().FindAll<Engine::Light>())
        if (!_sceneObjectLight && light->GetObject().Name() == SceneLightName) _sceneObjectLight = light;

    const auto level = QualityInForce();
    if (!level) return;
    // Good itself still counts as standard; only levels above it show highEnv. With no level in
    // force, both sceneries stay as they are.
    const bool isHigh = *level > GameConfig::QuilityLevel::Good;
    if (standEnv) standEnv->SetActive(!isHigh);
    if (highEnv) highEnv->SetActive(isHigh);
}

void EnvironmentSetting::SetSkyBoxMaterial(std::shared_ptr<Engine::Material> material) {
    HOTFIX(SetSkyBoxMaterial, material);
    _skyMaterial = std::move(material);
    _isSetedSkyBox = false;
}

void EnvironmentSetting::VisibleFog(bool visible) {
    HOTFIX(VisibleFog, visible);
    _enableFog = visible;
    // Written at once as well as stored, since the field alone is read only when the component is
    // next enabled.
    Engine::Service<Engine::Graphics>().settings.fog.on = visible;
}

void EnvironmentSetting::SetStageLightSetting(const SingleStageLightSetting& setting) {
    HOTFIX(SetStageLightSetting, setting);
    // The child is used only if no light is known yet; if it has no light either, the setting is
    // dropped.
    if (const Engine::Transform* const child = GetTransform().Find(SceneLightName); child && !_sceneObjectLight)
        _sceneObjectLight = child->GetObject().Get<Engine::Light>();
    if (!_sceneObjectLight) return;
    _sceneObjectLight->GetTransform().SetLocalEulerAngles(setting.lightRotation);
    _sceneObjectLight->color = setting.lightColor;
    _sceneObjectLight->intensity = setting.lightIntensity;
}

void EnvironmentSetting::AttachEffectUnderCamera(Engine::Camera* camera) {
    HOTFIX(AttachEffectUnderCamera, camera);
    if (!camera) return;
    const auto present = camera->GetTransform().Children();
    // The loop runs over a copy because DestroyNow changes the camera's children on the way.
    for (const Engine::Transform* const child : std::vector(present.begin(), present.end()))
        if (child->GetObject().Name().find("VFX_") != std::string::npos) child->GetObject().DestroyNow();
    // The instance takes its prototype's name, which must contain "VFX_" for the next call to
    // remove it.
    if (const auto& effect = cameraEffect.Get())
        effect->Instantiate(&camera->GetObject()).SetName(effect->Prototype().Name());
}
