#pragma once

#include <string>

#include "battle/screens/setup/BaseUnitInfoView.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"

/// What a tapped unit is, how many of them there are, and their power.
class BattleUnitScout : public BaseUnitInfoView {
protected:
    void ShowShip(const GameLogic::ShipInfo& ship) override;
    void ShowBuilding(const GameLogic::BaseBuildingInfo& building) override;
    void ShowOther() override;

private:
    void Show(const std::string& iconPath, const std::string& name, const std::string& level, const std::string& amount,
              int power);

    SpriteInvokeEvent _icon{this, "_icon"};
    StringInvokeEvent _level{this, "_level"};
    StringInvokeEvent _name{this, "_name"};  ///< a text key
    StringInvokeEvent _amount{this, "_amount"};
    StringInvokeEvent _power{this, "_power"};

    LatestSprite _picture;
};
