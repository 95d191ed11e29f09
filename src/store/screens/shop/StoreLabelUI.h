/*
 * Joins a caption, a toggle and an optional hint mark into one tab. The owner sets OnToggleState
 * and hears of changes through it, so it must itself sort out off states and repeats.
 */
#pragma once

#include <string>

#include "engine/template/Field.h"

class LanguageSwitcher;

namespace Engine {
class Toggle;
}

/// A tab of the store.
class StoreLabelUI : public Engine::Component {
public:
    Engine::Callback<void(bool isOn)> OnToggleState;

    void ChangeLabel(const std::string& label);
    void ChangeToggleState(bool isOn);
    void ChangeHint(bool hint);
    void OnToggleChanged(bool isOn);

private:
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<Engine::Toggle> LabelToggle{this, "LabelToggle"};
    Engine::Field<Engine::SceneObject> HintObj{this, "HintObj", Engine::Unset::StaysEmpty};  ///< a reward waits there
};
