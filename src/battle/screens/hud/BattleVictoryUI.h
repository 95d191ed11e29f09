#pragma once

#include <memory>

#include "battle/screens/hud/BattleWindowData.h"
#include "ui/windows/UIRootHandler.h"

class SceneObjectSwitch;
namespace Engine {
class TextGraphic;
}

/// Tells whether the player has won. Opened with a BattleVictoryUIData.
class BattleVictoryUI : public Utility::UI::UIRootHandler {
public:
    void OnBackBtnClick();

    void OnCreated() override;
    void OnEscape() override;

private:
    enum Result { Victory, Defeat };

    Engine::Field<SceneObjectSwitch> ResultSwitch{this, "ResultSwitch"};
    Engine::Field<Engine::TextGraphic> adviceText{this, "adviceText"};  ///< after a defeat

    std::shared_ptr<const BattleVictoryUIData> _initData;
    bool _isActiveEscape = false;  ///< the back key closes the window once
};
