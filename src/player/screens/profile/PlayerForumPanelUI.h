#pragma once

#include "player/screens/profile/PlayerInfoSettingUI.h"

/// The forums in the player's language, and the entrance to the community app.
class PlayerForumPanelUI : public BaseComponent {
public:
    void ShowTidemootBrowser();

    void OnEnabled() override;
    void OnStart() override;

private:
    void ShowEntrance();

    Engine::Field<PlayerInfoSettingUI> _mainUI{this, "_mainUI", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _tidemootButton{this, "_tidemootButton"};
    Engine::Field<PlayerInfoSettingButtonUI> _button{this, "_button"};

    RecordRows _buttonList;
};
