/*
 * Lets the player give up choosing a target: the cancel button and escape both announce it and
 * close the window.
 */
#include "world/screens/weapons/WorldMapWeaponChooseTargetUI.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/WarWeaponEvents.h"

ENGINE_COMPONENT(WorldMapWeaponChooseTargetUI);

void WorldMapWeaponChooseTargetUI::OnCancelClick() {
    HOTFIX(OnCancelClick);
    SendEvent(HideWeaponTargetChooseUiEvent::Allocate(), true);
    Hide();
}

void WorldMapWeaponChooseTargetUI::OnEscape() {
    HOTFIX(OnEscape);
    OnCancelClick();
}
