#pragma once

#include "battle/units/records/BaseUnitInfo.h"

namespace GameLogic {

/// One aura of a cast. TableId names the skill.
class AuraInfo final : public BaseUnitInfo {
public:
    AuraInfo() { UnitType = UnitType::AuraUnit; }

    int auraEffectId = 0;  ///< the battle effect that it spreads
};

}  // namespace GameLogic
