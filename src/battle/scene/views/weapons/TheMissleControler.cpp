/*
 * Runs a show missile through the states Ready and Track, beginning with Track. The flight state
 * calls back here at its start and end, to show or hide the second copy of the missile and to tell
 * the owner. The show-state setters stand apart from that and switch single parts.
 */
#include "battle/scene/views/weapons/TheMissleControler.h"

#include "battle/scene/views/weapons/MissleStates.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(TheMissleControler);
ENGINE_COMPONENT(TheTorpedoControler);

void TheMissleControler::OnCreated() {
    HOTFIX(OnCreated);
    if (!_setParentMissileTemplate.Get()) return;
    _childMissile = _setParentMissileTemplate.Get()->Instantiate();
    // One copy serves all flights; it stays hidden until the first.
    _childMissile->SetActive(false);
}

void TheMissleControler::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The copy may hang under a place outside this object and could then outlive it.
    if (_childMissile) _childMissile->Destroy();
}

void TheMissleControler::SetStateMap() {
    HOTFIX(SetStateMap);
    _stateMaps.Add(std::make_unique<ReadyMissleState>(*this));
    _stateMaps.Add(std::make_unique<TrackMissleState>(*this));
}

std::string TheMissleControler::GetDefaultStateName() const {
    HOTFIX(GetDefaultStateName);
    // Without a target by the first step, the flight ends there and still reports a hit.
    return TrackMissleState::Name;
}

void TheMissleControler::OnEnterTrack() {
    HOTFIX(OnEnterTrack);
    if (!_childMissile || !_placeRootMissileTransform) return;
    // Keeps the copy's own offset, now counted from the new parent.
    _childMissile->GetTransform().SetParent(_placeRootMissileTransform, Engine::Keep::LocalPlacement);
    _childMissile->SetActive(true);
}

void TheMissleControler::OnHit() {
    HOTFIX(OnHit);
    PlayHitEffectDelegate(Index);
    if (_childMissile) _childMissile->SetActive(false);
}

void TheMissleControler::SetMeshRenderShowState(bool show) {
    HOTFIX(SetMeshRenderShowState, show);
    if (_meshRender) _meshRender->SetEnabled(show);
}

void TheMissleControler::SetBurnerEffectShowState(bool show) {
    HOTFIX(SetBurnerEffectShowState, show);
    if (_burnerEffect) _burnerEffect->SetActive(show);
}

void TheMissleControler::SetSmokeEffectShowState(bool show) {
    HOTFIX(SetSmokeEffectShowState, show);
    if (_SmokeEffect) _SmokeEffect->SetActive(show);
}

void TheMissleControler::SetOtherEffectShowState(bool show) {
    HOTFIX(SetOtherEffectShowState, show);
    if (_OtherEffect) _OtherEffect->SetActive(show);
}

void TheTorpedoControler::SetBurnerEffectShowState(bool show) {
    HOTFIX(SetBurnerEffectShowState, show);
    // Plays or stops the particles and leaves the object active, so those already out can fade.
    auto* const burner = _burnerEffect ? _burnerEffect->Get<Engine::ParticleSystem>() : nullptr;
    if (burner) show ? burner->Play() : burner->Stop();
}
