/*
 * Runs a carrier's attacks, in which damage and notice travel apart. Attack aims, gets an
 * identifier from IdentifierFor, hands it to free planes through LaunchPlanes and sends the damage
 * itself. If no plane is free, the identifier and its target are stored in the two waiting fields.
 * These are set and cleared together, and DeliverWaitingShot empties them when the shot can no
 * longer leave by plane.
 */
#include "battle/units/kinds/AirCraftCarrier.h"

#include <utility>

#include "battle/ai/BaseShipAI.h"
#include "battle/maths/XorShiftRandom.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/base/ISettingFactory.h"
#include "battle/units/base/IUnitFactory.h"
#include "battle/units/kinds/Airplane.h"
#include "battle/units/settings/UnitSetUp.h"
#include "core/types/ToInteger.h"

namespace GameLogic {

void AirCraftCarrier::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                               Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    RequireRecords<ShipInfo, AirCraftCarrierSetting>(info, setting);
    BaseShip::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

void AirCraftCarrier::OnCreate() {
    BaseShip::OnCreate();
    for (int plane = 0; plane < PlaneCount(); ++plane) {
        const auto info = Context().Make<AirplaneInfo>(UnitSetting()->AirplaneSetting->Id, *UnitInfo());
        const auto setting = As<AirplaneSetting>(BattleModule()->SettingFactory().CreateSetting(*info));
        // The offset must be set before Add, because a plane works out its parking place from it
        // when it gets its parent.
        setting->shipApronOffset = UnitSetting()->shipApronOffset;
        Add(BattleModule()->UnitFactory().CreateUnit(info, setting));
    }
}

void AirCraftCarrier::OnDestroy() {
    // This precedes the base class's cleanup, since the notice still names this carrier as the
    // attacker.
    DeliverWaitingShot();
    BaseShip::OnDestroy();
}

Handle<AI::IFSMModule> AirCraftCarrier::GetFsmModule() {
    const auto mind = Context().Make<AI::BaseShipAI>();
    mind->searchOrder = {UnitType::Worker, UnitType::Submarine, UnitType::Battleship, UnitType::AircraftCarrier,
                         UnitType::Destroyer};
    return mind;
}

void AirCraftCarrier::Attack(ITargetableUnit& target) {
    if (IsDead() || !IsAttackable()) return;
    // Damage 0 claims nothing and only asks whether hit points are left. If none are, a further
    // shot is pointless and the waiting notice goes out now.
    if (!target.PredictAttack(this, 0)) return DeliverWaitingShot();
    const std::optional<Shot> shot = Aim(target, 1);
    if (!shot) return;

    Handle<FireIdentifier> identifier = IdentifierFor(target, *shot);
    // Even when no plane leaves, the attack counts: the cool-down restarts and the damage is sent
    // below. Only the notice stays behind.
    if (!LaunchPlanes(target, identifier, shot->isCritical)) {
        _waitingToAttack = std::move(identifier);
        _waitingToAttackTarget = Handle<ITargetableUnit>(&target);
    }
    LogShot(target, shot->damage);
    RestartCoolDown();
    OnLogicEvent(LogicEventType::Attack, &target);
    // Only the new shot's damage goes out, not the sum in a merged identifier, whose earlier part
    // was sent with its own attack.
    SendDamage(target, *shot);
}

// Nothing waits afterwards.
Handle<FireIdentifier> AirCraftCarrier::IdentifierFor(const ITargetableUnit& target, const Shot& shot) {
    // A different target, or none waiting, means a fresh identifier; an older notice is delivered
    // first so that it isn't lost.
    if (_waitingToAttackTarget.Get() != &target) {
        DeliverWaitingShot();
        return NextIdentifier(shot);
    }
    // With 30 waiting and a new shot of 20, the identifier leaves with 50. The sum is formed in
    // double, so the addition cannot overflow an int.
    _waitingToAttack->Damage = Core::Truncate(double(_waitingToAttack->Damage) + shot.damage);
    _waitingToAttack->bookedBounce += shot.bookedBounce;
    _waitingToAttackTarget = nullptr;
    return std::exchange(_waitingToAttack, nullptr);
}

bool AirCraftCarrier::LaunchPlanes(ITargetableUnit& target, const Handle<FireIdentifier>& identifier, bool isCritical) {
    constexpr int planesOfAnAttack = 2;
    int launched = 0;
    for (IUnit* const child : Container()) {
        // Every child must be an Airplane, as the cast does not check it. It starts from the
        // attacker role because static_cast cannot go down from a virtual base.
        Airplane& plane = static_cast<Airplane&>(*child->AsAttacker());
        if (!plane.AllowAttack) continue;
        // The second plane is only for show.
        plane.LoadMissile(launched == 0 ? identifier : NextIdentifier({.isCritical = isCritical}));
        plane.AllowAttack = false;
        // Stretches a draw from 0 to 1 over -1 to 1, so 0.25 becomes -0.5.
        plane.nowRandomAltitude = 2.0 * BattleModule()->Random().NextFloat() - 1;
        plane.TargetUnitInfoId = target.UnitInfo()->Id;
        plane.Transform().SetPosition(unitPosition());
        plane.Transform().SetRotation(Transform().rotation());
        // The count so far is the delay in seconds: 0 for the first plane, 1 for the second.
        plane.SetStartAttack(target, float(launched));
        if (++launched == planesOfAnAttack) break;
    }
    return launched > 0;
}

void AirCraftCarrier::DeliverWaitingShot() {
    // Both fields are emptied before the target is told, so a call that comes back here during the
    // notice finds nothing to deliver twice.
    const Handle<FireIdentifier> identifier = std::exchange(_waitingToAttack, nullptr);
    const Handle<ITargetableUnit> target = std::exchange(_waitingToAttackTarget, nullptr);
    if (identifier) GiveUpAttack(*target, *identifier);
}

void AirCraftCarrier::GiveUpAttack(ITargetableUnit& target, FireIdentifier& identifier) {
    target.OnWeaponReached(this, &identifier);
}

void AirCraftCarrier::RecordAirplaneMissileFired(const ITargetableUnit& target, const FireIdentifier& identifier) {
    LogShot(target, identifier.Damage);
}

float AirCraftCarrier::GetWeaponReachTargetTime(const ITargetableUnit& target) const {
    constexpr float secondsOfFlight = 2;
    if (Count() == 0) return 0;
    const WeaponSetting& weapon = *UnitSetting()->AirplaneSetting->WeaponSetting;
    // The time is that of the planes' projectile over the whole distance, plus two seconds for the
    // plane. A carrier without children has answered 0 above.
    return FlightTime(unitPosition(), target.unitPosition(), weapon) + secondsOfFlight;
}

}  // namespace GameLogic
