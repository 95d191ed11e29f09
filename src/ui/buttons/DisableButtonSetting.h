#pragma once

#include "ui/text/UITextHandler.h"

/// What the label of a button looks like while the button cannot be used.
class DisableButtonSetting : public Engine::Component {
public:
    Engine::Field<Engine::Color> DisableColor{this, "DisableColor",
                                              Engine::Color{0.5137255f, 0.5137255f, 0.5137255f, 1}};
    Engine::Field<UITextHandler> ButtonText{this, "ButtonText"};

    void ChangeTextDisableColor();
    /// Gives the label back the colour that it had.
    void ChangeTextOriColor();

private:
    bool _oriColorChanged = false;
    Engine::Color _oriColor = Engine::Color::White();
};
