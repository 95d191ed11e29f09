/*
 * Runs a plane's sortie by its clocks, from the delay before take-off to parking. The carrier
 * loads an identifier and calls SetStartAttack, HandleFlyTime fixes all times and the firing
 * point, and UpdateFlyProgress then fires and lands as they pass. The identifier must reach the
 * target once: Attack hands it to a projectile, or DoGiveUp returns it through the carrier.
 * Landing sets AllowAttack, which lets the carrier use the plane again.
 */
#include "battle/units/kinds/Airplane.h"

#include <stdexcept>
#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/units/kinds/AirCraftCarrier.h"
#include "battle/units/settings/UnitSetUp.h"
#include "core/log/Debug.h"

namespace GameLogic {

Airplane::Airplane() = default;
Airplane::~Airplane() = default;

void Airplane::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                        Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    RequireRecords<AirplaneInfo, AirplaneSetting>(info, setting);
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

void Airplane::OnParentChanged() {
    constexpr Vector3 _farFromOri(0, -1000, 0);  // a parked plane is out of sight
    // Renewed before the early return, so that it also follows the loss of the parent.
    _carrier = Handle<GameLogic::AirCraftCarrier>(As<GameLogic::AirCraftCarrier>(Parent()));
    if (!Parent()) return;
    Transform().SetPosition(GetRelatedPosition(*Parent()) + _farFromOri);
    Transform().SetRotation(Parent()->Transform().rotation());
}

void Airplane::OnUpdate(float deltaTime) {
    BaseUnit::OnUpdate(deltaTime);
    // A parked plane's clocks stand still until HandleFlyTime clears ParkInCarrier.
    if (!IsDead() && !ParkInCarrier) UpdateFlyProgress(deltaTime);
}

void Airplane::OnDestroy() {
    // Must come before cachedTarget is cleared, because a notice still on board is delivered to
    // that target.
    DoGiveUp();
    cachedTarget = nullptr;
    Command = PlaneCommand::None;
    ParkInCarrier = true;
}

// Only x and z of the offset count, along the unit's right and forward. For a unit at (10, 0, 10)
// facing along z, with right along x, an offset of x 2 and z -5 gives (12, 0, 5).
Vector3 Airplane::GetRelatedPosition(const IUnit& unit) const {
    const Vector3& offset = UnitSetting()->shipApronOffset;
    return unit.unitPosition() + unit.Transform().forward() * offset.z() + unit.Transform().right() * offset.x();
}

void Airplane::LoadMissile(Handle<FireIdentifier> identifier) {
    _fireIdentifier = std::move(identifier);
}

void Airplane::SetStartAttack(ITargetableUnit& target, float delay) {
    _delayFlyTime = delay;
    cachedTarget = Handle<ITargetableUnit>(&target);
    // Needs _carrier and cachedTarget, since it measures the way between them. With a delay,
    // take-off is left to UpdateFlyProgress.
    HandleFlyTime();
    if (delay == 0) TakeOff();
}

void Airplane::HandleFlyTime() {
    // Where the projectile is released, as a share of the way out, and when, as a share of its time.
    constexpr float firePlace = 0.8f;
    constexpr double _fireRate = 0.7;

    const Vector3 apron = GetRelatedPosition(*_carrier).Flattened();
    const Vector3 way = cachedTarget->unitPosition().Flattened() - apron;
    // For a target 100 units away the projectile starts 80 units out, at height 1.
    _firePosition = apron + way * firePlace;
    _firePosition.SetY(1);

    // Say the way is 100, Speed 20, takeOffTime 1 and landTime 2. Then initDuration is 5,
    // comeBackTime 6, startLandingTime 11, remainingTime 13 and _fireTime 4.5. A Speed of 0 would
    // leave no usable times.
    initDuration = way.magnitude() / UnitSetting()->Speed;
    comeBackTime = initDuration + takeOffTime;
    const double leg = initDuration, untilLanding = leg + (leg + takeOffTime);
    startLandingTime = float(untilLanding);
    remainingTime = float(landTime + untilLanding);
    _fireTime = float(leg * _fireRate + takeOffTime);

    _elapseTime = 0;
    _fired = false;
    ParkInCarrier = false;
}

void Airplane::TakeOff() {
    Command = PlaneCommand::TakingOff;
    SendCommand();
}

void Airplane::UpdateFlyProgress(float deltaTime) {
    float advance = deltaTime;
    if (_delayFlyTime > 0) {
        _delayFlyTime -= deltaTime;
        if (_delayFlyTime > 0) return;
        TakeOff();
        // It flies for what was left of the delay, not for the rest of the frame, as it does on the server.
        advance = _delayFlyTime + deltaTime;
    }
    _elapseTime += advance;
    remainingTime -= advance;

    // Firing is checked before landing, so a frame long enough to pass both times still launches
    // the projectile, and DoGiveUp below finds nothing to return.
    if (!_fired && _elapseTime > _fireTime) {
        _fired = true;
        Attack(*cachedTarget);
    }
    if (remainingTime <= 0) {
        Command = PlaneCommand::None;
        SendCommand();
        ParkInCarrier = true;
        AllowAttack = true;
        DoGiveUp();
    }
}

void Airplane::Attack(ITargetableUnit& target) {
    // Taking the identifier out of the field marks it as delivered, so that landing or destruction
    // does not report it a second time.
    const Handle<FireIdentifier> identifier = std::exchange(_fireIdentifier, nullptr);
    if (!identifier)
        CommonUtility::Debug::LogErrorFormat("{0} if (_fireIdentifier == null){1}", Index(),
                                             BattleModule()->ElapsedFrames());
    LaunchProjectile(*this, _firePosition, target, identifier, UnitSetting()->WeaponSetting);
    if (identifier) _carrier->RecordAirplaneMissileFired(target, *identifier);
    TargetUnitInfoId = 0;
    cachedTarget = nullptr;
}

void Airplane::DoGiveUp() {
    // After a normal shot the field is empty and nothing happens; it is still filled when the
    // plane ends before firing.
    if (!_fireIdentifier) return;
    // An id of 0 stands for no target. The check keeps the empty cachedTarget from being
    // dereferenced below.
    if (TargetUnitInfoId == 0) return CommonUtility::Debug::LogError("NoIdentifier but has Target!!!!!");
    _carrier->GiveUpAttack(*cachedTarget, *_fireIdentifier);
    _fireIdentifier = nullptr;
    cachedTarget = nullptr;
    TargetUnitInfoId = 0;
}

float Airplane::AttackCoolDown() const {
    return _carrier->AttackCoolDown();
}

float Airplane::AttackRange() const {
    // The carrier chooses the targets for its planes, so asking a plane for its range is an error
    // in the caller.
    throw std::logic_error("A plane has no attack range");
}

float Airplane::GetWeaponReachTargetTime(const ITargetableUnit& target) const {
    return FlightTime(unitPosition(), GetRelatedPosition(target), *UnitSetting()->WeaponSetting);
}

}  // namespace GameLogic
