#pragma once

#include "engine/template/Event.h"
#include "engine/ui/PointerEvents.h"

/// Tells when a finger goes down on it.
class PressUI : public Engine::Component, public Engine::PointerDownHandler {
public:
    Engine::Event<> OnPress{this, "OnPress"};

    void OnPointerDown(Engine::PointerEvent& event) override;
};
