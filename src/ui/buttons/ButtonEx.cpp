/*
 * Passes a left click on to ButtonScale only if enough game time has gone by since the last
 * accepted one.
 */
#include "ui/buttons/ButtonEx.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ButtonEx);

float ButtonEx::SelfTime() const {
    return std::min(ResumeTime.Get(), s_COMMON_RESUME_TIME);
}

void ButtonEx::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    if (event.button != Engine::PointerButton::Left || !IsActiveAndEnabled() || !IsInteractable()) return;
    const double now = GetRuntime().Time().now;
    if (_lastClickTime && now - *_lastClickTime < SelfTime()) return;
    // Ignored clicks do not restart the wait: with a gap of 1, clicks at 0, 0.6 and 1.1 count at 0
    // and 1.1.
    _lastClickTime = now;
    ButtonScale::OnPointerClick(event);
}
