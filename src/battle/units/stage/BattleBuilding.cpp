/*
 * Joins the shooting side and the target side of a tower and settles what both define. Effects act
 * through two switches: one state makes it no target and, through IsAttackable, also stops its
 * fire; the other stops its mind.
 */
#include "battle/units/stage/BattleBuilding.h"

#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

// Unlike a building without a weapon it uses no skill on itself and gives no shield.
void BattleBuilding::OnCreate() {
    // Erect already places the unit, so AttackableBuilding::OnCreate, which would place it again,
    // is not called.
    Erect();
    if (WatchForShips()) SetShotInterval(float(UnitSetting()->Cooldown));
}

void BattleBuilding::OnDestroy() {
    ObstacleBuilding::OnDestroy();
    AttackableBuilding::OnDestroy();
}

void BattleBuilding::Attack(ITargetableUnit& target) {
    if (IsAttackable() && _predictedHp > 0) AttackableBuilding::Attack(target);
}

void BattleBuilding::OnSideEffectsUpdate(float dt) {
    BaseUnit::OnSideEffectsUpdate(dt);
    _isTargetable = !IsInState(BattleEffectStateType::NotAttackableAndNotTargetable);
    SetCanThink(!IsInState(BattleEffectStateType::NotAttackableAndNoMove));
}

float BattleBuilding::SkillDamageRate() const {
    return TableManager::BattleParameterSettings::SingleSetting().PvESkillVsBuildingDamage_1;
}

}  // namespace GameLogic
