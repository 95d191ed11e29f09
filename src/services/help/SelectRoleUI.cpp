/*
 * Lets the player pick a role, shows the text of the selected one and passes the choice on.
 * Confirm leaves the window open; the success event closes it.
 */
#include "services/help/SelectRoleUI.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/PlayerEvents.h"
#include "services/settings/IPlayerChoices.h"
#include "tables/world/StorySettings.h"

ENGINE_COMPONENT(SelectRoleUI);

void SelectRoleUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener<OnSetPlayerRoleSuccess>(&SelectRoleUI::DestroyUI);
    if (!roleSelector) return;
    // Set before the first selection, so that a change made by it can be reported too.
    roleSelector->SetOnSelectionChanged({this, &SelectRoleUI::OnSelectionChanged});
    roleSelector->SelectRole(Engine::TakeData<int>(InitData()));
}

void SelectRoleUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

void SelectRoleUI::Confirm() {
    HOTFIX(Confirm);
    IPlayerChoices* const player = IPlayerChoices::Get();
    if (player && roleSelector)
        player->SetPlayerRole(roleSelector->RoleIds()[std::size_t(roleSelector->SelectedIndex())]);
}

void SelectRoleUI::OnSelectionChanged(int index) {
    HOTFIX(OnSelectionChanged, index);
    const int roleId = roleSelector->RoleIds()[std::size_t(index)];
    // A role without settings leaves the previous text standing.
    if (const auto* const role = TableManager::StoryRoleSettings::Get(roleId)) roleInfo->SetStringKey(role->RoleInfo);
}
