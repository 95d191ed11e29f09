#pragma once

#include <string>

#include "engine/ui/InputField.h"

/// Asks for a text.
class CommonInputPanel : public Engine::Component {
public:
    using Handler = Engine::Callback<void(const std::string& text)>;

    /// From now on this one gets what the player confirms.
    void Handle(Handler handler);
    void OnConfirm();

private:
    Engine::Field<Engine::InputField> InputField{this, "InputField"};
    Handler _handler;
};
