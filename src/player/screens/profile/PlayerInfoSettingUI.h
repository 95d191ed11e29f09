#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/render/Texture.h"
#include "player/screens/profile/PlayerInfoSettingButtonUI.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class FiniteStateChanger;

/// Leads from the profile to the game's settings, to help, and to the places where players meet.
class PlayerInfoSettingUI : public Utility::UI::UIRootHandler {
public:
    /// The looks of one kind of link.
    struct ButtonStyle : Engine::Record {
        Engine::Field<int> Type{this, "Type"};
        Engine::Field<std::shared_ptr<Engine::Sprite>> Icon{this, "Icon"};
        Engine::Field<std::string> Name{this, "Name"};  ///< a key
    };
    enum class Links { FanGroups, Forums };

    void OnShow() override;
    void OnHide() override;

    /// Null when there is none.
    const ButtonStyle* GetButtonStyle(int type) const;
    /// A copy of the button for each link in the player's language. Forums open inside the game.
    void ShowLinks(Links kind, PlayerInfoSettingButtonUI& original, RecordRows& buttons) const;
    void CheckForum();

    void OnClickOptions();
    void OnClickNotifications();
    void OnClickLanguage();
    void OnClickBlackList();
    void OnHelpClick();
    // These sign in to the games service first, if need be.
    void ShowAchievementUI();
    void ShowLeaderBoardUI();

private:
    Engine::Field<Engine::SceneObject> _forumObj{this, "_forumObj"};
    Engine::Field<PlayerInfoSettingButtonUI> _button{this, "_button"};
    Engine::FieldList<ButtonStyle> _buttonStyleList{this, "_buttonStyleList"};
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};  ///< by platform

    bool _anyForum = false;
    RecordRows _buttonList;
};
