/*
 * Shows fire and smoke at the gate according to its state in CityWallSystem. Enabling the
 * component and a gate event both lead to Refresh, which picks the effects to Play or End. The two
 * effects have separate Animators, steered by their flags and made when Play first needs them.
 */
#include "defences/scene/CityWallStateDisplayController.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "protocol/messages/WorldMap.h"

ENGINE_COMPONENT(CityWallStateDisplayController);

void CityWallStateDisplayController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<NotifyGateRefresh>(&CityWallStateDisplayController::OnGateRefresh);
    // On enabling, an effect that no longer applies vanishes at once instead of dying down in
    // view.
    Refresh(Stop::AtOnce);
}

void CityWallStateDisplayController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void CityWallStateDisplayController::OnGateRefresh() {
    HOTFIX(OnGateRefresh);
    Refresh(Stop::Smoothly);
}

void CityWallStateDisplayController::Refresh(Stop stop) {
    HOTFIX(Refresh, stop);
    const auto* const wall = GetSubsystem<CityWallSystem>();
    if (!wall) return;
    switch (wall->Gate()->state) {
        case EGateState::eFull:
            End(_fire, stop);
            End(_smoke, stop);
            break;
        case EGateState::eRecovering:
            Play(_smoke);
            End(_fire, stop);
            break;
        case EGateState::eBurning:
            Play(_fire);
            Play(_smoke);
            break;
        // Other states leave both effects as they are.
        default:
            break;
    }
}

void CityWallStateDisplayController::Play(StateEffect& effect) {
    HOTFIX(Play, effect);
    if (!effect.animator && effect.effect.Get())
        effect.animator = effect.effect->get()->Instantiate(displayRoot).GetInChildren<Engine::Animator>();
    if (!effect.animator) return;
    // End may have switched the object off.
    effect.animator->GetObject().SetActive(true);
    effect.animator->SetFlag("start", true);
    effect.animator->SetFlag("end", false);
}

void CityWallStateDisplayController::End(StateEffect& effect, Stop stop) {
    HOTFIX_STATIC(CityWallStateDisplayController, End, effect, stop);
    // An effect that was never played has no Animator, so there is nothing to end.
    if (!effect.animator) return;
    // An effect already in its end state keeps its flags untouched.
    if (!effect.animator->IsIn(effect.endState)) {
        effect.animator->SetFlag("start", false);
        effect.animator->SetFlag("end", true);
    }
    if (stop == Stop::AtOnce) effect.animator->GetObject().SetActive(false);
}
