/*
 * Declares a view that fills the same four text fields for a ship or a building; the hit points
 * travel beside the ability record because they come from the unit's own info.
 */
#pragma once

#include "battle/screens/setup/BaseUnitInfoView.h"

class UITextHandler;
namespace GameLogic {
class BaseBattleAbility;
}

/// The hit points and the combat values of a tapped unit.
class BattleUnitAttrView : public BaseUnitInfoView {
protected:
    void ShowShip(const GameLogic::ShipInfo& ship) override;
    void ShowBuilding(const GameLogic::BaseBuildingInfo& building) override;

private:
    void Show(double maxHp, const GameLogic::BaseBattleAbility& ability);

    Engine::Field<UITextHandler> _hpText{this, "_hpText"};
    Engine::Field<UITextHandler> _atkText{this, "_atkText"};
    Engine::Field<UITextHandler> _defText{this, "_defText"};
    Engine::Field<UITextHandler> _detectText{this, "_detectText"};
};
