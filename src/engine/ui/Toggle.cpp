/*
 * Keeps a toggle's state, its mark and the other toggles of its group in step. Changes by click or
 * code go through SetOn, which asks the group, stores the state, turns the others off and then
 * reports. A toggle remembers its group in _group all the time, but stands in the group's list,
 * and in _joined, only while it is active and enabled.
 */
#include "engine/ui/Toggle.h"

#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(Toggle);
ENGINE_OPERATION(Toggle, SetOn);
ENGINE_OPERATION(Toggle, Press);
ENGINE_COMPONENT(ToggleGroup);
ENGINE_OPERATION(ToggleGroup, TurnAllOff);

void Toggle::SetOn(bool on) {
    if (on == _isOn) return;
    ToggleGroup* const group = _joined;
    // The last one that is on stays on, unless the group allows none.
    if (!on && group && !group->allowSwitchOff && !group->HasOtherOn(*this)) return;
    // Must be set before the others are turned off: each of them asks HasOtherOn, and finds this
    // one.
    _isOn = on;
    if (on && group) group->TurnOffOthers(*this);
    // A receiver of the others' notices may have changed this one again; then that call reported it.
    if (_isOn != on) return;
    ShowMark(Pace::Faded);
    onValueChanged.Raise(on);
}

void Toggle::Press() {
    if (IsActiveAndEnabled() && IsInteractable()) SetOn(!_isOn);
}

void Toggle::SetGroup(ToggleGroup* group) {
    _group = group;
    // An inactive toggle only remembers the group; OnEnabled comes back here to join it.
    if (!IsActiveAndEnabled()) return;
    if (_joined) _joined->Leave(*this);
    _joined = group;
    if (group) group->Join(*this);
}

void Toggle::OnEnabled() {
    Selectable::OnEnabled();
    SetGroup(_group);
    ShowMark(Pace::Instant);
}

void Toggle::OnDisabled() {
    if (_joined) _joined->Leave(*this);
    _joined = nullptr;
    Selectable::OnDisabled();
}

void Toggle::OnFieldSet(std::string_view name) {
    Selectable::OnFieldSet(name);
    if (name == "group") SetGroup(_group);
    // The field already holds the new value, so SetOn would see no change and return. Its later
    // steps are done here instead.
    if (name != "isOn") return;
    if (_isOn && _joined) _joined->TurnOffOthers(*this);
    ShowMark(Pace::Instant);
    onValueChanged.Raise(_isOn);
}

void Toggle::OnPointerClick(PointerEvent& event) {
    if (event.button == PointerButton::Left) Press();
}

void Toggle::ShowMark(Pace pace) {
    onStateShown.Raise();
    if (graphic) graphic->FadeAlpha(_isOn ? 1 : 0, pace == Pace::Instant ? 0 : fadeDuration.Get());
}

Toggle* ToggleGroup::Current() const {
    const auto found = std::ranges::find_if(_toggles, &Toggle::IsOn);
    return found == _toggles.end() ? nullptr : *found;
}

bool ToggleGroup::HasOtherOn(const Toggle& toggle) const {
    return std::ranges::any_of(_toggles, [&](const Toggle* other) { return other != &toggle && other->IsOn(); });
}

void ToggleGroup::TurnAllOff() {
    const bool allowed = allowSwitchOff;
    // Without this the last toggle that is on would refuse to go off.
    allowSwitchOff = true;
    for (std::size_t i = 0; i < _toggles.size(); ++i) _toggles[i]->SetOn(false);
    allowSwitchOff = allowed;
}

void ToggleGroup::Join(Toggle& toggle) {
    _toggles.push_back(&toggle);
    // A newcomer that is on wins over the one that was on before.
    if (toggle.IsOn()) TurnOffOthers(toggle);
}

void ToggleGroup::TurnOffOthers(const Toggle& toggle) {
    // Receivers may turn others on, off or out of the group meanwhile.
    for (std::size_t i = 0; i < _toggles.size(); ++i)
        if (Toggle* other = _toggles[i]; other != &toggle) other->SetOn(false);
}

}  // namespace Engine
