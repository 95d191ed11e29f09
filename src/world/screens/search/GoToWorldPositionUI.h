#pragma once

#include "ui/windows/UIRootHandler.h"

namespace Engine {
class InputField;
}

/// Takes the player to the tile whose coordinates he types.
class GoToWorldPositionUI : public Utility::UI::UIRootHandler {
public:
    /// What was typed for the player's own kingdom is still there.
    void OnShow() override;

    void OnGoToClick();
    void OnCloseClick();
    void OnBackgroundClick();

private:
    // The kingdom, the column and the row.
    Engine::Field<Engine::InputField> k{this, "k"};
    Engine::Field<Engine::InputField> x{this, "x"};
    Engine::Field<Engine::InputField> y{this, "y"};
};
