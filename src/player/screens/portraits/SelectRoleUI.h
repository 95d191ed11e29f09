#pragma once

#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

class RoleSelector;

/// Lets the player choose a character of the story. It opens with the index of the role to show first.
class SelectRoleUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    /// Closes the window once the server has agreed.
    void Confirm();

private:
    void OnSelectionChanged(int index);
    /// Null when there is no such role.
    const int* RoleIdAt(int index) const;

    Engine::Field<RoleSelector> roleSelector{this, "roleSelector"};
    Engine::Field<LanguageSwitcher> roleInfo{this, "roleInfo"};
};
