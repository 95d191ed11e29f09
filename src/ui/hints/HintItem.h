#pragma once

#include "engine/motion/Curve.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"

/// One floating hint.
class HintItem : public Engine::Component {
public:
    using Faded = Engine::Callback<void(HintItem&)>;

    LanguageSwitcher& HintText() const;
    void SetIcon(std::shared_ptr<Engine::Sprite> sprite);
    /// Called when the hint has faded.
    void SetEvent(Faded onFaded);
    /// Shows the hint, whose icon pops up, and lets it fade.
    void StartFadeOut();

private:
    void OnFaded();

    Engine::Field<Engine::Image> bgImage{this, "bgImage"};
    Engine::Field<Engine::Image> iconImage{this, "iconImage"};
    Engine::Field<Engine::CanvasGroup> canvasGroup{this, "canvasGroup"};
    Engine::Field<LanguageSwitcher> _hintText{this, "_hintText"};
    Engine::Field<Engine::Curve> _curve{this, "_curve"};  ///< how far the icon is on its way to twice its size
    Engine::Field<float> _scaleTime{this, "_scaleTime", 0.2f};
    Engine::Field<float> _fadeDelayTime{this, "_fadeDelayTime", 0.6f};
    Engine::Field<float> _fadeTime{this, "_fadeTime", 5};
    Engine::Field<bool> testOnlyIcon{this, "testOnlyIcon", true};  ///< otherwise the whole hint pops up

    Faded _onItemnFadeOutComplete;
};
