#pragma once

#include <optional>

#include "engine/render/RenderSettings.h"
#include "render/environment/EnvironmentSetting.h"

/// The shipyard's own sky, air and light. Those from before come back when it is destroyed.
class ShipyardEnvironmentSetting : public EnvironmentSetting {
public:
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    struct Look {
        std::shared_ptr<Engine::Material> sky;
        Engine::Fog fog;
        Engine::AmbientLight ambient;
        float isNight;
    };
    std::optional<Look> _before;
};
