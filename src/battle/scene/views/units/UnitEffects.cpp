/*
 * Turns the ids in logic events into effects by way of the tables. NoteEffectIds keeps a unit's
 * lists current, while FindHitEffect looks up what a hit shows and PlayHitEffect plays it; the
 * caller joins the two and must skip a null result.
 */
#include "battle/scene/views/units/UnitEffects.h"

#include <algorithm>

#include "battle/units/records/BaseUnitInfo.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/EffectResourcesSettings.h"

namespace UnitEffects {

void NoteEffectIds(GameLogic::IUnitHpInfo& info, GameLogic::LogicEventType evt,
                   const GameLogic::LogicEventParameter& param) {
    using enum GameLogic::LogicEventType;
    const auto* const id = std::get_if<GameLogic::BoxingInt>(&param);
    if (!id || (evt != TriggerEffect && evt != EndEffect)) return;
    const auto* const row = TableManager::BattleEffectSettings::Get(id->target);
    if (!row) return;
    // There is no counting: 7 triggered twice stands in the list once, and the first end takes it
    // out. An end without a start changes nothing, and 0 is not entered.
    const auto note = [evt](GameLogic::BattleList<int>& ids, int effect) {
        const auto found = std::ranges::find(ids, effect);
        if (evt == EndEffect && found != ids.end()) ids.erase(found);
        if (evt == TriggerEffect && found == ids.end() && effect != 0) ids.push_back(effect);
    };
    note(info.effectIds, row->EffectResource);
    note(info.continuousEffectIds, row->EffectResource2);
}

const TableManager::EffectResourcesSetting* FindHitEffect(const GameLogic::LogicEventParameter& param) {
    const auto* const id = std::get_if<GameLogic::BoxingInt>(&param);
    const auto* const skill = id ? TableManager::SkillSettings::Get(id->target) : nullptr;
    // An unknown skill or one without a hit effect is passed over in silence; only a hit effect
    // without a row is logged.
    if (!skill || skill->HitResource == 0) return nullptr;
    const auto* const effect = TableManager::EffectResourcesSettings::Get(skill->HitResource);
    if (!effect) CommonUtility::Debug::LogErrorFormat("EffectResources({0}) not found", skill->HitResource);
    return effect;
}

void PlayHitEffect(const TableManager::EffectResourcesSetting& effect, Engine::SceneObject& target) {
    if (auto* const effects = Utility::Effect::EffectManager::Instance())
        effects->PlayEffect({.path = effect.Path, .target = target, .isAttachToParentLayer = true});
}

}  // namespace UnitEffects
