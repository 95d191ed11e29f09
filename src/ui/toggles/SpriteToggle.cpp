/*
 * Draws the stored state through ShowState, both at creation and after each SetOn.
 */
#include "ui/toggles/SpriteToggle.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SpriteToggle);

void SpriteToggle::OnCreated() {
    HOTFIX(OnCreated);
    ShowState();
}

void SpriteToggle::SetOn(bool on) {
    HOTFIX(SetOn, on);
    _isOn = on;
    ShowState();
}

void SpriteToggle::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    // The new state is stored and drawn before the listeners hear of it.
    SetOn(!_isOn);
    onValueChanged.Raise(_isOn);
}

void SpriteToggle::ShowState() {
    HOTFIX(ShowState);
    if (!mark) return;
    mark->SetSprite(_isOn ? onSprite : offSprite);
    mark->SetColor(_isOn ? onColor : offColor);
}
