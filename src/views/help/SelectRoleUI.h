#pragma once

#include <span>

#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

/// The carousel of roles in the window below; a component.
class IRoleSelector {
public:
    virtual std::span<const int> RoleIds() const = 0;
    virtual int SelectedIndex() const = 0;
    virtual void SelectRole(int index) = 0;
    /// Takes the index of the selected role after every change.
    virtual void SetOnSelectionChanged(Engine::Callback<void(int)> onSelectionChanged) = 0;

protected:
    ~IRoleSelector() = default;
};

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

    Engine::Field<IRoleSelector> roleSelector{this, "roleSelector"};
    Engine::Field<LanguageSwitcher> roleInfo{this, "roleInfo"};
};
