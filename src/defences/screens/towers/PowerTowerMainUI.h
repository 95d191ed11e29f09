#pragma once

#include "defences/screens/towers/PowerTowerViews.h"
#include "ui/windows/UIRootHandler.h"

class ItemInfoBind;
class PowerTowerAreaButton;

/// The port's spaces for power towers with what stands there, and the tower in production. It leads to the windows in
/// which towers are produced, kept and placed. A PowerTowerEquipUiInitData names the space to point out; without one it
/// is the first.
class PowerTowerMainUI : public Utility::UI::UIRootHandler {
public:
    void OnProduceClick();
    void OnStorageClick();
    void OnCancelClick();
    void OnSpeedUpClick();

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

private:
    void OnPowerTowerUpdate();
    void Refresh();

    Engine::Field<AmountText> powerEssenceAmountText{this, "powerEssenceAmountText"};
    Engine::FieldList<PowerTowerAreaButton> areaBtns{this, "areaBtns", 1};
    PowerTowerJobView _production{
        {this, "progressRoot"}, {this, "progressTest"}, {this, "progressSlider"}, {this, "progressTimeText"}};

    int _currentFocusSpaceId = 0;
    PowerTowerSystem::Towers _cachedList;  ///< those that are placed
    std::shared_ptr<ItemInfoBind> _powerEssenceItem;
};
