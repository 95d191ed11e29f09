/*
 * Runs the window around the member list: it passes the opening data to the list, hides the panels
 * lying over it when the data is new, and ends the list's listening when the window hides.
 */
#include "alliance/screens/members/GuildMemberUI.h"

#include "alliance/GuildInitData.h"
#include "alliance/screens/members/GuildMemberView.h"
#include "alliance/screens/members/ManagerMemberPanel.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/ChangePositionPanel.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(GuildMemberUI);

void GuildMemberUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<GuildMemberUIInitData>(InitData());
    if (!data) {
        CommonUtility::Debug::LogError("GuildMemberUI Init data is null");
        // The list is filled from this data, so without it the window closes itself.
        return DestroyUI();
    }
    // A window that comes back after another one goes on where it was.
    if (_shownData.lock() != InitData()) {
        InstructionView->SetActive(false);
        PositionView->Hide();
        ManagerView->Hide();
    }
    // Held weakly, so the window doesn't prolong the data's life. Once the data is gone the lock
    // gives null, which differs from any new data, and the panels are hidden again.
    _shownData = InitData();
    MemberView->OnShow(*data);
    SetAuthorityInfoButtonVisible(data->guildId);
}

void GuildMemberUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    MemberView->UnRegister();
}

void GuildMemberUI::SetAuthorityInfoButtonVisible(int guildId) {
    HOTFIX(SetAuthorityInfoButtonVisible, guildId);
    AuthorityInfoButton->SetActive(OwnAlliance::Is(guildId));
}

void GuildMemberUI::OnEscape() {
    HOTFIX(OnEscape);
    // One press closes one layer, the instructions first.
    if (InstructionView->IsActive()) return InstructionView->SetActive(false);
    if (ManagerView->GetObject().IsActive()) return ManagerView->Hide();
    // Leads back to the manager panel instead of straight to the list.
    if (PositionView->GetObject().IsActive()) return PositionView->BackManagerPanel();
    UIRootHandler::OnEscape();
}
