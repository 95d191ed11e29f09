/*
 * Runs the engine by hand to draw scenery into textures. Nothing moves unless Wait or Take steps
 * the runtime: loads and routines are started first and then given a fixed number of frames to
 * finish. One camera is in use at a time, either the studio's own or one that a template brought
 * along. Callers usually clear the stage, open a scene, add templates, wait and then take the
 * picture.
 */
#include "tools/pictures/Studio.h"

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "events/bus/EventSystemEntry.h"
#include "opengl/Offscreen.h"
#include "render/camera/CameraEventHandler.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/PostEffect.h"
#include "render/post/PostRenderManager.h"
#include "render/post/RenderSystem.h"

using namespace Engine;

namespace {

constexpr double FrameSeconds = 1.0 / 30;
/// Loads take two or three frames.
constexpr double LoadSeconds = 6 * FrameSeconds;

Camera& MakeStudioCamera(Runtime& runtime) {
    SceneObject& object = SceneObject::Create("StudioCamera");
    Camera& camera = object.Add<Camera>();
    camera.fieldOfView = 30;
    camera.nearDistance = 0.5f;
    camera.farDistance = 1500;
    // Every layer except this one is drawn.
    camera.cullingMask = ~runtime.Service<Layers>().Mask({"OceanDecal"});
    object.Add<CameraEventHandler>();
    return camera;
}

}  // namespace

Studio::Studio(Runtime& runtime, int width, int height)
    : _runtime(runtime), _stage(SceneObject::Create("Stage")), _ownCamera(MakeStudioCamera(runtime)) {
    DrawOffscreen(runtime);
    EventSystemEntry::Instance()->Initialize();
    Resize(width, height);
    // Must come before the first Wait, which switches the current camera off and on and needs one
    // to be set.
    LookThrough(_ownCamera);
    runtime.StartRoutine(GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None));
    // The routine advances only while time is stepped. It gets 12 frames, twice the usual, and the
    // check below turns a failed load into an exception.
    Wait(2 * LoadSeconds);
    if (!GlobalEnvironment::IsInitialized()) throw std::runtime_error("The environment does not load");
}

void Studio::Resize(int width, int height) {
    _runtime.Service<Device>().screen.Resize(width, height);
    FitTargets();
}

void Studio::FitTargets() {
    // The game draws low levels into a square of this size. Small pictures stay small.
    constexpr int LowSize = 1024;
    const Screen& screen = _runtime.Service<Device>().screen;
    // At a low level, a screen of 1280 by 720 gets targets of 1024 by 1024, while one of 852 by
    // 480 keeps its own size.
    const bool isSquare = _level < QuilityLevel::Good && screen.width >= LowSize;
    PostRenderManager::Instance()->ReInitialize(isSquare ? LowSize : screen.width, isSquare ? LowSize : screen.height);
}

void Studio::Open(EnvionmentSceneType scene, QuilityLevel level) {
    // Set first, because FitTargets reads it.
    _level = level;
    // The lowest level has no settings of the engine's own.
    const QuilityLevel chosen = std::max(level, GameConfig::QuilityLevelMin);
    _runtime.Service<StoredSettings>().Set(GameConfig::CurrentQualityKey, std::int32_t(chosen));
    GameConfig::Initialize();
    GameConfig::SetupNowQualitySetting();
    FitTargets();
    _runtime.StartRoutine(GlobalEnvironment::Instance()->OpenOcean(scene, level, {}));
    Wait(LoadSeconds);
}

void Studio::UseOnlyPass(PostEffectType pass) {
    for (PostEffect* const effect : GlobalEnvironment::Instance()->GetPostEffectList()) {
        // An inactive object would hide its pass whatever its switch says, so all are activated
        // and the switch alone decides.
        effect->GetObject().SetActive(true);
        effect->SetEnabled(effect->GetPostEffectType() == pass);
    }
    Wait(LoadSeconds);
}

