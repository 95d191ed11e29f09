#include "tables/base/TowerSettings.h"

#include "tables/base/ResourcePathSettings.h"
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

}  // namespace TableManager
