#pragma once

#include "battle/screens/setup/IVisibleUnitView.h"
#include "engine/template/Field.h"

namespace GameLogic {
class BaseBuildingInfo;
class ShipInfo;
}  // namespace GameLogic

/// Base of the views that read what they show from the info of the unit.
class BaseUnitInfoView : public Engine::Component, public IVisibleUnitView {
public:
    void SetVisibleUnit(const IVisibleUnitViewRoot& root, GameLogic::IVisibleUnit& visibleUnit) final;

protected:
    virtual void ShowShip(const GameLogic::ShipInfo& ship) = 0;
    virtual void ShowBuilding(const GameLogic::BaseBuildingInfo& building) = 0;
    /// The unit is neither, which was logged.
    virtual void ShowOther() {}
};
