/*
 * Spreads attackers over places around a target. Init works out the places for the kind of target,
 * Position and GetPointNoEmpty attach an attacker to one, and Release frees it again. Places are
 * kept as offsets from the target, so a point asked for again follows a target that has moved. The
 * count in each place and the list of holders describe the same attachments and have to change
 * together.
 */
#include "battle/movement/AttackerSpreadSystem.h"

#include <algorithm>

#include "battle/maths/Mathf.h"
#include "battle/module/IBattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/units/base/UnitRoles.h"
#include "core/log/Debug.h"

namespace GameLogic {
namespace {

constexpr int DegreesPerPlace = 30;
constexpr float RingRadius = 2;
constexpr int NearestPlace = 5, FarthestPlace = 30;

float WideSqrLength(const Vector3& v) {
    return float(double(v.x()) * v.x() + double(v.z()) * v.z());
}

/// The direction of ring point i begins sector i.
int SectorOf(const Vector3& direction) {
    // For x = 1, z = -1 the arc tangent gives -135, the bearing is 45 and the sector 1. Straight
    // along +x it gives 180, and fmod folds the resulting 360 into sector 0.
    float bearing =
        std::fmod(Mathf::Approximate(Mathf::Atan2(direction.z(), -direction.x()) * Mathf::Rad2Deg + 180), 360.0f);
    if (bearing < 0) bearing += 360;
    return Core::Truncate(bearing / DegreesPerPlace);
}

}  // namespace

Vector3 AttackerSpreadSystem::RotateAround(float distance, float angle) {
    return Quaternion::AngleAxis(angle, Vector3::up()) * Vector3(distance, 0, 0);
}

Vector3 AttackerSpreadSystem::GetNextPoint(int index) {
    static const auto roundPoint = [] {
        std::array<Vector3, RingPoints> points;
        for (int i = 0; i < RingPoints; ++i) points[i] = RotateAround(RingRadius, float(i * DegreesPerPlace));
        return points;
    }();
    return roundPoint.at(std::size_t(index));
}

float AttackerSpreadSystem::TargetablePositionData::DistanceSqr(const Vector3& position) const {
    return WideSqrLength(referencePosition - position);
}

// Squared and without height, like DistanceSqr.
float AttackerSpreadSystem::Distance(const Vector3& position) const {
    return WideSqrLength(targetUnit->unitPosition() - position);
}

// Drops all earlier attachments. Around a building, a direction without water gets no place, so
// the index of a place can differ from its angleID.
void AttackerSpreadSystem::Init(ITargetableUnit& target) {
    targetUnit = &target;
    _refPositionMappingData.clear();
    _refPositionCount = 0;
    for (int angleID = 0; angleID < RingPoints; ++angleID) {
        if (target.AsEventUnit())
            AddPlace(angleID, GetNextPoint(angleID), RingRadius);
        else if (target.AsShip())
            AddPlace(angleID, GetNextPoint(angleID).normalized() * NearestPlace, NearestPlace);
        else
            AddPlaceAroundBuilding(angleID);
    }
    if (_refPositionCount == 0)
        CommonUtility::Debug::LogWarningFormat("_refPositionCount == 0 {0},{1}", target.Index(), target.ProfilerTag());
}

void AttackerSpreadSystem::AddPlace(int angleID, const Vector3& offset, float length) {
    _refPositions[_refPositionCount++] = {offset, angleID, length};
}

void AttackerSpreadSystem::AddPlaceAroundBuilding(int angleID) {
    const Vector3 outward = GetNextPoint(angleID).normalized();
    const auto isWater = [&](int length) {
        const Vector3 point = targetUnit->unitPosition() + outward * float(length);
        return NAVMeshSystem::CheckIsValidPoly(targetUnit->BattleModule()->NAVMeshID(), point.Flattened(),
                                               BaseUnit::MIN_CHECK_POLY_VALID_RANGE);
    };
    // In open water the place is the ring point itself, though it counts as farther out.
    if (isWater(NearestPlace)) return AddPlace(angleID, GetNextPoint(angleID), NearestPlace);
    for (int length = NearestPlace + 1; length <= FarthestPlace; ++length) {
        if (!isWater(length)) continue;
        // One step off the shore where that is water too: with the first water at 8, the place is
        // at 9, or at 8 if 9 is not water. A first hit at 30 can thus give 31.
        const float offshore = float(isWater(length + 1) ? length + 1 : length);
        return AddPlace(angleID, outward * offshore, offshore);
    }
}

// The pointer leads into _refPositionMappingData, so it must not be used after the next attach or
// release.
const AttackerSpreadSystem::Holder* AttackerSpreadSystem::FindHolder(const IAttackableUnit& attacker) const {
    const auto found = std::ranges::find(_refPositionMappingData, attacker.Index(), &Holder::attackerIndex);
    return found == _refPositionMappingData.end() ? nullptr : &*found;
}

Vector3 AttackerSpreadSystem::WorldPoint(int place) const {
    return _refPositions[place].referencePosition + targetUnit->unitPosition();
}

Vector3 AttackerSpreadSystem::Attach(const IAttackableUnit& attacker, int place) {
    ++_refPositions[place].attachedUnits;
    _refPositionMappingData.push_back({attacker.Index(), place});
    return WorldPoint(place);
}

// An attacker keeps the place it holds. When none fits, it gets the target's own position and
// stays unattached, so its next call searches again.
Vector3 AttackerSpreadSystem::Position(const IAttackableUnit& attacker) {
    if (const Holder* const holder = FindHolder(attacker)) return WorldPoint(holder->place);

    const Vector3 offset = (attacker.unitPosition() - targetUnit->unitPosition()).Flattened();
    const float sqrDistance = offset.sqrMagnitude(), range = attacker.AttackRange();
    const int sector = SectorOf(offset);
    int best = -1;
    std::pair<int, float> bestRank;
    for (int place = 0; place < _refPositionCount; ++place) {
        const TargetablePositionData& data = _refPositions[place];
        const int aside = Mathf::Abs(data.angleID - sector);  // 11 and 0 are not neighbours
        // PositionLength counts here, not the real offset. The bound on range is strict: a place
        // of length 5 is refused at a range of 5, though GetPointNoEmpty would take it.
        if (data.attachedUnits > 0 || aside > 3 || !(sqrDistance - data.PositionLengthSqr() > 0.00001f) ||
            !(data.PositionLength < range))
            continue;
        // Pairs compare the sector gap first: a gap of 1 at a squared distance of 90 beats a gap
        // of 2 at 10.
        const std::pair rank(aside, data.DistanceSqr(offset));
        if (best < 0 || rank < bestRank) {
            best = place;
            bestRank = rank;
        }
    }
    return best < 0 ? targetUnit->unitPosition() : Attach(attacker, best);
}

void AttackerSpreadSystem::Release(const IAttackableUnit& attacker) {
    const Holder* const holder = FindHolder(attacker);
    if (!holder) return;
    // Has to come before the erase, which moves the entries that holder points into.
    --_refPositions[holder->place].attachedUnits;
    _refPositionMappingData.erase(_refPositionMappingData.begin() + (holder - _refPositionMappingData.data()));
}

// The value of reachDistance is held against a squared distance, so 4 accepts an attacker less
// than 2 away from its place. One without a place is never close enough.
bool AttackerSpreadSystem::IsCloseEnough(const IAttackableUnit* attacker, float reachDistance) const {
    const Holder* const holder = attacker ? FindHolder(*attacker) : nullptr;
    return holder &&
           Vector3::HorizontalDistanceSqr(attacker->unitPosition(), WorldPoint(holder->place)) < reachDistance;
}

// Places already taken are open here too, and the one nearest to offsetVector, an offset from the
// target, wins. A place held before is not looked up, so the attacker has to be released first or
// it is listed twice.
bool AttackerSpreadSystem::GetPointNoEmpty(const IAttackableUnit& attacker, const Vector3& offsetVector,
                                           Vector3& returnValue) {
    int best = -1;
    for (int place = 0; place < _refPositionCount; ++place) {
        const TargetablePositionData& data = _refPositions[place];
        if (data.PositionLength <= attacker.AttackRange() &&
            (best < 0 || data.DistanceSqr(offsetVector) < _refPositions[best].DistanceSqr(offsetVector)))
            best = place;
    }
    if (best < 0)
        CommonUtility::Debug::LogWarningFormat("完全沒找到 回傳原始目標點 {0},{1},target{2},{3}", attacker.Index(),
                                               attacker.ProfilerTag(), targetUnit->Index(), targetUnit->ProfilerTag());
    returnValue = best < 0 ? Vector3::zero() : Attach(attacker, best);
    return best >= 0;
}

}  // namespace GameLogic
