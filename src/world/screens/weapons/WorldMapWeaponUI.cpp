/*
 * Switches between the three weapon tabs. OnShow and the toggle callbacks hand an index to
 * ShowTab, which shows that tab and hides the others. Hiding the window passes -1, so no tab keeps
 * its listeners while the window is closed.
 */
#include "world/screens/weapons/WorldMapWeaponUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/WarWeaponEvents.h"
#include "world/screens/weapons/ResistanceWeaponTab.h"
#include "world/screens/weapons/UltimateWeaponTab.h"
#include "world/screens/weapons/WarWeaponTab.h"

ENGINE_COMPONENT(WorldMapWeaponUI);

void WorldMapWeaponUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    ShowTab(Chosen());
}

void WorldMapWeaponUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    ShowTab(-1);
}

int WorldMapWeaponUI::Chosen() const {
    HOTFIX(Chosen);
    for (std::size_t index = 0; index < toggles.Size(); ++index)
        if (toggles[index]->IsOn()) return int(index);
    // With no toggle on, ShowTab matches no index and hides every tab.
    return -1;
}

void WorldMapWeaponUI::ShowTab(int chosen) {
    HOTFIX(ShowTab, chosen);
    // Tabs get OnHide even when hidden and OnShow even when shown, so both must bear being
    // repeated.
    const auto show = [chosen](auto& tab, int index) { index == chosen ? tab.OnShow() : tab.OnHide(); };
    show(*warWeaponTab, 0);
    show(*ultimateWeaponTab, 1);
    show(*resistanceWeaponTab, 2);
}

void WorldMapWeaponUI::OnWarWeaponToggleValueChange(bool value) {
    HOTFIX(OnWarWeaponToggleValueChange, value);
    if (value) ShowTab(0);
}

void WorldMapWeaponUI::OnUltimateWeaponToggleValueChange(bool value) {
    HOTFIX(OnUltimateWeaponToggleValueChange, value);
    if (value) ShowTab(1);
}

void WorldMapWeaponUI::OnResistanceWeaponToggleValueChange(bool value) {
    HOTFIX(OnResistanceWeaponToggleValueChange, value);
    if (value) ShowTab(2);
}

void WorldMapWeaponUI::CancelUseWeapon() {
    HOTFIX(CancelUseWeapon);
    Hide();
    SendEvent(HideWeaponTargetChooseUiEvent::Allocate());
}
