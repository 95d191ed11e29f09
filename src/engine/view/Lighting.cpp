/*
 * Sets the shader values for light, fog, time and shadows that drawing reads from the shared
 * Graphics values. Prepare runs once before a camera draws and settles whether there are shadows;
 * ShineOn then switches the sun between the things drawn, and skips the work while layer and
 * shadow wish stay the same. DrawFlares adds the flares of directional lights for cameras that
 * show the sky.
 */
#include "engine/view/Lighting.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/render/Light.h"
#include "engine/view/Camera.h"

namespace Engine {

namespace {

/// Shaders of this level and below leave the finer things out.
constexpr int LowShaderDetail = 200;
/// The shaders' clock starts again after so many seconds, since floats grow coarse.
constexpr double ShaderTimeSpan = 7200;

struct LightingNames {
    NameId time = "_Time", eye = "_Eye", cameraRange = "_CameraRange";
    NameId sunDirection = "_SunDirection", sunColor = "_SunColor", shadowStrength = "_ShadowStrength";
    NameId sky = "_AmbientSky", equator = "_AmbientEquator", ground = "_AmbientGround";
    NameId fogColor = "_FogColor", fogShape = "_FogShape";
    NameId shadows = "SHADOWS", softShadows = "SOFT_SHADOWS", lowDetail = "LOW_DETAIL";
    NameId shadowMap = "SHADOW_MAP";  ///< there are shadows, whether or not the renderer asks for them

