#pragma once

#include "ui/windows/UIRootHandler.h"

class SceneObjectSwitch;

namespace Engine {
class Toggle;
}

/// The Information Centre: who comes as an enemy, who as a friend, and of what the player wants to be warned.
class RedAlertUI : public Utility::UI::UIRootHandler {
public:
    /// On the page of its AlertInitData; without one on the first.
    void OnShow() override;
    void OnHide() override;

    void OnPageChanged();

private:
    Engine::Field<Engine::Toggle> _pageWarning{this, "_pageWarning"};
    Engine::Field<Engine::Toggle> _pageAssistance{this, "_pageAssistance"};
    Engine::Field<Engine::Toggle> _pageSetting{this, "_pageSetting"};
    Engine::Field<SceneObjectSwitch> _pageSwitch{this, "_pageSwitch"};  ///< has a state for each page
};
