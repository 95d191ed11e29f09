/*
 * Turns the position of a role carousel into a role id, for the description on show and for the
 * player's choice. Every change arrives as an index, which RoleIdAt maps to an id before the table
 * is asked. Confirm reads the index afresh and leaves the window open; the success event closes
 * it.
 */
#include "player/screens/portraits/SelectRoleUI.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/PlayerEvents.h"
#include "player/IPlayerChoices.h"
#include "player/screens/portraits/RoleSelector.h"
#include "tables/world/StorySettings.h"

ENGINE_COMPONENT(SelectRoleUI);

void SelectRoleUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener<OnSetPlayerRoleSuccess>(&SelectRoleUI::DestroyUI);
    // Set before SelectRole, so that the report of the first role already reaches the description.
    roleSelector->onSelectionChanged = {this, &SelectRoleUI::OnSelectionChanged};
    roleSelector->SelectRole(Engine::TakeData<int>(InitData()));
}

void SelectRoleUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

const int* SelectRoleUI::RoleIdAt(int index) const {
    HOTFIX(RoleIdAt, index);
    const std::vector<int>& ids = roleSelector->roleIds;
    // Points into the selector's own list, so use it before that list changes. With three roles,
    // -1 and 3 both give null.
    return index >= 0 && std::size_t(index) < ids.size() ? &ids[std::size_t(index)] : nullptr;
}

void SelectRoleUI::Confirm() {
    HOTFIX(Confirm);
    const int* const roleId = RoleIdAt(roleSelector->SelectedIndex());
    if (IPlayerChoices* const player = IPlayerChoices::Get(); player && roleId) player->SetPlayerRole(*roleId);
}

void SelectRoleUI::OnSelectionChanged(int index) {
    HOTFIX(OnSelectionChanged, index);
    const int* const roleId = RoleIdAt(index);
    const auto* const role = roleId ? TableManager::StoryRoleSettings::Get(*roleId) : nullptr;
    if (role) roleInfo->SetStringKey(role->RoleInfo);
}
