/*
 * Launch marks the weapon as the root one before calling SingleLaunch, so an override can already
 * rely on the mark.
 */
#include "battle/views/weapons/WeaponBase.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(BattleField::WeaponBase);

namespace BattleField {

void WeaponBase::Launch() {
    HOTFIX(Launch);
    isRootWeapon = true;
    SingleLaunch();
}

void WeaponBase::SingleLaunch() {
    HOTFIX(SingleLaunch);
}

void WeaponBase::CollectEffectPath(std::vector<std::string>& paths) {
    HOTFIX(CollectEffectPath, paths);
}

}  // namespace BattleField
