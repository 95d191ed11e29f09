/*
 * Carries a shot from the aim to the projectile, for whatever unit has a cooldown. Aim works out
 * the damage and has the target book it; the Shot that it returns then feeds the log, the damage
 * event and the missile. CreateMissile and the free LaunchProjectile share one way of putting a
 * projectile into the battle. The flags of a shot pass through the logger of the context, so they
 * are copied before the next shot is worked out.
 */
#include "battle/units/ships/ArmedUnit.h"

#include <stdexcept>
#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/units/base/IUnitFactory.h"
#include "battle/units/base/Weapon.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/ships/BaseShip.h"
#include "core/types/ToInteger.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {

void ArmedUnit::OnUpdate(float deltaTime) {
    // Lowered before the base's update, so that whatever runs there sees this frame's value.
    SetAttackCoolDown(AttackCoolDown() - deltaTime);
    FsmUnit::OnUpdate(deltaTime);
}

void ArmedUnit::SetShotInterval(float seconds) {
    // Only stored; it takes hold at the next RestartCoolDown. An interval of 2 s with a delay of
    // 0.1 s restarts at 1.9 s.
    _cachedCoolDown = seconds - BattleModule()->cooldownDelay();
}

std::optional<ArmedUnit::Shot> ArmedUnit::Aim(ITargetableUnit& target, float damageRate) {
    SimulatorLogger& outcome = Context().attack;
    // Shared by all units of the context, so the marks of the previous shot are wiped first.
    outcome.ResetAttackEvent();
    const int damage = BattleModule()->CalculateDamage(*this, target, damageRate);
    if (target.PredictAttack(this, damage))
        return Shot{damage, outcome.criticalHappen, outcome.lowboundHappen, outcome.bookedBounce};
    // The target refused, so the bounce that was booked for this shot is given back. Otherwise it
    // would stay taken for a shot that never flies.
    if (AsShip()) AsShip()->Unbook(outcome.bookedBounce);
    return std::nullopt;
}

Handle<FireIdentifier> ArmedUnit::NextIdentifier(const Shot& shot) {
    // Uses up a number with each call, so call it once for each shot.
    return Context().Make<FireIdentifier>(this, FireIdentifierIndex(), shot.damage, shot.isCritical, shot.bookedBounce);
}

void ArmedUnit::CreateMissile(ITargetableUnit& target, const Shot& shot, const Handle<WeaponSetting>& weapon) {
    LaunchProjectile(*this, unitPosition(), target, NextIdentifier(shot), weapon);
}

void ArmedUnit::LogShot(const ITargetableUnit& target, int damage) {
    BattleModule()->WriteLog<Simulator::AttackEventLog>(*this, target, damage);
}

void ArmedUnit::SendDamage(ITargetableUnit& target, const Shot& shot) {
    BattleModule()->EventSystem().SendEvent(
        CauseDamageEvent::Allocate(Context(), this, &target, shot.damage, true, shot.isLowBound));
}

float ArmedUnit::WithEffects(BattleEffectAffectedAbility ability, float base) const {
    float amount = 0, rate = 0;
    for (const Handle<IBattleSideEffect>& effect : effects) {
        if (!effect->Is(BattleEffectType::ValueChange, ability)) continue;
        amount += effect->data->Value1;
        rate += effect->data->Value2;
    }
    // Rates add up and do not compound: a base of 11 with an amount of 2 and two rates of 0.25
    // gives 2 + 1.5 * 11 = 18.5, cut to 18. Without effects the base is cut as well.
    return float(Core::Truncate(amount + (rate + 1) * base));
}

void LaunchProjectile(IAttackableUnit& launcher, const Vector3& from, ITargetableUnit& target,
                      Handle<FireIdentifier> identifier, const Handle<WeaponSetting>& weapon) {
    if (!weapon)
        throw std::runtime_error(
            Core::Format("{0} {1} has no weapon to fire", launcher.ProfilerTag(), launcher.UnitInfo()->Id));
    Handle<WeaponInfo> info = launcher.Context().Make<WeaponInfo>();
    info->Id = weapon->Id;
    info->CampType = launcher.UnitInfo()->CampType;
    info->TeamId = launcher.UnitInfo()->TeamId;
    info->Identifier = std::move(identifier);
    info->SetLauncher(&launcher);
    info->launcherPosition = from;
    info->Target = Handle<ITargetableUnit>(&target);

    IBattleModule& module = *launcher.BattleModule();
    // Creating the unit is not enough; the module has to take it in.
    module.Add(module.UnitFactory().CreateUnit(std::move(info), weapon));
}

float FlightTime(const Vector3& from, const Vector3& to, const WeaponSetting& weapon) {
    // Heights count here, unlike in IsWithinRange. 30 units at a speed of 20 with a delay of 0.5 s
    // take 2 s. The speed must not be 0, which the setting factory makes sure of.
    return (to - from).magnitude() / weapon.Speed + weapon.DelayFireTime;
}

bool IsWithinRange(const IUnit& self, const IUnit& other, float sqrRange, Vector3& distance) {
    // Filled in even when the answer is no. The range comes squared, and its edge is outside: for
    // a range of 5 pass 25, and a unit at exactly 5 is not within it.
    distance = other.unitPosition().Flattened() - self.unitPosition().Flattened();
    return Vector3::HorizontalDistanceSqr(other.unitPosition(), self.unitPosition()) < sqrRange;
}

}  // namespace GameLogic
