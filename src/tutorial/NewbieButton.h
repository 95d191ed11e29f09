#pragma once

#include "ui/buttons/ButtonScale.h"

/// A button whose selection may start a lesson, and then is none.
class NewbieButton : public ButtonScale {
public:
    void OnSelect() override;

private:
    /// It is never selected, lesson or not.
    Engine::Field<bool> _alwaysInvoke{this, "_alwaysInvoke"};
    Engine::Field<int> _mainValue{this, "_mainValue"};
};
