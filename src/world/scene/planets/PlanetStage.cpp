/*
 * Gives the planets and their labels layers of their own, and swaps the global rendering state
 * while the stage is enabled. Enabling stores fog, ambient light, the night value and the target
 * camera in members before it overwrites or switches them off, and disabling puts them back from
 * there. The two have to alternate: a second enabling in a row would store the stage's own values
 * as the old ones.
 */
#include "world/scene/planets/PlanetStage.h"

#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "render/camera/CameraControllerBase.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(PlanetStage);

namespace {

constexpr const char* Night = "_IsNight";

}  // namespace

void PlanetStage::OnCreated() {
    auto& layers = GetRuntime().Service<Engine::Layers>();
    const int planets = layers.Number("Planets"), plates = layers.Number("PlanetLabels");
    GetObject().SetLayerOfTree(planets);
    labels->GetObject().SetLayerOfTree(plates);
    // A culling mask holds one bit for a layer, so layer 9 gives 1 << 9 = 512 and the camera draws
    // that layer alone.
    planetCamera->cullingMask = 1 << planets;
    if (labels->WorldCamera()) labels->WorldCamera()->cullingMask = 1 << plates;
}

void PlanetStage::OnEnabled() {
    auto& graphics = Engine::Service<Engine::Graphics>();
    _fogBefore = graphics.settings.fog;
    _ambientBefore = graphics.settings.ambient;
    _nightBefore = graphics.values.Number(Night);
    graphics.settings.fog.on = false;
    graphics.settings.ambient = {.mode = Engine::AmbientLight::Mode::ThreeColors,
                                 .sky = skyColor,
                                 .equator = equatorColor,
                                 .ground = groundColor};
    graphics.values.Set(Night, 0.0f);

    _cameraBefore = RenderSystem::GetTargetCamera();
    // Fog and light are swapped by now; without a target camera both references stay empty, and
    // OnDisabled skips them.
    if (!_cameraBefore) return;
    _controllerBefore = _cameraBefore->GetObject().GetInParents<CameraControllerBase>();
    if (_controllerBefore) _controllerBefore->ignoreUseInput = true;
    _cameraBefore->GetObject().SetActive(false);
}

void PlanetStage::OnDisabled() {
    auto& graphics = Engine::Service<Engine::Graphics>();
    graphics.settings.fog = _fogBefore;
    graphics.settings.ambient = _ambientBefore;
    graphics.values.Set(Night, _nightBefore);
    if (_controllerBefore) _controllerBefore->ignoreUseInput = false;
    if (_cameraBefore) _cameraBefore->GetObject().SetActive(true);
    // Cleared so that a later enabling which finds no camera does not leave an old controller to
    // be released again.
    _controllerBefore = nullptr;
    _cameraBefore = nullptr;
}
