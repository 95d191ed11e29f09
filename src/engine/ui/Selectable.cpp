/*
 * Reduces pointer, selection and interactable flags to one state and shows it by tint, sprite or
 * animator. The event handlers only record their flag and call Refresh, which derives the state
 * anew and hands it to ShowState. The tables there are indexed by the State value, so their order
 * has to follow that enum.
 */
#include "engine/ui/Selectable.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/template/Operations.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

ENGINE_COMPONENT(Selectable);
ENGINE_OPERATION(Selectable, SetInteractable);
ENGINE_OPERATION(Selectable, Select);

bool Selectable::IsInteractable() const {
    return _interactable && CanvasGroup::On(GetRect()).interactable;
}

void Selectable::SetInteractable(bool interactable) {
    if (!_interactable.Change(interactable)) return;
    UiEvents& events = GetRuntime().Service<UiEvents>();
    if (!interactable && events.Selected() == &GetObject()) events.Select(nullptr);
    Refresh();
}

Selectable::State Selectable::GetState() const {
    const auto* const readiness = Get<Readiness>();
    // The order of the checks is the precedence: disabled hides pressed, and pressed hides
    // highlighted.
    if (!IsInteractable() || (readiness && !readiness->IsReady())) return State::Disabled;
    if (IsPressed()) return State::Pressed;
    return _isPointerInside || _isSelected ? State::Highlighted : State::Normal;
}

void Selectable::Select() {
    GetRuntime().Service<UiEvents>().Select(&GetObject());
}

void Selectable::OnCreated() {
    if (!targetGraphic) targetGraphic = Get<Graphic>();
}

void Selectable::OnEnabled() {
    // The selection may have changed while this was disabled, so it is asked for instead of
    // remembered.
    _isSelected = GetRuntime().Service<UiEvents>().Selected() == &GetObject();
    ShowState(GetState(), Pace::Instant);
}

void Selectable::OnDisabled() {
    // A release or exit may not arrive while disabled, so no flag is kept that could show a stale
    // press later.
    _isPointerInside = _isPointerDown = _isSelected = false;
    UiEvents& events = GetRuntime().Service<UiEvents>();
    if (events.Selected() == &GetObject()) events.Select(nullptr);
}

void Selectable::OnPointerDown(PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    if (IsInteractable()) Select();
    // Recorded even when not interactable, so a widget that becomes usable while held shows as
    // pressed at the next refresh.
    _isPointerDown = true;
    Refresh();
}

void Selectable::OnPointerUp(PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    _isPointerDown = false;
    Refresh();
}

void Selectable::OnPointerEnter(PointerEvent&) {
    _isPointerInside = true;
    Refresh();
}

void Selectable::OnPointerExit(PointerEvent&) {
    _isPointerInside = false;
    Refresh();
}

void Selectable::OnSelect() {
    _isSelected = true;
    Refresh();
}

void Selectable::OnDeselect() {
    _isSelected = false;
    Refresh();
}

void Selectable::ShowState(State state, Pace pace) {
    if (!IsActiveAndEnabled()) return;
    // Raised before the transition is looked at, so listeners hear of it even with
    // Transition::None or no graphic.
    onStateShown.Raise();
    if (transition == Transition::Animation) {
        Animator* const animator = Get<Animator>();
        if (!animator) return;
        const NameId triggers[] = {normalTrigger, highlightedTrigger, pressedTrigger, disabledTrigger};
        // A trigger still waiting from an earlier state could otherwise fire after the new one.
        for (const NameId trigger : triggers) animator->ResetTrigger(trigger);
        animator->SetTrigger(triggers[int(state)]);
        return;
    }
    Graphic* const graphic = targetGraphic;
    if (!graphic || transition == Transition::None) return;
    if (transition == Transition::ColorTint) {
        const Color* const colors[] = {&normalColor.Get(), &highlightedColor.Get(), &pressedColor.Get(),
                                       &disabledColor.Get()};
        graphic->FadeTint(*colors[int(state)], pace == Pace::Instant ? 0 : fadeDuration.Get());
        return;
    }
    auto* const image = dynamic_cast<Image*>(graphic);
    if (!image) return;
    const std::shared_ptr<Sprite> sprites[] = {nullptr, highlightedSprite, pressedSprite, disabledSprite};
    // Only an image that shows no state sprite has its own one to remember. From highlighted to
    // pressed the stored sprite stays, and a state without a sprite brings it back.
    if (!_isSwapped) _normalSprite = image->GetSprite();
    _isSwapped = sprites[int(state)] != nullptr;
    image->SetSprite(_isSwapped ? sprites[int(state)] : _normalSprite);
}

}  // namespace Engine
