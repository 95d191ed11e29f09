#pragma once

#include <cstdint>
#include <memory>

#include "ui/windows/UIRootHandler.h"

class AnimaRolePivot;
class Countdown;
class LanguageSwitcher;
class SevenDaysInfo;
class SevenDaysListView;
class SevenDaysToggle;
class TreasureBoxPanel;
namespace Engine {
class Renderer;
}

/// The event of a player's first days: quests for each day, and the boxes that their points open. It opens on the day
/// that was chosen last.
class SevenDaysUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnReloaded() override;
    void OnHide() override;

private:
    void Init();
    void SetListView(int day);
    void SetToggles();
    void SetCountdownDate();
    void LoadRole();
    void PutBehindWindows(Engine::Renderer& figure);
    void OnSchedule();
    void OnRefreshAll();

    Engine::Field<LanguageSwitcher> CountdownTitleText{this, "CountdownTitleText"};
    Engine::Field<::Countdown> Countdown{this, "Countdown"};
    Engine::Field<TreasureBoxPanel> BoxPanel{this, "BoxPanel"};
    Engine::Field<AnimaRolePivot> RolePivot{this, "RolePivot"};
    Engine::FieldList<SevenDaysToggle> ToggleList{this, "ToggleList"};
    Engine::Field<SevenDaysListView> ListView{this, "ListView"};
    Engine::Field<int> RoleId{this, "RoleId"};

    std::int32_t _scheduleId = 0;
    std::shared_ptr<SevenDaysInfo> _info;
    int _toggleDay = 1;
};
