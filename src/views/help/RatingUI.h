#pragma once

#include "engine/ui/Button.h"
#include "ui/windows/UIRootHandler.h"

/// Asks the player to rate the game in the application store, or else to tell what is wrong with it.
class RatingUI : public Utility::UI::UIRootHandler {
private:
    void OnGoRateClicked();
    void OnComplainClicked();

    Engine::Field<Engine::Button> _goRateButton{this, "_goRateButton", &RatingUI::OnGoRateClicked};
    Engine::Field<Engine::Button> _complainButton{this, "_complainButton", &RatingUI::OnComplainClicked};
};
