/*
 * Attaches battle effects to a unit, ages them and lets them trigger one another.
 * AttatchBattleEffect is the way in: it finds the row, tells the view, logs, and then stores an
 * effect or removes states. A new state fires triggers that lead back into AttatchBattleEffect,
 * and TriggerChain stops them when they run in a circle. OnSideEffectsUpdate ends what has
 * expired, while the UseBattleSkill methods bring in effects from attacks and skills. The unit
 * must already have its module, since logging goes through it.
 */
#include <algorithm>
#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/base/ISettingFactory.h"
#include "battle/units/base/Weapon.h"
#include "core/log/Debug.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

// Attaching an effect can attach and remove others inside the call. So each call first collects what it has to do in
// lists of its own.
namespace GameLogic {

using TableManager::BattleEffectSetting;

// Compares row pointers, so an effect blocks its own row while its data points there. An entry
// that OnSideEffectsUpdate has marked as expired has null data and blocks nothing.
const BattleEffectSetting* BaseUnit::FindNewEffect(int battleEffectId) const {
    if (battleEffectId == 0) return nullptr;
    const BattleEffectSetting* const row = TableManager::BattleEffectSettings::Get(battleEffectId);
    if (!row) {
        CommonUtility::Debug::LogErrorFormat("BattleEffect Not Found id : {0}", battleEffectId);
        return nullptr;
    }
    return std::ranges::any_of(effects, [row](const auto& effect) { return effect->data == row; }) ? nullptr : row;
}

void BaseUnit::AttatchBattleEffect(int battleEffectId, const TableManager::SkillSetting* s) {
    const BattleEffectSetting* const row = FindNewEffect(battleEffectId);
    if (!row) return;
    OnLogicEvent(LogicEventType::TriggerEffect, BoxingInt{row->BattleEffectID});

    const auto type = BattleEffectType(row->Type);
    // Handled before LogTrigger because AddIntervalEffect writes the log entry itself; falling
    // through would log the effect twice.
    if (type == BattleEffectType::IntervalDamage) {
        if (s) return AddIntervalEffect(*row, s->SkillWeaponIndex);
        return CommonUtility::Debug::LogErrorFormat(
            "[ERROR] trigger IntervalDamage but cant get weaponIndex!!!! BattleEffectID {0}", battleEffectId);
    }

    LogTrigger(*row);
    switch (type) {
        // The state goes into the list before its triggers fire, so that the chain's snapshot
        // includes it.
        case BattleEffectType::Attatch:
            AddTimedEffect(*row);
            FireTriggers(*row);
            break;
        case BattleEffectType::Remove:
            // Takes out states by CheckType, not by id. The Remove effect itself is not stored, so
            // it can be used again at once.
            std::erase_if(effects,
                          [row](const auto& effect) { return effect->Is(BattleEffectType::Attatch, row->CheckType); });
            break;
        // Its TriggerID is attached when the delay runs out, in OnSideEffectsUpdate.
        case BattleEffectType::DelayTrigger:
            effects.push_back(Context().Make<DelayEffect>(*row));
            break;
        case BattleEffectType::BuffTrigger:
            effects.push_back(Context().Make<BuffEffect>(*row));
            break;
        default:
            AddTimedEffect(*row);
    }
}

/// The answers to a state that are being attached, for as long as this lives.
struct BaseUnit::TriggerChain {
    // Chains are locals of nested FireTriggers calls. The unit points at the innermost one, and
    // each keeps the one outside it, which the destructor puts back.
    explicit TriggerChain(BaseUnit& unit) : unit(unit), outer(std::exchange(unit._triggerChain, this)) {
        for (const auto& effect : unit.effects) held.push_back(effect->data);
    }
    ~TriggerChain() {
        // Hands the cut outwards, so that the loops of the outer calls stop too.
        if (outer) outer->isCut |= isCut;
        unit._triggerChain = outer;
    }

    /// Whether the answers have led back to where they were before, as they then would for ever.
    bool IsCircle() const {
        // A circle means the same rows in the same order as in an outer chain. Say T1 and T2 both
        // answer state A, T1 with a removal of A and T2 with A again. The outer chain holds [T1,
        // T2, A]; the removal leaves [T1, T2]; attaching A gives [T1, T2, A] once more, and the
        // chain is cut.
        for (const TriggerChain* link = outer; link; link = link->outer)
            if (link->held == held) return true;
        return false;
    }

