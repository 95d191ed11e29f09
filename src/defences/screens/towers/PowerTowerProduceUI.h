#pragma once

#include "defences/screens/towers/PowerTowerViews.h"
#include "ui/windows/UIRootHandler.h"

class PowerTowerSettingItem;
class PowerTowerSubPanel;
class UITextHandler;

/// The power towers that can be produced, a tab for each type. While one is in production the window shows that
/// instead. It needs no data.
class PowerTowerProduceUI : public Utility::UI::UIRootHandler {
public:
    void OnTabChanged();
    void OnCanelClick();
    void OnSpeedUpClick();
    void OnBackClick();

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

private:
    void OnPowerTowerListUpdate();
    void Refresh();
    void ShowTowerByType(PowerTowerType type);

    PowerTowerTabs _tabs{this};
    Engine::Field<Engine::SceneObject> buildBtnsRoot{this, "buildBtnsRoot"};
    PowerTowerJobView _production{
        {this, "progressRoot"}, {this, "progressText"}, {this, "progressBar"}, {this, "restTimeText"}};
    Engine::Field<UITextHandler> totalTowerAmountText{this, "totalTowerAmountText"};
    Engine::Field<LanguageSwitcher> tipText{this, "tipText"};
    Engine::FieldList<PowerTowerSettingItem> towerItems{this, "towerItems"};
    Engine::Field<PowerTowerSubPanel> subPanel{this, "subPanel"};

    PowerTowerType _currentPowerTowerType = PowerTowerType::Max;  ///< none yet
};
