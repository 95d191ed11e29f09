/*
 * Switches the window between the speed-up tab and one list of members that serves both supply and
 * reinforcement. The chosen tab is kept in _viewType, which outlives hiding, so the next show
 * restores it.
 */
#include "alliance/screens/help/GuildHelpUI.h"

#include "alliance/GuildInitData.h"
#include "alliance/screens/help/GuildHelpSpeedUpView.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/toggles/ToggleGroupWithLastSibling.h"

ENGINE_COMPONENT(GuildHelpUI);

void GuildHelpUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    // The values of HelpViewType double as toggle indices here and in OnToggle, so they must keep
    // to the order of the toggles.
    ToggleGroup->InitToggleData(int(_viewType), {this, &GuildHelpUI::OnToggle});
}

void GuildHelpUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    Switch(_viewType);
}

void GuildHelpUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    LeaveMembers.Raise();
    HelpView->GetObject().SetActive(false);  // so that it is up to date when it comes back
}

void GuildHelpUI::OnToggle(int index) {
    HOTFIX(OnToggle, index);
    // Raised before the switch because supply and reinforcement share MemberView: between those
    // two it stays active, and only the events tell it that its content changes.
    LeaveMembers.Raise();
    Switch(HelpViewType(index));
}

void GuildHelpUI::Switch(HelpViewType type) {
    HOTFIX(Switch, type);
    using enum GuildMemberUIInitData::OpenListType;
    _viewType = type;
    const bool isSpeedUp = type == HelpViewType::SpeedUp;
    HelpView->GetObject().SetActive(isSpeedUp);
    MemberView->SetActive(!isSpeedUp);
    if (isSpeedUp) return;
    const auto data = std::make_shared<GuildMemberUIInitData>();
    data->listType = type == HelpViewType::Supply ? Supply : Reinforcement;
    ShowMembers.Raise(data);
}
