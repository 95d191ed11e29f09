#pragma once

#include "battle/scene/overlays/BaseBattleMap.h"

class LanguageSwitcher;

/// The map that fills the screen. It tells the types of the ships, and a tap on one leads the camera there.
class BattleBigMap : public BaseBattleMap {
public:
    /// Names the sides as this one sees them.
    void ShowSides(GameLogic::CampType mainCampType);

protected:
    BaseMapUnit& CreateUnit(bool isMainPlayer, GameLogic::CampType campType, GameLogic::UnitType type) override;

private:
    Engine::Field<BaseMapUnit> baseMapUnit{this, "baseMapUnit"};
    Engine::Field<Engine::SceneObject> attackerAllyObj{this, "attackerAllyObj"};
    Engine::Field<Engine::SceneObject> defenderAllyObj{this, "defenderAllyObj"};
    Engine::Field<LanguageSwitcher> attackerText{this, "attackerText"};
    Engine::Field<LanguageSwitcher> defenderText{this, "defenderText"};
};
