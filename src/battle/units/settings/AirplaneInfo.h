#pragma once

#include "battle/units/records/BaseUnitInfo.h"

namespace GameLogic {

/// One plane of a carrier. Its Id names the row of its weapon.
class AirplaneInfo final : public BaseUnitInfo {
public:
    AirplaneInfo(int weaponIndex, const IUnitInfo& carrier) {
        Id = weaponIndex;
        UnitType = UnitType::AirPlane;
        CampType = carrier.CampType;
        TeamId = carrier.TeamId;
    }
};

}  // namespace GameLogic
