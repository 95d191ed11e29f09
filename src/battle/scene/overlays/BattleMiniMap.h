#pragma once

#include "battle/scene/overlays/BaseBattleMap.h"

/// The small map in the corner of the screen.
class BattleMiniMap : public BaseBattleMap {
protected:
    BaseMapUnit& CreateUnit(bool isMainPlayer, GameLogic::CampType campType, GameLogic::UnitType type) override;

private:
    Engine::Field<BaseMapUnit> baseMapUnit{this, "baseMapUnit"};
    Engine::Field<BaseMapUnit> fortressUnit{this, "fortressUnit"};
};
