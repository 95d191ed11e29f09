#pragma once

#include "ui/windows/UIRootHandler.h"

class ChangePositionPanel;
class GuildMemberView;
class ManagerMemberPanel;

/// The members of an alliance. It opens with a GuildMemberUIInitData.
class GuildMemberUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    /// Closes what lies over the list first.
    void OnEscape() override;

    void SetAuthorityInfoButtonVisible(int guildId);

private:
    Engine::Field<GuildMemberView> MemberView{this, "MemberView"};
    Engine::Field<ChangePositionPanel> PositionView{this, "PositionView"};
    Engine::Field<ManagerMemberPanel> ManagerView{this, "ManagerView"};
    Engine::Field<Engine::SceneObject> InstructionView{this, "InstructionView"};          ///< who has which right
    Engine::Field<Engine::SceneObject> AuthorityInfoButton{this, "AuthorityInfoButton"};  ///< shows that

    std::weak_ptr<Engine::Data> _shownData;
};
