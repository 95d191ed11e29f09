#pragma once

#include "battle/maths/Vector3.h"
#include "battle/units/base/Weapon.h"

namespace GameLogic {

/// The planes of a carrier, from the row of its weapon.
class AirplaneSetting final : public BaseSetting {
public:
    /// Throws when the row is missing.
    void Initialize(ISettingFactory& factory, IUnitInfo& info);

    float Speed = 0;     ///< units a second
    int PlaneCount = 0;  ///< of a carrier; at least 2
    Handle<GameLogic::WeaponSetting> WeaponSetting;
    Vector3 shipApronOffset;  ///< the carrier copies its own here
    // For the views.
    float RisingSpeed = 0, Altitude = 0, AttackDistance = 0, DivingDistance = 0, BodySize = 0;
    int SteeringAngle = 0;
};
using AirplaneServerSetting = AirplaneSetting;
using AirplaneClientSetting = AirplaneSetting;

}  // namespace GameLogic
