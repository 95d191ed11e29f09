#pragma once

#include "battle/stage/PVEResultInitData.h"
#include "engine/ui/Button.h"
#include "ui/windows/UIRootHandler.h"

class ItemDisplayer;
class LanguageSwitcher;
class PVELostPanel;
class PVEVictoryPanel;
class SceneObjectSwitch;

/// The end of a stage's battle: what a victory has brought, or where a beaten player grows stronger. It opens with a
/// PVEResultInitData.
class PVEResultUI : public Utility::UI::UIRootHandler {
public:
    static constexpr int ResultVictory = 2;  ///< an EBattleResult

    void OnShow() override;
    void OnEscape() override;

    /// To the menu of the stages.
    void OnClickBack();
    void DoReChallenge();
    void DoGotoNextStage();

private:
    bool IsVictory() const { return _data->BattleResult == ResultVictory; }
    int StageId() const;

    Engine::Field<SceneObjectSwitch> PanelSwitch{this, "PanelSwitch"};  ///< 0 for a victory, 1 for a defeat
    Engine::Field<Engine::Button> BackButton{this, "BackButton", &PVEResultUI::OnClickBack};
    Engine::Field<PVEVictoryPanel> VictoryPanel{this, "VictoryPanel"};
    Engine::Field<PVELostPanel> LostPanel{this, "LostPanel"};
    Engine::Field<LanguageSwitcher> LevelText{this, "LevelText"};
    Engine::Field<class ItemDisplayer> ItemDisplayer{this, "ItemDisplayer"};

    std::shared_ptr<PVEResultInitData> _data;
};
