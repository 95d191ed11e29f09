/*
 * Binds the columns of the weapon tables to their rows and works out what a row alone can't tell.
 * Rows reach related rows through references that look up an id in the other table. Bonuses of the
 * player come from functions in GameSources that may be unset, and then the plain table value
 * counts. WeaponEffectSetting also supplies the texts for the places in its description.
 */
#include "tables/world/WeaponSettings.h"

#include <cmath>

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

// Target is a list of numbers, yet it is bound in the same way as the single values. The ids of
// effects, icons and talent levels carry the Has of their tables.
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

// Adds the player's attribute to the range of the table. With AttackRange 50 and an attribute of
// 10 the result is 60; it stays 50 when no source is set or the source has no value for the
// attribute.
int WarWeaponSetting::AttackRangeWithAbility() const {
    constexpr int WarWeaponAttackRangeAdd = 46100;
    // The source is asked anew at each call, so the result follows the player's current attribute
    // and is not stored in the row.
    const auto& attributeValue = Engine::Service<GameSources>().attributeValue;
    return AttackRange + (attributeValue ? attributeValue(WarWeaponAttackRangeAdd).value_or(0) : 0);
}

// The method hides the row type of the same name inside the class, which is why the header writes
// the type with TableManager:: in front. Here the return type stands before the class scope begins
// and needs no prefix.
const WeaponEffectSetting* WarWeaponSetting::WeaponEffectSetting() const {
    return _weaponEffect.Find(WeaponEffectSettings::Get, WeaponEffectID, "WeaponEffectSetting is null, id : {0}");
}

const EffectResourcesSetting* WarWeaponSetting::CastEffectSetting() const {
    // 0 stands for a weapon without a launch effect. Returning early keeps this ordinary case away
    // from the lookup and its message about a missing row.
    if (CastResource == 0) return nullptr;
    return _castEffect.Find(EffectResourcesSettings::Get, CastResource, "EffectResourcesSetting is null, id : {0}");
}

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

// The bonus is added, not multiplied: a Value1 of 0.25 and an ability value of 0.5 give 0.75.
float WeaponEffectSetting::Value1WithAbility() const {
    const auto& abilityValue = Engine::Service<GameSources>().abilityValue;
    // The condition takes in both tests before the question mark. AbilityType 0 means that no
    // ability applies, and an unset source must not be called; in both cases Value1 is returned
    // unchanged.
    return AbilityType != 0 && abilityValue ? Value1 + abilityValue(AbilityType, 0) : Value1;
}

// Unlike the references of WarWeaponSetting, this lookup is given no message for a missing row.
const EffectResourcesSetting* WeaponEffectSetting::EffectResourceSetting() const {
    return _effect.Find(EffectResourcesSettings::Get, EffectResource);
}

// The position in the list decides which place of the description a text fills, so the order must
// match the table's texts. For Value1 -0.5 and the time "60", type 4 gives "60", type 5 gives
// "0.5", "60", and any other type gives "0.5", "1", "60".
std::vector<std::string> WeaponEffectSetting::GetInfoParam(const std::string& timeInfo) const {
    // The kinds of effects whose descriptions have fewer places.
    constexpr int TimeOnly = 4, ValueAndTime = 5;
    if (TargetType == TimeOnly) return {timeInfo};
    // The sign is dropped, so a weakening effect shows the same number as a strengthening one.
    // This is the value of the table, without the bonus that Value1WithAbility adds.
    const std::string value = Core::Format("{0}", std::fabs(Value1));
    if (TargetType == ValueAndTime) return {value, timeInfo};
    // The fixed "1" holds the second place, so that the time lands in the third.
    return {value, "1", timeInfo};
}

// The effect, cast, hit and icon columns lead to the same tables as those of WarWeapon, so a
// change to the ids there touches both kinds of weapons.
UltimateWeaponSettings::UltimateWeaponSettings()
    : Table("UltimateWeapon.bytes", {{"UltimateWeaponID", &Row::UltimateWeaponID},
                                     {"Name", &Row::Name, TextKey},
                                     {"Level", &Row::Level},
                                     {"Relationship", &Row::Relationship},
                                     {"Target", &Row::Target},
                                     {"WeaponEffectID", &Row::WeaponEffectID, WeaponEffectSettings::Has},
                                     {"SupplementTime", &Row::SupplementTime},
                                     {"HitTime", &Row::HitTime},
                                     {"CastResource", &Row::CastResource, EffectResourcesSettings::Has},
                                     {"HitResource", &Row::HitResource, EffectResourcesSettings::Has},
                                     {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                                     {"Info", &Row::Info, TextKey}}) {}

// PlaneResources and WeaponResources both lead into the WeaponResources table, one for the
// aircraft and one for what is fired.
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
