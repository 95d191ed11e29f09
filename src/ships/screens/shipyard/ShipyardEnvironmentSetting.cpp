/*
 * Swaps the look of the global graphics settings for as long as this object exists, and puts back
 * what it found.
 */
#include "ships/screens/shipyard/ShipyardEnvironmentSetting.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"

ENGINE_COMPONENT(ShipyardEnvironmentSetting);

void ShipyardEnvironmentSetting::OnEnabled() {
    // Taken once, before the base class acts. On a later enabling the settings could already hold
    // the shipyard's look, which would then be restored as the old one.
    if (!_before) {
        const auto& graphics = Engine::Service<Engine::Graphics>();
        const auto& settings = graphics.settings;
        _before = Look{settings.sky, settings.fog, settings.ambient, graphics.values.Number("_IsNight")};
    }
    EnvironmentSetting::OnEnabled();
}

void ShipyardEnvironmentSetting::OnDestroyed() {
    if (_before) {
        auto& graphics = Engine::Service<Engine::Graphics>();
        graphics.settings.sky = _before->sky;
        graphics.settings.fog = _before->fog;
        graphics.settings.ambient = _before->ambient;
        graphics.values.Set("_IsNight", _before->isNight);
    }
    EnvironmentSetting::OnDestroyed();
}
