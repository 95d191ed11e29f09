#pragma once

#include "engine/ui/Button.h"
#include "ui/buttons/DisableButtonSetting.h"

/// A button whose label changes its colour while the button cannot be used.
class DisableButton : public Engine::Button {
public:
    /// The one on the same object when it is not set; a button may do without.
    Engine::Field<DisableButtonSetting> Setting{this, "Setting", Engine::Unset::StaysEmpty};

protected:
    void ShowState(State state, Pace pace) override;
};
