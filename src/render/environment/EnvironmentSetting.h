#pragma once

#include <memory>
#include <string>

#include "engine/template/Template.h"
#include "render/environment/EnvSettingStage.h"

namespace Engine {
class Camera;
class Collider;
}  // namespace Engine

enum class eDayAndNight { Day = 0, Night = 1 };

/// The sun of one stage.
struct SingleStageLightSetting {
    std::string lightMode;
    Engine::Vector3 lightRotation;  ///< in degrees
    Engine::Color lightColor;
    float lightIntensity = 0;
};

/// A scene's own air, sky and time of day, which it sets each time that it is enabled.
class EnvironmentSetting : public AirFields<Engine::Component> {
public:
    /// For the next time that it is enabled.
    void SetSkyBoxMaterial(std::shared_ptr<Engine::Material> material);
    void VisibleFog(bool visible);
    void SetStageLightSetting(const SingleStageLightSetting& setting);
    /// In place of all effects that hang there.
    void AttachEffectUnderCamera(Engine::Camera* camera);
    Engine::Collider* OceanCollider() const { return _oceanCollider; }

    void OnEnabled() override;

    Engine::Field<std::shared_ptr<Engine::Template>> cameraEffect{this, "cameraEffect"};
    Engine::Field<eDayAndNight> dayAndNight{this, "dayAndNight"};
    // The scenery below the top level of quality, and at it.
    Engine::Field<Engine::SceneObject> standEnv{this, "standEnv", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> highEnv{this, "highEnv", Engine::Unset::StaysEmpty};

private:
    Engine::Field<bool> _isSetedSkyBox{this, "_isSetedSkyBox"};
    Engine::Field<Engine::Light> _sceneObjectLight{this, "_sceneObjectLight", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Collider> _oceanCollider{this, "_oceanCollider", Engine::Unset::StaysEmpty};
};
