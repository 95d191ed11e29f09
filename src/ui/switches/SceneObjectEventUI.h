#pragma once

#include "engine/template/Event.h"

/// Tells data that its object was switched on or off.
class SceneObjectEventUI : public Engine::Component {
public:
    Engine::Event<> onEnable{this, "onEnable"};
    Engine::Event<> onDisable{this, "onDisable"};

    void OnEnabled() override;
    void OnDisabled() override;
};
