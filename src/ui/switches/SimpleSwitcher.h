#pragma once

#include "engine/template/Event.h"

/// Tells when it begins and ceases to act.
class SimpleSwitcher : public Engine::Component {
public:
    Engine::Event<> activeEvent{this, "activeEvent"};
    Engine::Event<> inactiveEvent{this, "inactiveEvent"};

    void OnEnabled() override;
    void OnDisabled() override;
};
