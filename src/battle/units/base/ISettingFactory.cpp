/*
 * Gets a weapon's setting by describing the weapon in a new info, with its owner's camp and team,
 * and passing that to CreateSetting.
 */
#include "battle/units/base/ISettingFactory.h"

#include "battle/units/base/Weapon.h"

namespace GameLogic {

Handle<WeaponSetting> ISettingFactory::CreateWeaponSetting(int weaponIndex, const IUnitInfo& owner) {
    const auto weapon = owner.Context().Make<WeaponInfo>();
    weapon->Id = weaponIndex;
    weapon->CampType = owner.CampType;
    weapon->TeamId = owner.TeamId;
    return As<WeaponSetting>(CreateSetting(*weapon));
}

}  // namespace GameLogic
