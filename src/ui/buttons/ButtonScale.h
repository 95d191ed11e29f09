#pragma once

#include "ui/buttons/DisableButton.h"

/// A button that shrinks while it is pressed.
class ButtonScale : public DisableButton {
public:
    static constexpr Engine::Vector3 s_scaleSize{0.95f, 0.95f, 0.95f};

    /// What shrinks; the button itself when it is not set.
    Engine::Field<Engine::Transform> ScaleTarget{this, "ScaleTarget", Engine::Unset::StaysEmpty};

protected:
    void ShowState(State state, Pace pace) override;
};
