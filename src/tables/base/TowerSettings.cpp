/*
 * Describes how the tower table is read, finds towers by type and level, and rates a tower's
 * power. The power draws on two sets of constants: the weight of each stat comes from
 * ParameterSettings, and the exponent applied to the tower count comes from
 * BattleParameterSettings. Lookup by type and level relies on the groups that OnReload rebuilds.
 */
#include "tables/base/TowerSettings.h"

#include <cmath>

#include "battle/formulas/GetFrag.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/world/WeaponSettings.h"

namespace TableManager {

TowerSettings::TowerSettings()
    : Table("Tower.bytes", {{"TowerID", &Row::TowerID},
                            {"Name", &Row::Name, TextKey},
                            {"Type", &Row::Type},
                            {"BattleType", &Row::BattleType},
                            {"Suppress", &Row::Suppress},
                            {"Level", &Row::Level},
                            {"ResourceLink", &Row::ResourceLink, BuildingResourcesSettings::Has},
                            {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                            {"TowerSize", &Row::TowerSize},
                            {"MaxHP", &Row::MaxHP},
                            {"Attack", &Row::Attack},
                            {"Defence", &Row::Defence},
                            {"Accuracy", &Row::Accuracy},
                            {"Dodge", &Row::Dodge},
                            {"Critical", &Row::Critical},
                            {"AntiCritical", &Row::AntiCritical},
                            {"CriticalDamageRate", &Row::CriticalDamageRate},
                            {"DamageAddRate", &Row::DamageAddRate},
                            {"DamageReduceRate", &Row::DamageReduceRate},
                            {"PenetrationRate", &Row::PenetrationRate},
                            {"StartAngle", &Row::StartAngle},
                            {"AttackAngle", &Row::AttackAngle},
                            {"Cooldown", &Row::Cooldown},
                            {"SearchRange", &Row::SearchRange},
                            {"AttackRange", &Row::AttackRange},
                            {"Detect", &Row::Detect},
                            {"ReaimRange", &Row::ReaimRange},
                            {"BattleEffect", &Row::BattleEffect, BattleEffectSettings::HasGroup},
                            {"Count", &Row::Count},
                            {"WeaponIndex", &Row::WeaponIndex, WeaponIndexSettings::Has},
                            {"TowerBasicInfo", &Row::TowerBasicInfo, TextKey},
                            {"ResourceLink2", &Row::ResourceLink2, BuildingResourcesSettings::Has},
                            {"DeadEvent", &Row::DeadEvent},
                            {"EventValue", &Row::EventValue},
                            {"HPView", &Row::HPView},
                            {"Ultorb", &Row::Ultorb},
                            {"GetActionPoint", &Row::GetActionPoint}}) {}

const IconResourcesSetting* TowerSetting::IconResourcesSetting() const {
    return _icon.Find(IconResourcesSettings::Get, IconResource,
                      "IconResources Id({0}) not exist in IconResources.xlsx");
}

std::string TowerSetting::IconResourcesPath() const {
    // Within the class this name means the method, which hides the row type of the same name,
    // hence auto for the pointer.
    const auto* icon = IconResourcesSetting();
    return icon ? icon->Path : std::string();
}

// Adds up the stats, each times its weight, on top of a fixed base, then multiplies by a factor
// for the number of towers and by a general scale. An exception from reading either set of
// constants passes through to the caller.
int TowerSetting::GetPower() const {
    const ParameterSettingRemap& P = ParameterSettings::SingleSetting();
    // Single precision and this order: other sums would differ in their last digits.
    float sum = float(P.EnemyTowerPower_1);
    sum += float(MaxHP) * P.MaxHPBasePower;
    sum += float(Attack) * P.AttackBasePower;
    sum += float(Defence) * P.DefenseBasePower;
    sum += float(Accuracy) * P.AccuracyBasePower;
    sum += float(Dodge) * P.DodgeBasePower;
    sum += float(Critical) * P.CriticalBasePower;
    sum += float(AntiCritical) * P.AntiCriticalBasePower;
    sum += DamageAddRate * P.DARateBasePower;
    sum += DamageReduceRate * P.DRRateBasePower;
    // Detect is a fraction, so 0.25 is weighted as 25 points. The damage and penetration rates go
    // in as they stand, without this factor.
    sum += Detect * 100 * P.DetectBasePower;
    sum += CriticalDamageRate * P.CriticalDamageRateBasePower;
    sum += PenetrationRate * P.PenetrationRateBasePower;
    const double exponent = BattleParameterSettings::SingleSetting().PVEFormulaDamage_3;
    // The count is raised to the exponent, so power need not grow in step with it: with an
    // exponent of 0.5, 4 towers would pass 2 to GetFrag. A Count of 1 passes 1 whatever the
    // exponent. The power is computed in double and narrowed to float before the call.
    const float countFactor = GameLogic::BattleFormula::GetFrag(float(std::pow(double(Count), exponent)), 2);
    // Rounds up after both factors are applied, so 812.25 becomes 813 while exactly 812 stays 812.
    // Rounding the sum earlier could change the result.
    return int(std::ceil(sum * countFactor * P.PVEFleetPower_scale));
}

// Several rows may share a type and level; the first in the group wins. A pair without rows gives
// null.
const TowerSetting* TowerSettings::GetTowerSettingByTypeLevel(int type, int level) {
    const RowList<Row> towers = GetInstance()._byTypeAndLevel.Find({type, level});
    return towers ? towers->front() : nullptr;
}

// The key is type first, then level, as in GetTowerSettingByTypeLevel. Both are int, so swapping
// them in one place would still compile but find the wrong towers.
void TowerSettings::OnReload() {
    _byTypeAndLevel.Rebuild(GetAll(), [](const Row& row) { return std::pair(row.Type, row.Level); });
}

}  // namespace TableManager
