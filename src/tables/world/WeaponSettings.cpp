#include "tables/world/WeaponSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

WarWeaponSettings::WarWeaponSettings()
    : Table("WarWeapon.bytes", {{"WarWeaponID", &Row::WarWeaponID},
                                {"Name", &Row::Name, TextKey},
                                {"CostAntimatter", &Row::CostAntimatter},
                                {"Resistance", &Row::Resistance},
                                {"Relationship", &Row::Relationship},
                                {"Target", &Row::Target},
                                {"WeaponEffectID", &Row::WeaponEffectID, WeaponEffectSettings::Has},
                                {"CoolDown", &Row::CoolDown},
                                {"HitTime", &Row::HitTime},
                                {"ShockTime", &Row::ShockTime},
                                {"CastResource", &Row::CastResource, EffectResourcesSettings::Has},
                                {"HitResource", &Row::HitResource, EffectResourcesSettings::Has},
                                {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                                {"Info", &Row::Info, TextKey},
                                {"TalentLevelID", &Row::TalentLevelID, TalentLevelSettings::Has},
                                {"AttackRange", &Row::AttackRange},
                                {"Attack", &Row::Attack}}) {}

WeaponEffectSettings::WeaponEffectSettings()
    : Table("WeaponEffect.bytes", {{"WeaponEffectID", &Row::WeaponEffectID},
                                   {"Name", &Row::Name, TextKey},
                                   {"TargetType", &Row::TargetType},
                                   {"Value1", &Row::Value1},
                                   {"Value2", &Row::Value2},
                                   {"Size", &Row::Size},
                                   {"BuffTime", &Row::BuffTime},
                                   {"EffectResource", &Row::EffectResource, EffectResourcesSettings::Has},
                                   {"IconResource1", &Row::IconResource1, IconResourcesSettings::Has},
                                   {"IconResource2", &Row::IconResource2, IconResourcesSettings::Has},
                                   {"Info", &Row::Info, TextKey},
                                   {"BuffType", &Row::BuffType},
                                   {"AbilityType", &Row::AbilityType}}) {}

UltimateWeaponSettings::UltimateWeaponSettings()
    : Table("UltimateWeapon.bytes", {{"UltimateWeaponID", &Row::UltimateWeaponID},
                                     {"Name", &Row::Name, TextKey},
                                     {"Level", &Row::Level},
                                     {"Relationship", &Row::Relationship},
                                     {"Target", &Row::Target},
                                     {"WeaponEffectID", &Row::WeaponEffectID},
                                     {"SupplementTime", &Row::SupplementTime},
                                     {"HitTime", &Row::HitTime},
                                     {"CastResource", &Row::CastResource},
                                     {"HitResource", &Row::HitResource},
                                     {"IconResource", &Row::IconResource},
                                     {"Info", &Row::Info, TextKey}}) {}

WeaponIndexSettings::WeaponIndexSettings()
    : Table("WeaponIndex.bytes", {{"WeaponIndexID", &Row::WeaponIndexID},
                                  {"IsPlane", &Row::IsPlane},
                                  {"Type", &Row::Type},
                                  {"SteeringAngle", &Row::SteeringAngle},
                                  {"BodySize", &Row::BodySize},
                                  {"RisingSpeed", &Row::RisingSpeed},
                                  {"Altitude", &Row::Altitude},
                                  {"DivingDistance", &Row::DivingDistance},
                                  {"BattleSpeed", &Row::BattleSpeed},
                                  {"AttackDistance", &Row::AttackDistance},
                                  {"BulletCount", &Row::BulletCount},
                                  {"BulletCDTime", &Row::BulletCDTime},
                                  {"BulletSpeed", &Row::BulletSpeed},
                                  {"DelayFireTime", &Row::DelayFireTime},
                                  {"PlaneResources", &Row::PlaneResources, WeaponResourcesSettings::Has},
                                  {"WeaponResources", &Row::WeaponResources, WeaponResourcesSettings::Has},
                                  {"EffectResources", &Row::EffectResources},
                                  {"CutsceneResources", &Row::CutsceneResources}}) {}

WeaponResourcesSettings::WeaponResourcesSettings()
    : Table("WeaponResources.bytes", {{"WeaponResourcesID", &Row::WeaponResourcesID}, {"Path", &Row::Path}}) {}

}  // namespace TableManager
