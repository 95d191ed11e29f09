/*
 * Turns the effects listed on a ship into what they do to it. Each pass of OnSideEffectsUpdate
 * sets the flags that firing and booking ask for, and queues due interval effects until
 * CheckSkillAttack fires them. AttatchBattleEffect sorts new effects by type, and UseBattleSkill
 * attaches those whose hit point threshold has been reached.
 */
#include <algorithm>

#include "battle/ai/BaseShipAI.h"
#include "battle/formulas/BattleFormula.h"
#include "battle/formulas/FleetBind.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/ships/Hits.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

namespace GameLogic {

// A state lasts exactly as long as its effect is listed, since each pass begins without any.
void BaseShip::OnSideEffectsUpdate(float dt) {
    BaseUnit::OnSideEffectsUpdate(dt);
    // Both flags start out false, so before the first pass a ship neither fires nor accepts shots.
    _isAttackable = _isTargetable = true;
    SetCanThink(true);
    for (const Handle<IBattleSideEffect>& effect : effects) {
        if (IntervalEffect* const interval = effect->AsInterval(); interval && interval->timeup)
            needApplyIntervalAttack.emplace_back(interval);
        if (effect->Is(BattleEffectType::Attatch, BattleEffectStateType::NotAttackableAndNotTargetable)) {
            _shipAI->State().SetValue(AI::BaseShipAI::AIState::Idle);
            _isAttackable = _isTargetable = false;
        } else if (effect->Is(BattleEffectType::Attatch, BattleEffectStateType::NotAttackableAndNoMove)) {
            // Only the thinking stops here; the ship can still be shot at.
            SetCanThink(false);
        }
    }
}

float BaseShip::HandleBattleEffectWithDetect() {
    return cachedDetect = WithEffects(BattleEffectAffectedAbility::Detect, _info->ShipBattleAbility->Detect);
}

float BaseShip::HandleBattleEffectWithAntiDetect() {
    return cachedAntiDetect =
               WithEffects(BattleEffectAffectedAbility::AntiDetect, _info->ShipBattleAbility->Antidetect);
}

void BaseShip::HandleBuffEffect(const TableManager::BattleEffectSetting& row, int time) {
    // A doomed ship is not healed, since that could lift its prediction above zero again while the
    // fatal shots are booked.
    if (BattleEffectStateType(row.CheckType) != BattleEffectStateType::Heal || IsHypotheticalDead()) return;
    // Value1 is in points and Value2 a share of the maximum, both multiplied by time. With 500 of
    // 1000 points, a time of 2, and values of 10 and 0.25, the sum is 500 + 20 + 500 = 1020,
    // capped at 1000.
    const double healed = _info->NowHp + time * double(row.Value1) + time * (_info->MaxHp * row.Value2);
    const double hitPoints = std::min(float(healed), float(_info->MaxHp));
    // The prediction gains only what is left after the cap, 500 in that case. It must be raised
    // before NowHp is overwritten, or the difference would be 0.
    _predictedHp += hitPoints - _info->NowHp;
    _info->NowHp = hitPoints;
    _info->SetNeedUpdateHp(true);
}

void BaseShip::UseBattleSkill(IUnit* target) {
    BaseUnit::UseBattleSkill(target);
    // By position, since a trigger changes the list.
    for (std::size_t place = 0; place < effects.size(); ++place) {
        const IBattleSideEffect& effect = *effects[place];
        if (effect.Is(BattleEffectType::ValueReachTrigger, BattleEffectAffectedAbility::NowHP) &&
            HasReached(*effect.data))
            AttatchBattleEffect(effect.data->TriggerID);
    }
    for (const int skillId : _info->ShipBattleAbility->usedSkills) UseBattleSkill(skillId, target);
}

bool BaseShip::HasReached(const TableManager::BattleEffectSetting& trigger) const {
    // A threshold in points takes precedence over one as a share. With Value1 at 0, Value2 at 0.25
    // and a maximum of 1000, the trigger is reached at 250 or less; with both at 0 it never is.
    if (trigger.Value1 != 0) return _info->NowHp <= trigger.Value1;
    return trigger.Value2 != 0 && _info->NowHp <= _info->MaxHp * trigger.Value2;
}

void BaseShip::AttatchBattleEffect(int battleEffectId, const TableManager::SkillSetting* s) {
    const TableManager::BattleEffectSetting* const row = FindNewEffect(battleEffectId);
    if (!row) return;
    switch (BattleEffectType(row->Type)) {
        case BattleEffectType::IntervalDamage:
            // The weapon comes from the skill that brought the effect, or else from the ship
            // itself.
            return AddIntervalEffect(*row, s ? s->SkillWeaponIndex : _info->UseWeaponId);
        case BattleEffectType::DirectDamage:
            // Direct damage is dealt at once and does not go through the base class.
            return TakeDirectDamage(*row);
        default:
            return BaseUnit::AttatchBattleEffect(battleEffectId);
    }
}

void BaseShip::TakeDirectDamage(const TableManager::BattleEffectSetting& row) {
    const int damage =
        BattleFormula::FormulaTacticToShipDamage(row.Value1, _info->ShipBattleAbility->Defense, _info->OriFleetSize);
    ShowDirectDamage(*this, row, damage);
    ApplyDamage(damage, nullptr, true, false);
    CheckDead();
}

}  // namespace GameLogic
