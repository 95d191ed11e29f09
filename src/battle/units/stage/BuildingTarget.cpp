/*
 * Keeps a predicted count of hit points beside the real one in the building's info. PredictAttack
 * lowers the prediction when a shot is announced, and OnGiveUpAttack raises it again. A shot that
 * lands or a damaging skill asks for a check through CheckDead, and OnLateUpdate settles the
 * death. Erect has to run first: until then the prediction is 0 and shots are refused.
 */
#include "battle/units/stage/BuildingTarget.h"

#include <stdexcept>
#include <utility>

#include "battle/formulas/BattleFormula.h"
#include "battle/module/IBattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/units/settings/UnitSetUp.h"
#include "battle/units/ships/ArmedUnit.h"
#include "battle/units/ships/Hits.h"
#include "core/log/Debug.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {

void BuildingTarget::Erect() {
    PlaceUnit(*this, *UnitInfo());
    _predictedHp = UnitInfo()->NowHp;
    _spreadSystem.Init(*this);
}

void BuildingTarget::OnLateUpdate(float) {
    // The flag is cleared before the report, so a CheckDead that comes during it counts for the
    // next late update. Several hits in one frame lead to a single check.
    if (std::exchange(_needCheckDead, false) && ReportHitPoints(*this, *UnitInfo())) Destroy(false);
}

void BuildingTarget::OnDestroy() {
    RemoveMeshObstacle();
    OnLogicEvent(LogicEventType::IsDead);
}

bool BuildingTarget::PredictAttack(IAttackableUnit*, int damage) {
    if (IsDead() || !_isTargetable || _predictedHp <= 0) return false;
    // The prediction may fall below 0: from 100, two shots of 60 leave 40 and then -20, and a
    // third is refused.
    _predictedHp -= damage;
    return true;
}

void BuildingTarget::OnGiveUpAttack(const FireIdentifier& identifier) {
    _predictedHp += GivenUpDamage(identifier);
}

void BuildingTarget::ApplyDamage(int damage, IAttackableUnit*, bool, bool) {
    BattleModule()->CauseDamage(*this, damage, false, false);
}

void BuildingTarget::OnWeaponReached(IAttackableUnit* attacker, FireIdentifier* identifier) {
    ShowHit(*this, attacker, identifier);
    if (identifier) LogHit(*this, *identifier);
    CheckDead();
}

bool BuildingTarget::CheckDistance(IUnit& unit, float sqrAttackRange, Vector3& distance) {
    return IsWithinRange(*this, unit, sqrAttackRange, distance);
}

void BuildingTarget::AttatchBattleEffect(int battleEffectId, const TableManager::SkillSetting*) {
    const TableManager::BattleEffectSetting* const row = FindNewEffect(battleEffectId);
    if (!row) return;
    // Direct damage is dealt at once below; the other types are left to the base, which keeps no
    // part in the damage formula here.
    if (BattleEffectType(row->Type) != BattleEffectType::DirectDamage)
        return BaseUnit::AttatchBattleEffect(battleEffectId);

    const BaseBuildingInfo& info = *UnitInfo();
    // The formula needs the Defense in these values, so the check comes before anything is logged
    // or taken off.
    if (!info.BuildingBattleAbility)
        throw std::runtime_error(Core::Format("The building {0} has no combat values", info.Id));
    const int damage = BattleFormula::FormulaTacticToBuildingDamage(row->Value1, info.BuildingBattleAbility->Defense,
                                                                    info.AmmoCount(), SkillDamageRate());
    ShowDirectDamage(*this, *row, damage);
    ApplyDamage(damage, nullptr, false, false);
    CheckDead();
}

const TableManager::TowerSetting* BuildingTarget::FindTowerRow() const {
    const TableManager::TowerSetting* const row = TableManager::TowerSettings::Get(UnitInfo()->TableId);
    if (!row) CommonUtility::Debug::LogErrorFormat("Not Found TowerSetting {0}", UnitInfo()->TableId);
    return row;
}

void BuildingTarget::AddMeshObstacle(float size) {
    if (_obstacleId) return;
    const int id = NAVMeshSystem::AddCylinderObstacle(BattleModule()->NAVMeshID(), unitPosition(), size, size);
    // An id of -1 is not stored, so HasObstacle stays false and a later call tries again.
    if (id != -1) _obstacleId = id;
}

void BuildingTarget::RemoveMeshObstacle() {
    if (_obstacleId) NAVMeshSystem::RemoveObstacle(BattleModule()->NAVMeshID(), *_obstacleId);
    // Emptying the id makes a second removal do nothing and lets AddMeshObstacle work again.
    _obstacleId.reset();
}

}  // namespace GameLogic
