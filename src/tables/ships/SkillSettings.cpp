#include "tables/ships/SkillSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/world/EffectResourcesSettings.h"
#include "tables/world/WeaponSettings.h"

namespace TableManager {

SkillSettings::SkillSettings()
    : Table("Skill.bytes", {{"SkillID", &Row::SkillID},
                            {"Name", &Row::Name, TextKey},
                            {"Cost", &Row::Cost},
                            {"AddCost", &Row::AddCost},
                            {"Target", &Row::Target},
                            {"Radius", &Row::Radius},
                            {"BattleEffectID", &Row::BattleEffectID, BattleEffectSettings::HasGroup},
                            {"CoolDown", &Row::CoolDown},
                            {"HitTime", &Row::HitTime},
                            {"CastResource", &Row::CastResource, EffectResourcesSettings::Has},
                            {"SkillWeaponIndex", &Row::SkillWeaponIndex, WeaponIndexSettings::Has},
                            {"HitResource", &Row::HitResource, EffectResourcesSettings::Has},
                            {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                            {"Info", &Row::Info, TextKey}}) {}

SkillEffectSettings::SkillEffectSettings()
    : Table("SkillEffect.bytes", {{"SkillEffectID", &Row::SkillEffectID},
                                  {"Type", &Row::Type},
                                  {"Duration", &Row::Duration},
                                  {"EffectResource", &Row::EffectResource, EffectResourcesSettings::Has}}) {}

TacticSkillSettings::TacticSkillSettings()
    : Table("TacticSkill.bytes", {{"TacticSkillID", &Row::TacticSkillID},
                                  {"TacticGroup", &Row::TacticGroup},
                                  {"Level", &Row::Level},
                                  {"PVESkillID", &Row::PVESkillID, SkillSettings::Has},
                                  {"Condition", &Row::Condition, ConditionSettings::HasGroup}}) {}

}  // namespace TableManager
