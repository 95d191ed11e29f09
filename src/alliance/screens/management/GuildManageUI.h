#pragma once

#include "ui/windows/UIRootHandler.h"

class GuildManagePanel;
class LevelGuildResponseEvent;

/// Where a member runs his alliance, as far as his position allows, or leaves it. Outside it no window stays open.
class GuildManageUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    void OnRecvLeaveGuildEvent(const LevelGuildResponseEvent& event);
    void CloseAllWindows();

    Engine::Field<GuildManagePanel> ManagerPanel{this, "ManagerPanel"};
};
