#pragma once

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Image.h"
#include "ui/windows/UIRootHandler.h"

/// The first window. It starts the application and shows the logo meanwhile, except when the game has just been opened:
/// then the device has shown it.
class InitialUI : public Utility::UI::UIRootHandler {
public:
    InitialUI();

    void OnShow() override;

private:
    void OnLogoEnd();
    static bool& playLogoOnNextStart();

    Engine::Field<Engine::Image> logo{this, "logo"};
    Engine::Field<Engine::TweenAnimation> tweenAnimation{this, "tweenAnimation"};
};
