#pragma once

#include "engine/ui/Selectable.h"

namespace Engine {

class Toggle;

/// Toggles of which at most one is on. The one that is turned off reports before the one that is turned on.
class ToggleGroup final : public Component {
public:
    /// Whether the player may turn off the one that is on.
    Field<bool> allowSwitchOff{this, "allowSwitchOff"};

    /// The acting toggles, in the order in which they joined.
    std::span<Toggle* const> Toggles() const { return _toggles; }
    /// The toggle that is on, or null.
    Toggle* Current() const;
    void TurnAllOff();

private:
    friend class Toggle;

    void Join(Toggle& toggle);
    void Leave(Toggle& toggle) { std::erase(_toggles, &toggle); }
    bool HasOtherOn(const Toggle& toggle) const;
    void TurnOffOthers(const Toggle& toggle);

    std::vector<Toggle*> _toggles;
};

/// A widget that is on or off.
class Toggle : public Selectable, public PointerClickHandler {
public:
    /// Raised with the new state, by the player's clicks and by SetOn alike, only when the state changed.
    Event<bool> onValueChanged{this, "onValueChanged"};
    Event<bool>& MainEvent() { return onValueChanged; }

    bool IsOn() const { return _isOn; }
    /// Turning off the last one of a group that keeps one on does nothing.
    void SetOn(bool on);
    /// Turns it over, as a click does.
    void Press();

    ToggleGroup* Group() const { return _group; }
    void SetGroup(ToggleGroup* group);
    /// Seen only while the toggle is on.
    Field<Graphic> graphic{this, "graphic"};

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view name) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void ShowMark(Pace pace);

    Field<bool> _isOn{this, "isOn"};
    Field<ToggleGroup> _group{this, "group", Unset::StaysEmpty};
    Ref<ToggleGroup> _joined;
};

}  // namespace Engine
