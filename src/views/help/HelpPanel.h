#pragma once

#include "events/component/BaseComponent.h"

namespace TableManager {
class HelpSetting;
}

/// The ways to get help in the player's language.
class HelpPanel : public BaseComponent {
public:
    /// Begins a mail to the support.
    void ShowMail();
    /// Opens the customer service.
    void ShowQuestion();
    /// Opens the guide to the game.
    void ShowGuide();

    void OnCreated() override;

private:
    const TableManager::HelpSetting* _setting = nullptr;
};
