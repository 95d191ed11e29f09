/*
 * Sets up a building that does not shoot: it starts its own skill effect, registers as an obstacle
 * and may lend the main target a shield. Later its visibility and targetability follow the effects
 * on it.
 */
#include "battle/units/stage/TargetableBuilding.h"

#include "battle/module/IBattleModule.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

void TargetableBuilding::OnCreate() {
    Erect();
    UseBattleSkill(UnitSetting()->SkillEffectID, this);
    // WatchForShips has to come first: it fills _usedSetting, and its false answer keeps the null
    // row from being read.
    if (!WatchForShips() || TowerDeadEventType(_usedSetting->DeadEvent) != TowerDeadEventType::MainTargetShield) return;
    if (IMainTargetUnit* const mainTarget = BattleModule()->mainTarget())
        mainTarget->AddShield(*this, Core::Truncate(_usedSetting->EventValue));
    else
        CommonUtility::Debug::LogWarningFormat("The building {0} finds no main target to shield", UnitInfo()->Id);
}

void TargetableBuilding::OnSideEffectsUpdate(float dt) {
    BaseUnit::OnSideEffectsUpdate(dt);
    // Both flags are worked out anew on each update, so they recover once the effect is gone.
    _isTargetable = !IsInState(BattleEffectStateType::NotAttackableAndNotTargetable);
    _isSeen = !IsInState(BattleEffectStateType::Hidden);
}

float TargetableBuilding::SkillDamageRate() const {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    const bool isWall = TowerType(UnitSetting()->Type) == TowerType::Wall;
    return isWall ? constants.PvESkillVsBuildingDamage_2 : constants.PvESkillVsBuildingDamage_1;
}

}  // namespace GameLogic
