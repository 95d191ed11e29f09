#pragma once

#include "ui/windows/UIRootHandler.h"

class SceneObjectSwitch;

/// A sign over port and map while troops are on their way to the player. It hides itself when there are none.
class AlertDisplayUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    /// Opens the Information Centre on this page.
    void OpenAlertBoard(int tab);

private:
    void CheckAlertDisplay();

    Engine::Field<SceneObjectSwitch> _alertSwitch{this, "_alertSwitch"};  ///< 0 only friends, 1 a scout, 2 an attack
};
