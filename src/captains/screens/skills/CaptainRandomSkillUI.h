#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class AmountText;
class Captain;
class CaptainAbilityItemUI;
class CaptainNotifyEvent;
class CaptainRandomSkillListUI;
class ColorSwitcher;
class MedalNotifyEvent;
class SceneObjectSwitch;

/// Draws a captain's fifth skill. The new one waits beside the old until the player chooses.
class CaptainRandomSkillUI : public Utility::UI::UIRootHandler {
public:
    struct UIInitData : Engine::Data {
        explicit UIInitData(std::shared_ptr<::Captain> captain) : Captain(std::move(captain)) {}

        std::shared_ptr<::Captain> Captain;
    };

    void OnCreated() override;
    void OnShow() override;
    void OnEscape() override;

    /// Draws, or leads to where the medals for it come from.
    void OnRefreshClick();
    void OnReplaceClick();
    /// Keeps the old skill. The server is not told, and its next notice brings the new one back.
    void OnCancelClick();
    /// Shows what may be drawn.
    void OnListClick();
    /// Closes that list, and then the window.
    void OnClickReturn();

private:
    enum class State { Refresh = 0, Replace = 1 };

    void ShowCurrent();
    void Init(const std::shared_ptr<Captain>& captain, int medalCount);
    void RefreshCaptain();
    void RefreshMedal();
    void OnCaptainNotify(const CaptainNotifyEvent& event);
    void OnMedalNotify(const MedalNotifyEvent& event);
    /// A new connection has brought new records.
    void OnSystemsReady();

    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};
    Engine::Field<CaptainAbilityItemUI> NowSkill{this, "NowSkill"};
    Engine::Field<CaptainAbilityItemUI> NewSkill{this, "NewSkill"};
    Engine::Field<ColorSwitcher> MedalColorSwitch{this, "MedalColorSwitch"};  ///< 1 for enough, else 0
    Engine::Field<AmountText> MedalCountText{this, "MedalCountText"};
    Engine::Field<AmountText> MaxMedalCountText{this, "MaxMedalCountText"};
    Engine::Field<CaptainRandomSkillListUI> SkillListUI{this, "SkillListUI"};

    std::shared_ptr<Captain> _captain;
    int _medalCount = 0;
    int _costMedalCount = 0;
};
