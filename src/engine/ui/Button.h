#pragma once

#include "engine/ui/Selectable.h"

namespace Engine {

class Button : public Selectable, public PointerClickHandler {
public:
    Event<> onClick{this, "onClick"};
    Event<>& MainEvent() { return onClick; }

    /// A click by code; like the player's, it does nothing while the button cannot be used.
    void Press();

    void OnPointerClick(PointerEvent& event) override;
};

}  // namespace Engine