SceneObject& Studio::Add(const std::string& path) {
    const auto loaded = _runtime.Service<Assets>().LoadNow<Template>(path);
    if (!loaded) throw std::runtime_error(path + " does not load");
    SceneObject& copy = loaded->Instantiate(&_stage);
    // The template's camera lives on the stage, so it is valid only until the next Clear.
    if (Camera* const camera = copy.GetInChildren<Camera>()) LookThrough(*camera);
    return copy;
}

void Studio::Clear() {
    // The current camera may belong to a copy that is about to be destroyed, so the studio's own
    // takes over first. The copies go at once and not at the end of a frame, as the loop waits for
    // the count of children to fall.
    LookThrough(_ownCamera);
    while (_stage.GetTransform().ChildCount() > 0) _stage.GetTransform().Child(0)->GetObject().DestroyNow();
}

void Studio::LookThrough(Camera& camera) {
    // There is no camera yet on the first call, from the constructor.
    if (_camera) _camera->SetEnabled(false);
    _camera = &camera;
    camera.SetEnabled(true);
    RenderSystem::ChangeMainCamera(&camera);
}

Bounds Studio::StageBounds() const {
    std::optional<Bounds> all;
    for (const Renderer* const renderer : _stage.GetAllInChildren<Renderer>()) {
        const Bounds bounds = renderer->WorldBounds();
        // Starts from the first renderer and not from an empty box, which would draw the origin
        // into the result.
        if (!all) all = bounds;
        all->Include(bounds.Min());
        all->Include(bounds.Max());
    }
    // With nothing to draw, a box of one unit at the origin still gives Frame something to look
    // at.
    return all.value_or(Bounds{{}, Vector3::One()});
}

// Turns the camera first and then finds the smallest distance from which all eight corners fit,
// with a margin of 8 percent. Only the direction of towardsEye counts.
void Studio::Frame(const Bounds& box, Vector3 towardsEye) {
    constexpr float Margin = 1.08f;
    Transform& place = _ownCamera.GetTransform();
    place.SetRotation(Quaternion::LookRotation(-towardsEye));
    // Half the view's height at distance 1, less the margin: for 30 degrees, 0.268 / 1.08 is about
    // 0.248.
    const float upwards = std::tan(_ownCamera.fieldOfView * RadiansPerDegree / 2) / Margin;
    const float sideways = upwards * _ownCamera.Aspect();
    float distance = 2 * _ownCamera.nearDistance;
    for (const float x : {-0.5f, 0.5f})
        for (const float y : {-0.5f, 0.5f})
            for (const float z : {-0.5f, 0.5f}) {
                const Vector3 corner = place.DirectionToLocal(box.size * Vector3{x, y, z});
                // A corner 2.48 above the middle with z 0 needs a distance of about 10. One that
                // lies 1 nearer to the eye has z -1 and needs 11.
                distance = std::max(
                    {distance, std::abs(corner.x) / sideways - corner.z, std::abs(corner.y) / upwards - corner.z});
            }
    place.SetPosition(box.center - place.Forward() * distance);
    // Shadows must reach past the far side of the box, so their range grows with the distance and
    // the box.
    _runtime.Service<Graphics>().settings.shadows.distance = 1.5f * (distance + Length(box.size));
    LookThrough(_ownCamera);
}

void Studio::Wait(double seconds) {
    Camera* const capture = PostRenderManager::Instance()->SelfCamera();
    // With both cameras off, the steps cost no drawing. They are on again afterwards, so that Take
    // gets a picture.
    for (Camera* const camera : {_camera, capture}) camera->SetEnabled(false);
    _runtime.Skip(seconds, FrameSeconds);
    for (Camera* const camera : {_camera, capture}) camera->SetEnabled(true);
}

Texture Studio::Take() {
    // This step draws the picture but also moves time on by 1/30 second, which counts for effects
    // taken several times.
    _runtime.Step(FrameSeconds);
    return _runtime.Service<Graphics>().ReadScreen();
}
