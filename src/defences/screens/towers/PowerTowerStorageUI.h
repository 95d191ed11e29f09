#pragma once

#include <set>

#include "defences/screens/towers/PowerTowerListUI.h"

class MineIconWithAmountText;

/// The player's finished towers and the stones that they are made of, a tab for each type. It needs no data.
class PowerTowerStorageUI : public PowerTowerListUI {
public:
    void OnTabChanged();

    void OnShow() override;
    void OnHide() override;

private:
    void Refresh() override;
    void ShowTowerByType(PowerTowerType type);
    void ShowStones(PowerTowerType type);

    PowerTowerTabs _tabs{this};
    Engine::Field<MineIconWithAmountText> chippedMine{this, "chippedMine"};
    Engine::Field<MineIconWithAmountText> commonMine{this, "commonMine"};
    Engine::Field<MineIconWithAmountText> flawlessMine{this, "flawlessMine"};
    Engine::Field<MineIconWithAmountText> perfectMine{this, "perfectMine"};

    PowerTowerType _currentPowerTowerType = PowerTowerType::Max;  ///< none yet
    std::set<PowerTowerType> _modifyNewFlagTowerTypes;            ///< all that the player has looked at
};
