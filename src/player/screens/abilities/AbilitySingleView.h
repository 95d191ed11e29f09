#pragma once

#include <string>

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"

class SceneObjectSwitch;

/// The slot of one ability, with a highlight for when it has changed.
class AbilitySingleView : public Engine::Component {
public:
    /// Shows it, without the highlight.
    void InitView(const std::string& name, const std::string& value);
    void Show();
    void Hide();
    /// From its start.
    void ShowVFX();

private:
    StringInvokeEvent abilityNameDisplays{this, "abilityNameDisplays"};
    StringInvokeEvent abilityValueDisplays{this, "abilityValueDisplays"};
    BoolInvokeEvent abilityVFXDisplays{this, "abilityVFXDisplays"};
    /// 1 shows the slot, 0 hides it.
    Engine::Field<SceneObjectSwitch> abilityObjsSwitch{this, "abilityObjsSwitch", Engine::Unset::StaysEmpty};
};
