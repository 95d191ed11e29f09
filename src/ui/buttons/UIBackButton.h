#pragma once

#include "engine/template/Event.h"

/// Hands a click on to those whom the template names.
class UIBackButton : public Engine::Component {
public:
    Engine::Event<> OnClickEvent{this, "OnClickEvent"};

    void OnClick();
};
