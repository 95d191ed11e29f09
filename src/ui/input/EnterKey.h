#pragma once

#include "engine/template/Event.h"

/// Beside an InputField: tells that the player has ended his edit with the enter key, and not by leaving the field.
class EnterKey : public Engine::Component {
public:
    Engine::Event<> onPressed{this, "onPressed"};

    void OnCreated() override;
};
