/*
 * Switches its object on and off with the tab; there are no listeners or data to set up.
 */
#include "world/screens/weapons/UltimateWeaponTab.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UltimateWeaponTab);

void UltimateWeaponTab::OnShow() {
    HOTFIX(OnShow);
    GetObject().SetActive(true);
}

void UltimateWeaponTab::OnHide() {
    HOTFIX(OnHide);
    GetObject().SetActive(false);
}
