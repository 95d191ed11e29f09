/*
 * Binds the tables for skills, skill effects and tactic skills, and follows their ids to icons,
 * effects and other skills. Effect lists pass through LogIfEmpty, which reports a missing list but
 * still hands it on. For technologies the search runs the other way: InitTechRelation walks the
 * tactic rows and their conditions to build a map from technology and level to skill, from which
 * GetTechRelationSkillID answers.
 */
#include "tables/ships/SkillSettings.h"

#include "core/log/Debug.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/world/EffectResourcesSettings.h"
#include "tables/world/WeaponSettings.h"

namespace TableManager {

using CommonUtility::LogTag;

namespace {

/// The type of the conditions that ask for a level of a technology.
constexpr int TechnologyLevel = 3;

// Treats a null list and an empty one alike for the log, but returns the list unchanged, so
// callers still have to check for both.
template <class Effect>
RowList<Effect> LogIfEmpty(RowList<Effect> effects, int skillEffectId) {
    if (!effects || effects->empty())
        LogMissing("there is no matching side effect setting !!! skillEffectId: {0}", skillEffectId, LogTag::Designer);
    return effects;
}

}  // namespace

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

std::optional<std::string> SkillSetting::GetIconPath() const {
    const IconResourcesSetting* icon = IconResourcesSettings::Get(IconResource);
    // The explicit optional gives both branches a common type. An icon row with an empty path
    // yields an empty string, which differs from having no icon row.
    return icon ? std::optional(icon->Path) : std::nullopt;
}

// BattleEffectID names a group of effects rather than a single row, which is why the column is
// tied to HasGroup and the result is a list.
RowList<BattleEffectSetting> SkillSetting::BattleEffects() const {
    return LogIfEmpty(_battleEffects.Find(BattleEffectSettings::GetBySkillEffectId, BattleEffectID), BattleEffectID);
}

SkillEffectSettings::SkillEffectSettings()
    : Table("SkillEffect.bytes", {{"SkillEffectID", &Row::SkillEffectID},
                                  {"Type", &Row::Type},
                                  {"Duration", &Row::Duration},
                                  {"EffectResource", &Row::EffectResource, EffectResourcesSettings::Has}}) {}

// This row has no column for its side effects. They are found by its own SkillEffectID, which the
// item effects refer to.
RowList<ItemEffectSetting> SkillEffectSetting::SideEffects() const {
    return LogIfEmpty(_sideEffects.Find(ItemEffectSettings::GetBySkillEffectId, SkillEffectID), SkillEffectID);
}

TacticSkillSettings::TacticSkillSettings()
    : Table("TacticSkill.bytes", {{"TacticSkillID", &Row::TacticSkillID},
                                  {"TacticGroup", &Row::TacticGroup},
                                  {"Level", &Row::Level},
                                  {"PVESkillID", &Row::PVESkillID, SkillSettings::Has},
                                  {"Condition", &Row::Condition, ConditionSettings::HasGroup}}) {}

const SkillSetting* TacticSkillSettings::GetSkillSetting(int tacticSkillId) {
    // Only an unknown tactic id is logged below. What the row's own GetSkillSetting returns is
    // passed on as it is.
    if (const Row* tactic = Get(tacticSkillId)) return tactic->GetSkillSetting();
    LogMissing("TacticSkillSettings id: {0}, not exist in TacticSkillSettings.xlsx", tacticSkillId, LogTag::Default);
    return nullptr;
}

int TacticSkillSettings::GetTechRelationSkillID(int techID, int level) {
    const SkillsByTech& skills =
        GetInstance()._techRelation.Get<TacticSkillSettings, ConditionSettings>(&InitTechRelation);
    // The level must match exactly: if a skill is entered for technology 12 at level 4, asking for
    // level 5 gives 0.
    const auto found = skills.find({techID, level});
    return found == skills.end() ? 0 : found->second;
}

TacticSkillSettings::SkillsByTech TacticSkillSettings::InitTechRelation() {
    SkillsByTech skills;
    for (const Row& row : GetAll()) {
        const RowList<ConditionSetting> conditions = ConditionSettings::GetConditionByOtherId(row.Condition);
        // A tactic without a condition list is not tied to a technology and adds nothing to the
        // map.
        if (!conditions) continue;
        for (const ConditionSetting* condition : *conditions) {
            if (condition->Type != TechnologyLevel) continue;
            // Value1 is the technology and Value2 its level. The first row for a pair keeps its
            // place, and a later one is logged and dropped, even if it names the same skill. A
            // tactic with several such conditions is entered once for each distinct pair.
            if (!skills.emplace(TechLevel(condition->Value1, condition->Value2), row.PVESkillID).second)
                CommonUtility::Debug::LogErrorFormat("Technology {0} unlocks a second skill at level {1}: {2}",
                                                     condition->Value1, condition->Value2, row.PVESkillID,
                                                     LogTag::Designer);
        }
    }
    return skills;
}

}  // namespace TableManager
