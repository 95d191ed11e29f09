/*
 * Fills the settings of skill casts, one-time units and auras from the skill and tower tables.
 * Each Initialize first checks the class of the info and returns with the defaults in place if it
 * is another. They differ in what a missing row does: a cast throws, the other two keep their
 * defaults.
 */
#include "battle/units/settings/StageUnitSettings.h"

#include "battle/units/settings/AuraInfo.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/EventInfo.h"
#include "battle/units/settings/SettingErrors.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

namespace GameLogic {

void EventUnitSetting::Initialize(ISettingFactory&, IUnitInfo& info) {
    const EventInfo* const cast = As<EventInfo>(&info);
    if (!cast) return;
    const TableManager::SkillSetting& skill = RequiredRow<TableManager::SkillSettings>(cast->EventIdx);
    const auto effects = skill.BattleEffects();
    // The server can do without effects and keeps a duration of 0.
    if (!effects) {
        if (IsClient) throw SettingError(Core::Format("The skill {0} has no battle effects", skill.SkillID));
        return;
    }

    // Endless is -1 and would lose a plain comparison, so it is tested by itself and then sticks:
    // 3, -1, 5 gives 3, then -1, and stays there.
    for (const TableManager::BattleEffectSetting* const effect : *effects)
        if (duration != Endless && (effect->Duration == Endless || effect->Duration > duration))
            duration = effect->Duration;
    if (!IsClient) return;

    castEffectId = skill.CastResource;
    hitEffectId = skill.HitResource;
    hitUnit = cast->FollowTarget;
    // Each effect with a resource is kept, but only the first showDuration other than 0: from 0,
    // 2, 3 it becomes 2.
    for (const TableManager::BattleEffectSetting* const effect : *effects) {
        if (effect->EffectResource != 0) channelEffectId.push_back(effect->EffectResource);
        if (showDuration == 0) showDuration = effect->ShowDuration;
    }
}

void OnceUnitSetting::Initialize(ISettingFactory&, IUnitInfo& info) {
    if (!As<BaseBuildingInfo>(&info)) return;
    if (const auto* const row = TableManager::TowerSettings::Get(info.TableId)) effectRadius = row->AttackRange;
}

// The answer rests on the target number alone; the camp of the caster is not asked for.
std::optional<CampType> AuraUnitSetting::GetEffectCamp(int target) {
    switch (SkillTargetType(target)) {
        case SkillTargetType::SelfOnly:
        case SkillTargetType::OwnUnits:
        case SkillTargetType::OwnUnitsInRange:
            return CampType::Attacker;
        case SkillTargetType::TargetOnly:
        case SkillTargetType::EnemyUnits:
        case SkillTargetType::EnemyUnitsInRange:
            return CampType::Defender;
        default:
            return std::nullopt;
    }
}

void AuraUnitSetting::Initialize(ISettingFactory&, IUnitInfo& info) {
    const AuraInfo* const aura = As<AuraInfo>(&info);
    const TableManager::SkillSetting* const skill = aura ? TableManager::SkillSettings::Get(info.TableId) : nullptr;
    // Reached with null both for an info of another class and for a skill without a row.
    if (!skill) return;
    effectRadius = float(skill->Radius);
    effectCamp = GetEffectCamp(skill->Target);
    effectId = aura->auraEffectId;
    // The same for each aura, about ten rounds a second.
    effectTerm = 0.1f;
}

}  // namespace GameLogic
