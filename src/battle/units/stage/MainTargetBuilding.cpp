/*
 * Takes hits for the main target: ApplyDamage lets the shields absorb first and hands the rest to
 * BuildingTarget. AddShield, Absorb and OnUnitDead change the shield list and NowShield by the
 * same amounts, which keeps the two in step.
 */
#include "battle/units/stage/MainTargetBuilding.h"

#include <algorithm>

#include "battle/module/IBattleModule.h"
#include "battle/units/records/UnitEvents.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

void MainTargetBuilding::OnCreate() {
    Erect();
    BattleModule()->EventSystem().RegisterListenerWithObject<OnUnitDeadEvent>(
        [this](const OnUnitDeadEvent& event) { OnUnitDead(event); }, this);
    if (const TableManager::TowerSetting* const row = FindTowerRow(); row && row->TowerSize > 0)
        AddMeshObstacle(row->TowerSize);
}

float MainTargetBuilding::SkillDamageRate() const {
    return TableManager::BattleParameterSettings::SingleSetting().PvESkillVsBuildingDamage_3;
}

void MainTargetBuilding::AddShield(ITargetableUnit& shieldProvider, int value) {
    _listShield.push_back({Handle<ITargetableUnit>(&shieldProvider), value});
    UnitInfo()->NowShield += value;
    UnitInfo()->MaxShield += value;
}

void MainTargetBuilding::ApplyDamage(int damage, IAttackableUnit* attacker, bool ignoreShield, bool isLowBound) {
    if (UnitInfo()->NowShield > 0) damage = Absorb(damage);
    // Runs even when nothing is left, so the base class still learns of a hit that the shields
    // took whole.
    BuildingTarget::ApplyDamage(damage, attacker, ignoreShield, isLowBound);
}

// With shields of 30 and 50, a damage of 60 empties the first, leaves 20 in the second and answers
// 0. An empty shield stays in the list until its provider dies.
int MainTargetBuilding::Absorb(int damage) {
    for (MainTargetShield& shield : _listShield) {
        if (shield.provider->IsDead()) continue;  // The event that removes its shield is still queued.
        const int absorbed = std::min(shield.value, damage);
        shield.value -= absorbed;
        UnitInfo()->NowShield -= absorbed;
        UnitInfo()->SetNeedUpdateHp(true);
        _predictedHp += absorbed;
        if (absorbed == damage) return 0;
        damage -= absorbed;
    }
    return damage;
}

void MainTargetBuilding::OnUnitDead(const OnUnitDeadEvent& event) {
    const auto shield = std::ranges::find(_listShield, event.Unit, &MainTargetShield::provider);
    if (shield == _listShield.end()) return;
    // Just the unused rest comes off; Absorb has already subtracted what was spent.
    UnitInfo()->NowShield -= shield->value;
    UnitInfo()->SetNeedUpdateHp(true);
    _listShield.erase(shield);
}

}  // namespace GameLogic