    BaseUnit& unit;
    const TriggerChain* const outer;
    BattleList<const BattleEffectSetting*> held{unit.Memory()};
    // Mutable because the inner chain sets it through a pointer to const.
    mutable bool isCut = false;  ///< no more answers
};

void BaseUnit::FireTriggers(const BattleEffectSetting& state) {
    BattleList<int> triggered(Memory());
    for (const auto& effect : effects)
        if (effect->Is(BattleEffectType::AttatchTrigger, state.CheckType)) triggered.push_back(effect->data->TriggerID);
    // Without answers there is nothing to follow, so no snapshot is taken.
    if (triggered.empty()) return;
    const TriggerChain chain(*this);
    chain.isCut = chain.IsCircle();
    if (chain.isCut)
        CommonUtility::Debug::LogErrorFormat("The triggers of BattleEffect {0} lead back to it", state.BattleEffectID);
    // The whole chain ends with a circle: there may be more ways round than a battle has time for.
    for (std::size_t place = 0; place < triggered.size() && !chain.isCut; ++place)
        AttatchBattleEffect(triggered[place]);
}

void BaseUnit::AttachAll(const BattleList<int>& battleEffectIds) {
    for (const int id : battleEffectIds) AttatchBattleEffect(id);
}

void BaseUnit::LogTrigger(const BattleEffectSetting& row) {
    _battleModule->WriteLog<Simulator::TriggerEffectEventLog>(*this, BattleEffectType(row.Type), row.BattleEffectID,
                                                              row.CheckType);
}

void BaseUnit::AddTimedEffect(const BattleEffectSetting& row) {
    // A Duration of 0 still gets a timer; a negative one, such as -1, gets the effect without one.
    if (row.Duration >= 0)
        effects.push_back(Context().Make<TimerSideEffect>(row));
    else
        effects.push_back(Context().Make<AllTimeSideEffect>(row));
}

void BaseUnit::AddIntervalEffect(const BattleEffectSetting& row, int weaponIndex) {
    LogTrigger(row);
    // The weapon setting is built from this unit's info, so it carries this unit's camp and team.
    effects.push_back(Context().Make<IntervalEffect>(
        row, _battleModule->SettingFactory().CreateWeaponSetting(weaponIndex, *_unitInfo)));
}

void BaseUnit::OnSideEffectsUpdate(float dt) {
    BattleList<int> delayedTriggers(Memory());
    bool hasExpired = false;
    // Effects appended during the pass wait for the next one. The second bound in the loop covers
    // a list that has become shorter meanwhile.
    const std::size_t heldAtStart = effects.size();
    for (std::size_t place = 0; place < heldAtStart && place < effects.size(); ++place) {
        IBattleSideEffect& effect = *effects[place];
        if (!effect.data) continue;
        effect.Update(dt);
        if (const int ticks = effect.TakeBuffTime()) HandleBuffEffect(*effect.data, ticks);
        if (!effect.needRemove) continue;
        OnLogicEvent(LogicEventType::EndEffect, BoxingInt{effect.data->BattleEffectID});
        if (effect.Is(BattleEffectType::DelayTrigger)) delayedTriggers.push_back(effect.data->TriggerID);
        // Null data marks the entry as expired. It is erased only after the loop, so the places of
        // the others do not shift; the event and the TriggerID must be read before this.
        effect.data = nullptr;
        hasExpired = true;
    }
    if (!hasExpired) return;
    // Runs while the expired entries are still listed with null data, so a delayed trigger may
    // attach the very row that has just ended.
    AttachAll(delayedTriggers);
    std::erase_if(effects, [](const auto& effect) { return !effect->data; });
}

void BaseUnit::UseBattleSkill(IUnit* target) {
    if (target) {
        // The target's triggers are matched against this unit's type, and their effects land on
        // this unit, the attacker. The walk goes by index since attaching changes this list if the
        // target is the unit itself.
        const SideEffectList& ofTarget = target->effects;
        const std::size_t heldAtStart = ofTarget.size();
        for (std::size_t place = 0; place < heldAtStart && place < ofTarget.size(); ++place)
            if (ofTarget[place]->Is(BattleEffectType::UnderAttackTrigger, int(_unitInfo->UnitType)))
                AttatchBattleEffect(ofTarget[place]->data->TriggerID);
    }

    // Collects the TriggerID of each state that a ContainTrigger with the same CheckType watches.
    // Two such triggers on one state still add it once.
    BattleList<int> triggered(Memory());
    for (const auto& state : effects) {
        const auto watchesState = [&state](const auto& effect) {
            return effect->Is(BattleEffectType::ContainTrigger, state->data->CheckType);
        };
        if (state->Is(BattleEffectType::Attatch) && std::ranges::any_of(effects, watchesState))
            triggered.push_back(state->data->TriggerID);
    }
    AttachAll(triggered);
}

void BaseUnit::UseBattleSkill(int battleSkillId, IUnit* target) {
    const TableManager::SkillSetting* const skill = TableManager::SkillSettings::Get(battleSkillId);
    const auto rows = skill ? skill->BattleEffects() : nullptr;
    if (!rows) return;
    for (const BattleEffectSetting* row : *rows) {
        const auto aim = BattleEffectTargetType(row->Target);
        // OwnerAllShips is treated like Self here: the effect goes to this unit alone.
        if (aim == BattleEffectTargetType::Self || aim == BattleEffectTargetType::OwnerAllShips)
            AttatchBattleEffect(row->BattleEffectID, skill);
        else if (aim == BattleEffectTargetType::Target && target)
            target->AttatchBattleEffect(row->BattleEffectID);
    }
}

void BaseUnit::UseArrivalSkills() {
    // With no target, this fires just the triggers on the unit's own states.
    UseBattleSkill(nullptr);
    if (AsTarget()) UseBattleSkill(DEFENCE_REDUCE_RATE_SKILL, nullptr);
}

}  // namespace GameLogic
