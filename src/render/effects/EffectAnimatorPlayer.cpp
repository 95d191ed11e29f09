/*
 * Starts an animator state and watches its progress each frame until it reaches 1. _playing ties
 * the methods together: Play sets it, and OnVFXEnd, reached from OnFrame, from Stop or from
 * outside, clears it and raises onEnd.
 */
#include "render/effects/EffectAnimatorPlayer.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(EffectAnimatorPlayer);

void EffectAnimatorPlayer::OnStart() {
    HOTFIX(OnStart);
    if (AutoPlay) Play();
}

void EffectAnimatorPlayer::Play() {
    HOTFIX(Play);
    Play(StateName);
}

void EffectAnimatorPlayer::Play(Engine::NameId state) {
    HOTFIX(Play, state);
    if (!GetObject().IsActive()) return;
    if (!Animator) Animator = Get<Engine::Animator>();
    if (!Animator) return;
    StateName = state;
    _playing = true;
    Animator->SetEnabled(true);
    Animator->Play(state);
    onStart.Raise();
}

void EffectAnimatorPlayer::OnFrame() {
    HOTFIX(OnFrame);
    // The state is checked too, so that progress made in another state does not end this play.
    if (_playing && Animator && Animator->IsIn(StateName) && Animator->GetCurrent().progress >= 1) OnVFXEnd();
}

void EffectAnimatorPlayer::Stop() {
    HOTFIX(Stop);
    if (Animator) Animator->SetEnabled(false);
    OnVFXEnd();
}

void EffectAnimatorPlayer::OnVFXEnd() {
    HOTFIX(OnVFXEnd);
    // The flag falls before the event, so onEnd is raised once per play and a listener may call
    // Play again.
    if (std::exchange(_playing, false)) onEnd.Raise();
}

std::optional<float> EffectAnimatorPlayer::GetNormalizedTime() const {
    HOTFIX(GetNormalizedTime);
    return _playing && Animator ? std::optional(Animator->GetCurrent().progress) : std::nullopt;
}
