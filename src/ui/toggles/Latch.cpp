/*
 * Keeps the state of a latch, its mark and its group in step, whether the state changes in SetIsOn
 * or was already on in OnEnabled.
 */
#include "ui/toggles/Latch.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(Latch);

void Latch::SetIsOn(bool value) {
    HOTFIX(SetIsOn, value);
    if (!_isOn.Change(value)) return;
    RefreshGraphic(false);
    // The group turns the former latch off in here, so its listeners hear that before this latch
    // raises its own event.
    if (_isOn && _group) _group->NotifyLatchOn(*this, true);
    _onValueChanged.Raise(value);
}

void Latch::Select() {
    HOTFIX(Select);
    if (CanSelect()) SetIsOn(true);
}

void Latch::OnSelect() {
    HOTFIX(OnSelect);
    Select();
}

void Latch::RefreshGraphic(bool instantly) {
    HOTFIX(RefreshGraphic, instantly);
    if (!_mark) return;
    _mark->FadeAlpha(_isOn && CanSelect() ? 1 : 0, instantly ? 0 : _duration.Get());
    OnRefreshGraphic();
}

void Latch::OnEnabled() {
    HOTFIX(OnEnabled);
    if (_group) {
        _group->Register(*this);
        // With false the group's own event stays quiet, yet another latch that was on still goes
        // off.
        if (_isOn) _group->NotifyLatchOn(*this, false);
    }
    RefreshGraphic(true);
    OnRegistered();
}

void Latch::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    if (_group) _group->Unregister(*this);
    OnUnregistered();
}
