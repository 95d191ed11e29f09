#pragma once

#include <string>

#include "engine/template/Field.h"

/// A way to a window on the main HUD. It is gone while the game has no such window.
class HudEntry : public Engine::Component {
public:
    Engine::Field<std::string> UIKey{this, "UIKey"};  ///< the window's name

    void OnCreated() override;
};
