#pragma once

#include "ui/windows/UIRootHandler.h"

/// Asks the player to tap the target of his war weapon.
class WorldMapWeaponChooseTargetUI : public Utility::UI::UIRootHandler {
public:
    void OnCancelClick();
    void OnEscape() override;
};
