/*
 * Keeps two accounts of a ship in a fight. A shot is first booked on the target's predicted hit
 * points, so that a doomed ship refuses further shots, and the damage is taken from the real ones
 * in ApplyDamage. Whatever was booked beyond the damage dealt is handed back. Bounced damage takes
 * the same path toward the attacker: CheckBounce books it and Bounce settles it.
 */
#include "battle/ai/BaseShipAI.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/base/ISettingFactory.h"
#include "battle/units/base/Weapon.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/ships/Hits.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {

void BaseShip::UpdateWeaponSetting() {
    if (_info->UseWeaponId == 0) return;
    _info->WeaponSetting = BattleModule()->SettingFactory().CreateWeaponSetting(_info->UseWeaponId, *_info);
    if (!_info->WeaponSetting) CommonUtility::Debug::LogError("Error Weapon Setting! : ");
}

float BaseShip::AttackRange() const {
    return _shipAI->AttackRange();
}

ITargetableUnit* BaseShip::shipTargetUnit() const {
    return hasTarget() ? _shipAI->AttackTarget() : nullptr;
}

void BaseShip::Attack(ITargetableUnit& target) {
    if (CanFireAt(target)) FireDirectly(Battery::Main, target, 1, _info->WeaponSetting);
}

bool BaseShip::CanFireAt(ITargetableUnit& target) {
    // With a damage of 0 a ship books nothing and only answers whether it still accepts shots.
    return !IsDead() && _isAttackable && target.PredictAttack(this, 0);
}

void BaseShip::FireDirectly(Battery battery, ITargetableUnit& target, float damageRate,
                            const Handle<WeaponSetting>& weapon) {
    const std::optional<Shot> shot = Aim(target, damageRate);
    if (!shot) return;
    LogShot(target, shot->damage);
    CreateMissile(target, *shot, weapon);
    if (battery == Battery::Main) RestartCoolDown();
    OnLogicEvent(LogicEventType::Attack, &target);
    SendDamage(target, *shot);
}

void BaseShip::CheckSkillAttack(ITargetableUnit& target) {
    // Asked anew for each effect, since the last shot may have doomed the target. With 50
    // predicted points and shots of 30, two are fired (leaving 20, then -10) and the third stays
    // in the list for a later call.
    while (!needApplyIntervalAttack.empty() && target.PredictAttack(this, 0)) {
        const Handle<IntervalEffect> effect = needApplyIntervalAttack.front();
        needApplyIntervalAttack.erase(needApplyIntervalAttack.begin());

        // An attack of 150 and a Value2 of 0.25 make 37.5, cut to 37.
        const Shot shot{.damage = Core::Truncate(float(_info->ShipBattleAbility->Attack) * effect->data->Value2)};
        target.PredictAttack(this, shot.damage);
        CreateMissile(target, shot, effect->WeaponSetting);
        BattleModule()->WriteLog<Simulator::TriggerEffectEventLog>(*this, BattleEffectType::IntervalDamage,
                                                                   effect->data->BattleEffectID, 0);
        LogShot(target, shot.damage);
        SendDamage(target, shot);
    }
}

float BaseShip::GetWeaponReachTargetTime(const ITargetableUnit& target) const {
    return _info->WeaponSetting ? FlightTime(unitPosition(), target.unitPosition(), *_info->WeaponSetting) : 0;
}

bool BaseShip::PredictAttack(IAttackableUnit*, int damage) {
    if (IsDead() || !_isTargetable || IsHypotheticalDead()) return false;
    // The last accepted shot may take the prediction below zero: 10 less 25 leaves -15, and from
    // then on every shot is refused.
    _predictedHp -= damage;
    return true;
}

void BaseShip::OnGiveUpAttack(const FireIdentifier& identifier) {
    _predictedHp += GivenUpDamage(identifier);
}

void BaseShip::ApplyDamage(int damage, IAttackableUnit* attacker, bool ignoreShield, bool) {
    const int before = _info->FleetSize;
    const double strength = _info->NowHp + _info->NowShield;
    BattleModule()->CauseDamage(*this, damage, ignoreShield, false);
    // What passes the shield is cut to whole points.
    const double dealt = strength - (_info->NowHp + _info->NowShield);
    // If 100 were booked and 97 dealt, 3 go back. Otherwise the prediction would sink a little
    // with each hit until a living ship counted as doomed. A ship without hit points gets nothing
    // back.
    if (_info->NowHp > 0 && dealt < damage) Unbook(damage - dealt);
    BattleModule()->AddDamageInfo(attacker, *this, before - _info->FleetSize);
}

void BaseShip::OnWeaponReached(IAttackableUnit* attacker, FireIdentifier* identifier) {
    if (!identifier)
        CommonUtility::Debug::LogErrorFormat("if (identifier == null) {0} , {1}",
                                             attacker ? attacker->ProfilerTag() : "", BattleModule()->ElapsedFrames());
    ShowHit(*this, attacker, identifier);
    if (identifier) {
        Bounce(*identifier);
        LogHit(*this, *identifier);
    }
    CheckDead();
}

// The shares of several effects add up. No effect at all differs from a sum of 0: Bounce stops
// early only for the former.
std::optional<float> BaseShip::BounceShare() const {
    std::optional<float> share;
    for (const Handle<IBattleSideEffect>& effect : effects)
        if (effect->Is(BattleEffectType::BounceDamage)) share = share.value_or(0) + effect->data->Value2;
    return share;
}

// The prediction multiplies in single precision, the bounce itself in double.
void BaseShip::CheckBounce(BaseShip& attacker, int oriDamage) {
    // The booked amount travels with the attack, so that Bounce can compare it with what the
    // effects still yield on arrival.
    const std::optional<float> share = BounceShare();
    const int bounce = share ? Core::Truncate(float(oriDamage) * *share) : 0;
    if (attacker.PredictAttack(this, bounce)) Context().attack.bookedBounce = bounce;
}

void BaseShip::Bounce(const FireIdentifier& identifier) {
    const std::optional<float> share = BounceShare();
    ITargetableUnit* const attacker = identifier.AttackerUnit ? identifier.AttackerUnit->AsTarget() : nullptr;
    if (!attacker) return;

    // A shot of 150 at a share of 0.25 booked 37. If the share is 0.125 by now, 18 bounce and 19
    // are unbooked; if the effects are gone, all 37 are.
    const int damage = Core::Truncate(double(share.value_or(0)) * identifier.Damage);
    // The effects may have ended since the shot was fired.
    if (attacker->AsShip()) attacker->AsShip()->Unbook(std::max(identifier.bookedBounce - damage, 0));
    // This check has to follow the unbooking, or a bounce that no longer happens would stay booked
    // on the attacker.
    if (!share || identifier.Damage < 1) return;

    BattleModule()->WriteLog<Simulator::UnderAttackEventLog>(*this, *this, damage);
    attacker->ApplyDamage(damage, this, false, false);
    attacker->CheckDead();
}

}  // namespace GameLogic
