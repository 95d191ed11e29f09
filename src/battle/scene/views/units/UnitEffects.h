#pragma once

#include "battle/units/base/IVisibleUnit.h"

namespace Engine {
class SceneObject;
}
namespace TableManager {
class EffectResourcesSetting;
}

/// What the logic events of a unit say about effects. Events and parameters of other kinds are passed over.
namespace UnitEffects {

/// Enters the effects of TriggerEffect in the lists of the info, each once, and takes those of EndEffect out. The bar
/// over the unit shows them.
void NoteEffectIds(GameLogic::IUnitHpInfo& info, GameLogic::LogicEventType evt,
                   const GameLogic::LogicEventParameter& param);

/// What is played on whoever is hit by the skill of a TriggerSkill. Null for a skill without one, and, with an error in
/// the log, when its row is missing.
const TableManager::EffectResourcesSetting* FindHitEffect(const GameLogic::LogicEventParameter& param);
void PlayHitEffect(const TableManager::EffectResourcesSetting& effect, Engine::SceneObject& target);

}  // namespace UnitEffects
