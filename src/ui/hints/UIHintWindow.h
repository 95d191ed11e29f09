#pragma once

#include "events/component/BaseComponent.h"
#include "services/localisation/LanguageSwitcher.h"

/// A small panel with a help text, which any touch closes. Subclasses fill it.
class UIHintWindow : public BaseComponent {
public:
    Engine::Field<LanguageSwitcher> Content{this, "Content"};

    void Show();
    void Hide();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnFingerDown();
};
