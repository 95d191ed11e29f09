#pragma once

#include "engine/template/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"

/// A toggle whose mark has a sprite and a colour for each state.
class SpriteToggle : public Engine::Component, public Engine::PointerClickHandler {
public:
    using ToggleEvent = Engine::Event<bool>;

    Engine::Field<Engine::Image> mark{this, "mark"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> onSprite{this, "onSprite"};
    Engine::Field<Engine::Color> onColor{this, "onColor", Engine::Color::White()};
    Engine::Field<std::shared_ptr<Engine::Sprite>> offSprite{this, "offSprite"};
    Engine::Field<Engine::Color> offColor{this, "offColor", Engine::Color::White()};
    /// Raised with the new state by the player's clicks alone.
    ToggleEvent onValueChanged{this, "onValueChanged"};

    bool IsOn() const { return _isOn; }
    void SetOn(bool on);

    void OnCreated() override;
    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    void ShowState();

    Engine::Field<bool> _isOn{this, "_isOn"};
};
