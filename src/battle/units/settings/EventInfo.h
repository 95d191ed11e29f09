#pragma once

#include "battle/units/base/BaseUnit.h"

namespace GameLogic {

/// One cast of a skill.
class EventInfo final : public BaseUnitInfo, public IPlacementInfo {
public:
    EventInfo() { UnitType = UnitType::PeriodAliveUnit; }

    int EventIdx = 0;               ///< the skill
    Handle<BaseUnit> FollowTarget;  ///< the unit that it was aimed at; may be null
    bool FollowParent = false;      ///< it rides along with that unit
    float RemainingTimeRate = 0;    ///< 1 at the start, 0 or less at the end
};
using ILifeTermInfo = EventInfo;

}  // namespace GameLogic
