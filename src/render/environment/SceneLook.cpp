/*
 * Holds four independent components for the look of a scene. Two write to the graphics settings
 * that everything drawn shares, one animates a value of its renderer's material, and one moves its
 * object along with the camera.
 */
#include "render/environment/SceneLook.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(LowShaderLOD);
ENGINE_COMPONENT(ShadowSetting);
ENGINE_COMPONENT(DissolveScript);
ENGINE_COMPONENT(SkyDomeFollower);

void LowShaderLOD::OnStart() {
    HOTFIX(OnStart);
    Engine::Service<Engine::Graphics>().settings.shaderDetail = 200;
}

void ShadowSetting::OnStart() {
    HOTFIX(OnStart);
    prevShadowDistance = std::exchange(Engine::Service<Engine::Graphics>().settings.shadows.distance, shadowDistance);
}

void ShadowSetting::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The value is empty if OnStart never ran, and then the distance is left alone.
    if (prevShadowDistance) Engine::Service<Engine::Graphics>().settings.shadows.distance = *prevShadowDistance;
}

void DissolveScript::OnStart() {
    HOTFIX(OnStart);
    // Without a renderer the two phases still alternate, but no value is written.
    if (auto* const renderer = Get<Engine::Renderer>()) mat = renderer->OwnMaterial();
    currentTime = DissolveDurationTime;
    currentWaitTime = WaitIntervalTime;
    currentDissolve = true;
}

void DissolveScript::OnFrame() {
    HOTFIX(OnFrame);
    const float delta = GetRuntime().Time().delta;
    if (delta <= 0) return;  // a whole time left would wrap to none
    float& left = currentDissolve ? currentTime : currentWaitTime;
    const float whole = currentDissolve ? DissolveDurationTime : WaitIntervalTime;
    left -= delta;
    // The share of the phase that is left, falling towards 0: with 0.5 of 2 seconds left it is
    // 0.25. A duration of 0 or less gives 0, which ends the phase in this frame.
    const float part = whole > 0 ? std::fmod(std::max(left, 0.0f), whole) / whole : 0;
    static const Engine::NameId dissolve = "_XiaoRong";
    if (currentDissolve && mat) mat->Set(dissolve, part);
    if (part > 0) return;
    // The next round starts from the full time; what the frame overshot is dropped.
    left = whole;
    currentDissolve = !currentDissolve;
}

void SkyDomeFollower::OnLateFrame() {
    HOTFIX(OnLateFrame);
    const Engine::Camera* const camera = RenderSystem::GetTargetCamera();
    if (!camera) return;
    Engine::Vector3 place = camera->GetTransform().Position();
    // Without height following, the object keeps its own height and follows only in x and z.
    place.y = _enableFollowHeight ? place.y + _offestHeightDistance : GetTransform().Position().y;
    GetTransform().SetPosition(place);
}
