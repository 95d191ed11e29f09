/*
 * Runs the cast of a skill as a target that ships can sail to. OnUpdate moves it with the unit it
 * follows and counts its time down, and End closes it. CheckDistance and PredictAttack do more
 * than answer: both give orders to the ship that asks, so calling them changes what that ship is
 * after.
 */
#include "battle/units/stage/EventUnit.h"

#include <stdexcept>
#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/units/settings/UnitSetUp.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"

namespace GameLogic {
namespace {

/// Null, with an error in the log, for any other unit.
BaseShip* AsLuredShip(const IUnit& unit) {
    if (!unit.AsShip())
        CommonUtility::Debug::LogErrorFormat("PredictAttack attackUnit not ship??? {0}", unit.ProfilerTag());
    return unit.AsShip();
}

}  // namespace

void EventUnit::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                         Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    RequireRecords<EventInfo, EventUnitSetting>(info, setting);
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
    // The duration can be read only once the base has taken the setting over.
    _survivalTime = UnitSetting()->duration;
}

void EventUnit::OnCreate() {
    PlaceUnit(*this, *UnitInfo());
    // CheckDistance depends on this result: on the mesh it measures to the place itself, off the
    // mesh to the end of the way that leads there.
    _isValidPosition = NAVMeshSystem::CheckIsValidPoly(BattleModule()->NAVMeshID(), unitPosition().Flattened(),
                                                       MIN_CHECK_POLY_VALID_RANGE);
    _spreadSystem.Init(*this);
}

void EventUnit::OnUpdate(float deltaTime) {
    if (IsDestroyed() || IsDead()) return;
    BaseUnit::OnUpdate(deltaTime);

    EventInfo& info = *UnitInfo();
    if (info.FollowParent) {
        // A cast that rides on a unit ends with it, even if time is left.
        if (!info.FollowTarget || info.FollowTarget->IsDestroyed()) return End();
        Transform().SetPosition(info.FollowTarget->unitPosition());
        Transform().SetRotation(info.FollowTarget->Transform().rotation());
    }
    _survivalTime -= deltaTime;
    // With a duration of 10 s and 2.5 s left the rate is 0.25. The last step can take it a little
    // under 0.
    info.RemainingTimeRate = _survivalTime / UnitSetting()->duration;
    if (_survivalTime <= 0) End();
}

void EventUnit::End() {
    SetIsDead(true);
    Destroy(false);
}

bool EventUnit::CheckDistance(IUnit& unit, float sqrAttackRange, Vector3& distance) {
    const Vector3 from = unit.unitPosition().Flattened();
    const Vector3 place = PlaceOf(unit);
    const Vector3 to = (_isValidPosition ? place : EndOfWay(from, place)).Flattened();
    distance = from - to;

    const float sqrDistance = Vector3::HorizontalDistanceSqr(from, to);
    const bool follows = bool(UnitInfo()->FollowTarget);
    // With a followed unit the caller's range decides. Otherwise the ship has to come within a
    // squared distance of 2, about 1.4, or be close enough for the spread system.
    const bool hasArrived =
        follows ? sqrDistance < sqrAttackRange
                : sqrDistance < _reachDistance || _spreadSystem.IsCloseEnough(unit.AsAttacker(), _reachDistance);
    if (!hasArrived) return false;

    // A unit that is no ship still counts as arrived; it gets an error in the log and no order.
    if (BaseShip* const ship = AsLuredShip(unit)) {
        if (follows)
            ship->OnReceieveEvent(UnitChangeTargetEvent(FollowedTarget()));
        else
            ship->ResetTarget();
    }
    return true;
}

bool EventUnit::PredictAttack(IAttackableUnit* attacker, int damage) {
    BaseShip* const ship = attacker ? AsLuredShip(*attacker) : nullptr;
    if (!ship) return false;
    BattleModule()->WriteLog<Simulator::UnderAttackEventLog>(*ship, *this, damage);
    // The first order makes the ship let go of this unit, which may be its end.
    ship->OnReceieveEvent(UnitChangeTargetEvent(FollowedTarget()));
    // With nothing to follow, the order above carries a null target. This second one is sent in
    // either case.
    ship->OnReceieveEvent(UnitEventData{UnitEventType::UnitResetTarget});
    return false;
}

ITargetableUnit* EventUnit::FollowedTarget() const {
    const Handle<BaseUnit>& followed = UnitInfo()->FollowTarget;
    return followed ? followed->AsTarget() : nullptr;
}

Vector3 EventUnit::PlaceOf(IUnit& unit) {
    // A followed unit that is not a target gives null here, so the cast itself serves as the
    // centre.
    ITargetableUnit& centre = FollowedTarget() ? *FollowedTarget() : *this;
    return unit.AsAttacker() ? centre.TargetPosition(*unit.AsAttacker()) : centre.unitPosition();
}

Vector3 EventUnit::EndOfWay(const Vector3& from, const Vector3& to) {
    NavigationPath path;
    NAVMeshSystem::GetNAVPath(BattleModule()->NAVMeshID(), from, to.Flattened(), path);
    // The last point is the end, so 4 points give points[3]. With fewer than two there is no way
    // to go and the start is returned: the distance in CheckDistance is then 0, and the ship
    // counts as arrived at a cast that follows nothing.
    return path.count > 1 ? path.points[std::size_t(path.count - 1)].Vector() : from;
}

void EventUnit::ThrowNoTarget() {
    throw std::logic_error("The cast of a skill can be neither hidden nor hit");
}

}  // namespace GameLogic