    static const LightingNames& Get() {
        // Built on the first call and kept, so the names are turned into ids once instead of for
        // each camera.
        static const LightingNames names;
        return names;
    }
};

/// As the shaders' ToLinear.
Color InLinearLight(const Color& color) {
    // Each colour channel is multiplied by itself, so 0.5 becomes 0.25, while the factor 1 leaves
    // alpha as it is.
    return color * Color{color.r, color.g, color.b, 1};
}

/// See FogAt of the shaders.
Vector4 ShapeOfFog(const Fog& fog) {
    if (!fog.on) return {0, 0, 0, 1};
    if (fog.mode == Fog::Mode::Exponential) return {fog.density, 0, 0, 1};
    if (fog.mode == Fog::Mode::ExponentialSquared) return {0, fog.density * fog.density, 0, 1};
    // The least length avoids a division by zero when start and end coincide. A start of 10 and an
    // end of 110 give -0.01 and 1.1, a line that is 1 at distance 10 and 0 at 110.
    const float length = std::max(fog.end - fog.start, 0.001f);
    return {0, 0, -1 / length, fog.end / length};
}

std::shared_ptr<Mesh> MakeFlareSquare() {
    auto square = std::make_shared<Mesh>();
    square->vertices = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    square->triangles = {{0, 1, 2, 2, 3, 0}};
    return square;
}

}  // namespace

Lighting::Lighting(Runtime& runtime)
    : _runtime(runtime), _graphics(runtime.Service<Graphics>()), _shadowMap(runtime), _flareSquare(MakeFlareSquare()) {}

const Light* Lighting::SunOf(int layer) const {
    const Light* sun = nullptr;
    for (const Light* light : _lights.All()) {
        if (light->kind != Light::Kind::Directional || !Holds(light->cullingMask, layer)) continue;
        // Equal intensities are decided by the lower id, so the choice does not depend on the
        // order of the list.
        if (!sun || light->intensity > sun->intensity ||
            (light->intensity == sun->intensity && light->GetId() < sun->GetId()))
            sun = light;
    }
    return sun;
}

void Lighting::Prepare(const Camera& camera) {
    const LightingNames& names = LightingNames::Get();
    ShaderValues& values = _graphics.values;
    const Vector3 eye = camera.GetTransform().Position();
    // The remainder is taken in double and narrowed afterwards, which keeps the fractions of a
    // second: 7205.25 becomes 5.25.
    values.Set(names.time, float(std::fmod(_runtime.Time().now, ShaderTimeSpan)));
    values.Set(names.eye, Vector4{eye.x, eye.y, eye.z, 1});
    values.Set(names.cameraRange, Vector4{camera.nearDistance, camera.farDistance});
    values.Set(names.lowDetail, float(_graphics.settings.shaderDetail <= LowShaderDetail));
    HandAir();

    const Light* const sun = SunOf(0);
    const Shadows::Kind allowed = _graphics.settings.shadows.kind;
    // The shadow map comes last in the chain, so it is drawn just when the sun, the settings and
    // the camera all allow shadows, and its own result has the final word.
    _hasShadows = sun && sun->shadows != Light::ShadowKind::None && allowed != Shadows::Kind::None &&
                  camera.IsActiveAndEnabled() && !camera.replacementShader && _shadowMap.Draw(camera, *sun);
    values.Set(names.shadowMap, float(_hasShadows));
    values.Set(names.softShadows,
               float(_hasShadows && sun->shadows == Light::ShadowKind::Soft && allowed == Shadows::Kind::HardAndSoft));
    // The last camera may have left the same pair here with another state of _hasShadows. Without
    // the reset ShineOn would return early and keep the old values.
    _shone.reset();
    ShineOn(0, true);
}

void Lighting::HandAir() {
    const LightingNames& names = LightingNames::Get();
    ShaderValues& values = _graphics.values;
    AmbientLight& ambient = _graphics.settings.ambient;
    const bool hasThree = ambient.mode != AmbientLight::Mode::OneColor;
    const Color sky = InLinearLight(ambient.sky);
    const Color equator = hasThree ? InLinearLight(ambient.equator) : sky;
    const Color ground = hasThree ? InLinearLight(ambient.ground) : sky;
    // The equator counts twice and the weights add up to 1, so with a single colour the average is
    // that colour. It is written back into the settings.
    ambient.average = (sky + equator * 2 + ground) * 0.25f;
    values.Set(names.sky, sky);
    values.Set(names.equator, equator);
    values.Set(names.ground, ground);
    values.Set(names.fogColor, InLinearLight(_graphics.settings.fog.color));
    values.Set(names.fogShape, ShapeOfFog(_graphics.settings.fog));
}

void Lighting::ShineOn(int layer, bool receivesShadows) {
    // The exchange records the new wish and compares the former one. An empty _shone equals no
    // pair, so the first call after a reset does the work.
    if (const std::pair wanted(layer, receivesShadows); std::exchange(_shone, wanted) == wanted) return;
    const LightingNames& names = LightingNames::Get();
    ShaderValues& values = _graphics.values;
    const Light* const sun = SunOf(layer);
    // A light shines along its forward axis, so the way to it is the opposite. Without a sun the
    // direction is up and the colour black, which leaves the shaders a valid direction.
    const Vector3 toSun = sun ? -sun->GetTransform().Forward() : Vector3::Up();
    values.Set(names.sunDirection, Vector4{toSun.x, toSun.y, toSun.z});
    values.Set(names.sunColor, sun ? InLinearLight(sun->color) * sun->intensity : Color::Black());
    values.Set(names.shadowStrength, sun ? sun->shadowStrength.Get() : 0.0f);
    values.Set(names.shadows, float(_hasShadows && receivesShadows && sun && sun->shadows != Light::ShadowKind::None));
}

void Lighting::DrawFlares(const Camera& camera) {
    if (camera.clearMode != ClearMode::Sky || camera.replacementShader || camera.flat || !camera.IsActiveAndEnabled())
        return;
    for (const Light* light : _lights.All()) {
        if (!light->flare.Get() || light->kind != Light::Kind::Directional) continue;
        const Vector3 toLight = -light->GetTransform().Forward();
        // A light at a right angle to the view or behind the camera gets no flare.
        if (Dot(toLight, camera.GetTransform().Forward()) <= 0) continue;
        DrawMesh flare{_flareSquare, light->flare.Get()};
        flare.values.Set("_FlareDirection", Vector4{toLight.x, toLight.y, toLight.z});
        flare.values.Set("_FlareColor", light->color.Get() * light->intensity);
        _graphics.Run(flare);
    }
}

}  // namespace Engine
