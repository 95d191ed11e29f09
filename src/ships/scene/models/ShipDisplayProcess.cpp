/*
 * Fades the marked pieces of a model in by driving the dissolve value of their materials from 0 to
 * 1. OnCreated collects the animators and effects once, while ShowDisplay looks for the pieces
 * anew, rewinds the timer and enables the component. OnFrame then advances the timer until Stop
 * sets the final state and the callback runs. targetRenderers and originMats are filled together
 * and share their indexes.
 */
#include "ships/scene/models/ShipDisplayProcess.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "engine/view/MeshRenderer.h"
#include "ships/screens/shipyard/ShipyardObjectInfo.h"

ENGINE_COMPONENT(ShipDisplayProcess);

namespace {

const Engine::NameId DissolveName("Dissolve");

bool Dissolves(const Engine::Renderer& renderer) {
    const auto* const mark = renderer.Get<ShipyardObjectInfo>();
    return mark && mark->isDissovable;
}

void BeginDissolving(Engine::Material& material) {
    material.Set("_Edge", 0.01f);
    material.Set("_EdgeAround", 0.14f);
    // The test is for a part of the name, so a material with text added before or after it still
    // matches.
    material.Set("_EdgeAroundPower", material.name.find("XrayWithDissolve") != std::string::npos ? 2 : 3.62f);
    material.Set("_EdgeAroundHDR", 1.848f);
    material.Set("_EdgeDistortion", 0.2f);
    material.Set(DissolveName, 0.f);
}

}  // namespace

void ShipDisplayProcess::OnCreated() {
    HOTFIX(OnCreated);
    for (Engine::Animator* animator : GetObject().GetAllInChildren<Engine::Animator>())
        _cachedAnimator.push_back(animator);
    for (Engine::Renderer* renderer : GetObject().GetAllInChildren<Engine::Renderer>())
        if (!Dissolves(*renderer)) _cachedVFX.push_back(renderer);
    StopParticle();
    // Without a run the timer still has its initial MAX_TIME, and the component goes idle. If
    // ShowDisplay was called before, the timer is 0 and the run goes on.
    SetEnabled(_timer < MAX_TIME);
}

void ShipDisplayProcess::ShowDisplay(Engine::Callback<void()> finishAction) {
    HOTFIX(ShowDisplay, finishAction);
    // Without this a second run would leave the shadows off, because InitMaterialNew turns them
    // off and DisplayNew turns them on only while the flag is false.
    _changeShadow = false;
    StopParticle();
    InitMaterialNew();
    _timer = 0;
    SetEnabled(true);
    _finishAction = std::move(finishAction);
}

void ShipDisplayProcess::OnFrame() {
    HOTFIX(OnFrame);
    _timer += GetRuntime().Time().delta;
    DisplayNew(_timer);
    if (_timer < MAX_TIME) return;
    // Comes before the callback, which so finds the pieces whole and the component disabled.
    Stop();
    _finishAction();
}

void ShipDisplayProcess::Stop() {
    HOTFIX(Stop);
    // Passes the full time whatever the timer says: 2 / 2 gives a dissolve value of 1, and 2 is
    // beyond 1.2, so shadows that are still off come on as well.
    DisplayNew(MAX_TIME);
    _timer = MAX_TIME;
    SetEnabled(false);
}

void ShipDisplayProcess::StopParticle() const {
    HOTFIX(StopParticle);
    for (const auto& animator : _cachedAnimator)
        if (animator) {
            // Rewound before it is disabled, so that it plays from its beginning when
            // PlayCachedParticle enables it.
            animator->Restart();
            animator->SetEnabled(false);
        }
    for (const auto& effect : _cachedVFX)
        if (effect) effect->GetObject().SetActive(false);
}

void ShipDisplayProcess::PlayCachedParticle() const {
    HOTFIX(PlayCachedParticle);
    for (const auto& effect : _cachedVFX)
        if (effect) effect->GetObject().SetActive(true);
    for (const auto& animator : _cachedAnimator)
        if (animator) animator->SetEnabled(true);
}

void ShipDisplayProcess::InitMaterialNew() {
    HOTFIX(InitMaterialNew);
    targetRenderers.clear();
    originMats.clear();
    for (Engine::Renderer* renderer : GetObject().GetAllInChildren<Engine::MeshRenderer>()) {
        if (!Dissolves(*renderer)) continue;
        renderer->shadowCasting = Engine::ShadowCasting::Off;
        targetRenderers.push_back(renderer);
        // A null material is stored too. This keeps originMats as long as targetRenderers, which
        // DisplayNew relies on when it uses one index for both.
        if (const auto& material = originMats.emplace_back(renderer->OwnMaterial())) BeginDissolving(*material);
    }
}

void ShipDisplayProcess::DisplayNew(float seconds) {
    HOTFIX(DisplayNew, seconds);
    // True in just one call of a run: the first with more than 1.2 seconds. Later calls only write
    // the dissolve value.
    const bool shadowsBegin = seconds > CAST_SHADOW_TIME && !_changeShadow;
    for (std::size_t i = 0; i < targetRenderers.size(); ++i) {
        if (shadowsBegin && targetRenderers[i]) targetRenderers[i]->shadowCasting = Engine::ShadowCasting::On;
        // After 0.5 seconds the value is 0.25. The last frame usually overshoots, and the clamp
        // turns 2.02 seconds into 1.
        if (originMats[i]) originMats[i]->Set(DissolveName, std::clamp(seconds / MAX_TIME, 0.f, 1.f));
    }
    _changeShadow |= shadowsBegin;
}
