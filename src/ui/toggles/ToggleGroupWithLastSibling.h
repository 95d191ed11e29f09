#pragma once

#include "engine/ui/Toggle.h"

/// Overlapping toggles, of which the one that is on lies on top.
class ToggleGroupWithLastSibling : public Engine::Component {
public:
    Engine::FieldList<Engine::Toggle> ToggleList{this, "ToggleList"};

    /// Turns a toggle on. From then on the callback hears which one the player turns on.
    void InitToggleData(int idx, Engine::Callback<void(int)> onToggle);
    /// Shows the whole group, or hides it when it is shown.
    void Switch();

private:
    void OnToggleActive(int idx);

    Engine::Callback<void(int)> _onToggleCallBack;
};
