/*
 * Raises the click event for a left click or a Press from code, while active, enabled and
 * interactable.
 */
#include "engine/ui/Button.h"

#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(Button);
ENGINE_OPERATION(Button, Press);

void Button::Press() {
    if (IsActiveAndEnabled() && IsInteractable()) onClick.Raise();
}

void Button::OnPointerClick(PointerEvent& event) {
    if (event.button == PointerButton::Left) Press();
}

}  // namespace Engine
