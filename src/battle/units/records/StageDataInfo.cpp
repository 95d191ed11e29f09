#include "battle/units/records/StageDataInfo.h"

#include <cmath>

namespace GameLogic {

bool UnitBattleInfo::UnitStaticSetting::Equals(const UnitStaticSetting& other) const {
    return sequence == other.sequence && force == other.force && slotId == other.slotId && position == other.position &&
           rotation == other.rotation && unitName == other.unitName;
}

std::size_t UnitBattleInfo::UnitStaticSetting::GetHashCode() const {
    // Vectors that are only near each other count as equal, so they cannot be part of it.
    return std::size_t(sequence ^ int(force) ^ slotId) ^ std::hash<std::string>()(unitName);
}

bool Region::IsInRegion(const Vector3& point) const {
    return std::abs(point.x() - x) <= width * 0.5f && std::abs(point.z() - y) <= height * 0.5f;
}

}  // namespace GameLogic
