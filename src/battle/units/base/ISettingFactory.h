#pragma once

#include "battle/units/records/BaseSetting.h"

namespace GameLogic {

/// Reads what units need from the tables.
class ISettingFactory {
public:
    virtual ~ISettingFactory() = default;

    bool IsPVE = false;

    /// The setting is made by the context of the info. Null for a type without one.
    virtual Handle<IUnitSetting> CreateSetting(IUnitInfo& info) = 0;
    /// The setting of a weapon that this unit fires.
    Handle<WeaponSetting> CreateWeaponSetting(int weaponIndex, const IUnitInfo& owner);
};

}  // namespace GameLogic
