#pragma once

#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Toggle;
}
class ResistanceWeaponTab;
class UltimateWeaponTab;
class WarWeaponTab;

/// The player's war weapons, and how well he resists those of others.
class WorldMapWeaponUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    // A toggle that goes off does nothing.
    void OnWarWeaponToggleValueChange(bool value);
    void OnUltimateWeaponToggleValueChange(bool value);
    void OnResistanceWeaponToggleValueChange(bool value);

    /// Closes the window, and ends the choice of a target.
    void CancelUseWeapon();

private:
    /// Of the tab that is chosen.
    int Chosen() const;
    /// -1 hides all.
    void ShowTab(int chosen);

    Engine::FieldList<Engine::Toggle> toggles{this, "toggles", 3};
    // In the order of the toggles.
    Engine::Field<WarWeaponTab> warWeaponTab{this, "warWeaponTab"};
    Engine::Field<UltimateWeaponTab> ultimateWeaponTab{this, "ultimateWeaponTab"};
    Engine::Field<ResistanceWeaponTab> resistanceWeaponTab{this, "resistanceWeaponTab"};
};
