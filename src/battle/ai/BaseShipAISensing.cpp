/*
 * Answers what a ship can find, reach and aim at. The searches ask the battle module for enemies
 * within a range and pass the lists through SearchNearestAttackTargetInList, which applies the
 * filters and picks by distance. The range and angle checks work on the target chosen that way,
 * and the angles they find are stored for the getters. Detection is the part that changes other
 * units: it marks submarines as seen, and an unseen unit is passed over by the search for the
 * nearest.
 */
#include <limits>

#include "battle/ai/BaseShipAI.h"
#include "battle/maths/Mathf.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"

namespace GameLogic::AI {
namespace {

// WithoutBuilding leaves out walls as well, so it is the stricter of the two. Units of type
// PeriodAliveUnit are left out whatever the caller asks for.
bool IsLeftOut(UnitType type, BaseShipAI::Candidates candidates) {
    switch (type) {
        case UnitType::PeriodAliveUnit:
            return true;
        case UnitType::WallUnit:
            return candidates == BaseShipAI::Candidates::WithoutWall ||
                   candidates == BaseShipAI::Candidates::WithoutBuilding;
        case UnitType::TargetableBuilding:
        case UnitType::BattleBuilding:
        case UnitType::MainTarget:
            return candidates == BaseShipAI::Candidates::WithoutBuilding;
        default:
            return false;
    }
}

bool IsHiding(const ITargetableUnit& submarine) {
    return !submarine.IsDestroyed() && !submarine.IsDead() && !submarine.IsSeen();
}

void LogCampMixUp(CampType camp) {
    CommonUtility::Debug::LogErrorFormat("!!!!???? if (aiUnit.UnitInfo.CampType == oppositeForce) {0}", camp);
}

int WithinOneTurn(int degrees) {
    // In C++ the remainder keeps the sign, hence the added turn: -90 becomes 270, and 720 becomes
    // 0.
    return (degrees % 360 + 360) % 360;
}

}  // namespace

TargetList BaseShipAI::QueryEnemies(UnitType type, float range) {
    return aiUnit->BattleModule()->GetTargetableUnitsByCampInRange(*aiUnit, type, oppositeForce, range);
}

TargetList BaseShipAI::QueryEnemies(float range) {
    if (aiUnit->UnitInfo()->CampType == oppositeForce) LogCampMixUp(oppositeForce);
    return aiUnit->BattleModule()->GetTargetableUnitsByCampInRange(*aiUnit, oppositeForce, range);
}

ITargetableUnit* BaseShipAI::CheckedForCamp(ITargetableUnit* found) const {
    // Logs a unit of the ship's own side but returns it unchanged.
    if (found && found->UnitInfo()->CampType == aiUnit->UnitInfo()->CampType) LogCampMixUp(oppositeForce);
    return found;
}

ITargetableUnit* BaseShipAI::SearchNearestAttackTargetInList(TargetList list, Candidates candidates) const {
    const Vector3& position = aiUnit->unitPosition();
    ITargetableUnit *nearest = nullptr, *fortress = nullptr;
    float least = std::numeric_limits<float>::max();
    for (ITargetableUnit* const unit : list) {
        if (unit->IsDestroyed() || !unit->Enabled() || unit->IsDead()) continue;
        const UnitType type = unit->UnitInfo()->UnitType;
        // Set aside before the tests for sight and PredictAttack, which is why a fortress can be
        // returned unseen.
        if (candidates == Candidates::FortressLast && type == UnitType::TargetableBuilding) {
            fortress = unit;
            continue;
        }
        // Squared and without height, which is enough for comparing.
        const float distance = Vector3::HorizontalDistanceSqr(unit->unitPosition(), position);
        // Caught for each unit, so that one that throws is logged and skipped while the search
        // goes on with the others.
        try {
            // The distance comes first, so a unit that is no nearer is not asked for more. With
            // distances 9, 4 and 4 the second unit wins, since an equal one does not replace it.
            if (distance >= least || IsLeftOut(type, candidates) || !unit->PredictAttack(nullptr, 0) || !unit->IsSeen())
                continue;
            nearest = unit;
            least = distance;
        } catch (const std::exception& error) {
            CommonUtility::Debug::LogErrorFormat("{0} , {1}", aiUnit->BattleModule()->ElapsedFrames(), error.what());
        }
    }
    return nearest ? nearest : fortress;
}

ITargetableUnit* BaseShipAI::OnSearchMoveTarget(TargetList preferenceList) {
    // The default empty list yields null here and the search goes on.
    if (ITargetableUnit* const preferred = SearchNearestAttackTargetInList(preferenceList)) return preferred;
    if (isPVE && aiUnit->UnitInfo()->CampType == CampType::Attacker) {
        // The main target is returned at once, without regard to range or sight.
        if (const IMainTargetUnit* const mainTarget = aiUnit->BattleModule()->mainTarget())
            return mainTarget->AsTarget();
        // The first of these types with anything in range settles the search, even if no unit of
        // the list passes the filter.
        for (const UnitType type : {UnitType::TargetableBuilding, UnitType::BattleBuilding})
            if (const TargetList buildings = QueryEnemies(type, SearchRange()); !buildings.empty())
                return SearchNearestAttackTargetInList(buildings, Candidates::FortressLast);
    }
    return CheckedForCamp(SearchNearestAttackTargetInList(QueryEnemies(SearchRange()), Candidates::FortressLast));
}

ITargetableUnit* BaseShipAI::OnSearchAttackTarget(TargetList preferenceList) {
    if (ITargetableUnit* const preferred = SearchNearestAttackTargetInList(preferenceList)) return preferred;
    // The order by type applies only without a preference list. If a list was given and nothing in
    // it fits, the general search follows directly.
    if (preferenceList.empty())
        for (const UnitType type : searchOrder)
            if (ITargetableUnit* const found = SearchNearestAttackTargetInList(QueryEnemies(type, WarnRange())))
                return found;

    const TargetList enemies = QueryEnemies(WarnRange());
    if (!isPVE) return CheckedForCamp(SearchNearestAttackTargetInList(enemies, Candidates::FortressLast));
    // Each pass admits more than the one before: first neither buildings nor walls, then buildings
    // but no walls, then both. A ship further off is thus taken before a tower close by.
    for (const Candidates candidates : {Candidates::WithoutBuilding, Candidates::WithoutWall, Candidates::All})
        if (ITargetableUnit* const found = SearchNearestAttackTargetInList(enemies, candidates))
            return CheckedForCamp(found);
    return nullptr;
}

bool BaseShipAI::IsPointInRange(const Vector3& target, float range) const {
    // Strictly less, so a point exactly on the limit is outside; a dead ship is in range of
    // nothing.
    return !aiUnit->IsDead() && Vector3::HorizontalDistanceSqr(target, aiUnit->unitPosition()) < range;
}

bool BaseShipAI::OnCheckTargetInAttackableRange(Vector3& distance) {
    // When this or PredictAttack fails, `distance` keeps its old value, so use it only after a
    // true answer.
    if (!IsTargetAliveAndSeen() || aiUnit->IsDead() || _attackTarget->IsDestroyed()) return false;
    if (!_attackTarget->AsEventUnit())
        return _attackTarget->PredictAttack(aiUnit, 0) &&
               _attackTarget->CheckDistance(*aiUnit, _sqrAttackRange, distance);
    const Handle<ITargetableUnit> eventUnit = _attackTarget;  // its order takes it out of that field
    eventUnit->CheckDistance(*aiUnit, _sqrAttackRange, distance);
    return false;
}

bool BaseShipAI::OnCheckIsInAttackAngle(const Vector3& distance) {
    // Gives a bearing clockwise from the z axis: (0, 0, 1) is 0, (1, 0, 0) is 90 and (-1, 0, 0) is
    // -90.
    const float bearing = Mathf::Approximate(Mathf::Atan2(distance.z(), -distance.x()) * Mathf::Rad2Deg - 90);
    const float yaw = aiUnit->Transform().eulerAngles().y();
    // Not brought into one turn: a bearing of -90 at a yaw of 270 is stored as -360, which is dead
    // ahead.
    _attackAngle = Core::Truncate(bearing - yaw);
    _faceAngle = Core::Truncate(yaw);

    // A full circle and an empty arc are settled first, because both would reach CheckAngleInRange
    // with equal ends, which it takes as covering nothing. An arc from 30 with a width of 120 at a
    // yaw of 300 runs from 330 to 450, that is to 90, and so covers a bearing of 10.
    const auto covers = [&](int start, int width) {
        return width >= 360 || (width != 0 && CheckAngleInRange(start + _faceAngle, start + _faceAngle + width,
                                                                Core::Truncate(bearing)));
    };
    const BaseShipSetting& arcs = *aiUnit->UnitSetting();
    return covers(arcs.StartAngleHead, arcs.AttackAngleHead) || covers(arcs.StartAngleRight, arcs.AttackAngleRight) ||
           covers(arcs.StartAngleLeft, arcs.AttackAngleLeft);
}

bool BaseShipAI::CheckAngleInRange(int startAngle, int endAngle, int angle) {
    const int start = WithinOneTurn(startAngle), end = WithinOneTurn(endAngle);
    angle = WithinOneTurn(angle);
    // A start above the end means that the arc passes 0: from 350 to 20, an angle of 5 is inside
    // because it is below 20, while 350 itself is not.
    return start > end ? angle > start || angle < end : angle > start && angle < end;
}

void BaseShipAI::RevealNearSubmarines() {
    for (ITargetableUnit* const submarine : QueryEnemies(UnitType::Submarine, submarineBaseDetect))
        if (IsHiding(*submarine)) submarine->SetIsSeen(true);
}

void BaseShipAI::OnDetectHiddenSubmarins() {
    // Another submarine needs no detection value for this: it reveals those within the base range,
    // whatever their antidetection.
    if (aiUnit->UnitInfo()->eShipType() == EShipType::ESubmarine) RevealNearSubmarines();
    const float detect = aiUnit->HandleBattleEffectWithDetect();
    if (detect == 0) return;
    for (ITargetableUnit* const submarine : QueryEnemies(UnitType::Submarine, detect)) {
        if (!IsHiding(*submarine)) continue;
        // What is left of the detection after the submarine's antidetection: 50 against 20 with
        // rates of 1 leaves 30, compared as 900.
        const float reach = detect * _detectRangeRate - submarine->AntiDetectionRange() * _antidetectRangeRate;
        Vector3 offset;
        // The sign must be tested before squaring, or a reach of -10 would count as 100.
        if (reach > 0 && aiUnit->CheckDistance(*submarine, reach * reach, offset)) submarine->SetIsSeen(true);
    }
}

}  // namespace GameLogic::AI
