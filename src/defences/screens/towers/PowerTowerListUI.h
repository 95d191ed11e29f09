#pragma once

#include "defences/screens/towers/PowerTowerViews.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ListScrollRect;
class PowerTowerInfoRow;
class PowerTowerSubPanel;
class UITextHandler;

/// A window that lists the player's finished towers, several in a row: the new ones first, and high levels before low
/// ones. It tells the server which of them he has seen.
class PowerTowerListUI : public Utility::UI::UIRootHandler {
public:
    void OnBackClick();

    void OnShow() override;
    void OnHide() override;

protected:
    using Towers = PowerTowerSystem::Towers;

    virtual void Refresh() {}
    /// Where a tap on a tower places it.
    virtual int SpaceToPlaceOn() const;
    /// In the order of the list.
    static Towers FinishedTowers();
    void ShowTowers(Towers towers);
    const Towers& ShownTowers() const { return _currentShowingPowerTowerInfos; }

    Engine::Field<UITextHandler> totalTowerText{this, "totalTowerText"};

private:
    void OnPowerTowerListUpdate();
    void FillRow(PowerTowerInfoRow& row, int index) const;

    Engine::Field<PowerTowerInfoRow> towerBtnTemplate{this, "towerBtnTemplate"};
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<Engine::SceneObject> nothingHint{this, "nothingHint"};
    Engine::Field<PowerTowerSubPanel> subPanel{this, "subPanel"};

    RecordRows _rows{listScrollRect};
    Towers _currentShowingPowerTowerInfos;
};
