#pragma once

#include "battle/scene/overlays/BaseBattleMap.h"

class LanguageSwitcher;
namespace BattleField {
class CutsceneInvokeEvent;
}

/// The map that fills the screen. It tells the types of the ships, and a tap on one leads the camera there.
class BattleBigMap : public BaseBattleMap {
public:
    /// Names the sides as the main player sees them, too.
    void Init(std::uint64_t mainPlayerID, GameLogic::CampType mainCampType, const Units& unitList) override;
    void DisableMap() override;

    void OnStart() override;
    void OnFrame() override;

protected:
    BaseMapUnit& CreateUnit(bool isMainPlayer, GameLogic::CampType campType, GameLogic::UnitType type) override;
    /// The map may get another size while it is closed.
    float ScaleRatio() override;

private:
    void InvokeCutscene(const BattleField::CutsceneInvokeEvent& event);

    Engine::Field<BaseMapUnit> baseMapUnit{this, "baseMapUnit"};
    Engine::Field<Engine::RectTransform> conflict{this, "conflict"};  ///< the mark over the contested unit
    Engine::Field<Engine::SceneObject> attackerAllyObj{this, "attackerAllyObj"};
    Engine::Field<Engine::SceneObject> defenderAllyObj{this, "defenderAllyObj"};
    Engine::Field<LanguageSwitcher> attackerText{this, "attackerText"};
    Engine::Field<LanguageSwitcher> defenderText{this, "defenderText"};

    Engine::Ref<BaseMapUnit> _contested;  ///< the dot of the last one that deserved a close-up
};
