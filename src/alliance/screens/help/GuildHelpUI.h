#pragma once

#include <memory>

#include "alliance/GuildInitData.h"
#include "ui/windows/UIRootHandler.h"

class GuildHelpSpeedUpView;
class ToggleGroupWithLastSibling;

/// What members do for each other: shorten jobs, send supplies and reinforce. It opens on the tab that was seen last.
class GuildHelpUI : public Utility::UI::UIRootHandler {
public:
    enum class HelpViewType { SpeedUp = 0, Supply = 1, Reinforcement = 2 };

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    void Switch(HelpViewType type);

private:
    void OnToggle(int index);

    Engine::Field<::ToggleGroupWithLastSibling> ToggleGroup{this, "ToggleGroup"};
    Engine::Field<GuildHelpSpeedUpView> HelpView{this, "HelpView"};
    Engine::Field<Engine::SceneObject> MemberView{this, "MemberView"};                       ///< the list of members
    Engine::Event<std::shared_ptr<GuildMemberUIInitData>> ShowMembers{this, "ShowMembers"};  ///< fills that list
    Engine::Event<> LeaveMembers{this, "LeaveMembers"};                                      ///< it need not listen

    HelpViewType _viewType = HelpViewType::SpeedUp;
};
