/*
 * Shows one captain in a panel and turns its buttons into events; the selecting, removing and
 * paging is done by whoever listens. Init has to come first, because it stores the captain whom
 * the skill texts and CancelSelect read. It does not show the panel itself, so the owner activates
 * the object.
 */
#include "world/screens/fleets/FleetCaptainInformationUI.h"

#include "captains/Captain.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(FleetCaptainInformationUI);

void FleetCaptainInformationUI::Init(std::shared_ptr<Captain> captain, bool selected) {
    HOTFIX(Init, captain, selected);
    _captain = std::move(captain);
    CaptainIcon->Refresh(_captain, TableManager::CaptainSetting::IconType::Half, false);
    // Reads _captain, so it has to follow the assignment above.
    SetAbility();
    FleetSizeText->SetText(Core::Format("+{0:#,0}", _captain->GetMaxFleetSize()));
    ShowButton(selected);
}

void FleetCaptainInformationUI::SetAbility() {
    HOTFIX(SetAbility);
    _skills.Show(*_captain, [](const TableManager::AbilitySetting& ability, int quality) {
        return ability.ValueString(quality, false);
    });
}

void FleetCaptainInformationUI::ShowButton(bool selected) {
    HOTFIX(ShowButton, selected);
    RemoveButton->SetActive(selected);
    SelectButton->SetActive(!selected);
}

void FleetCaptainInformationUI::CancelSelect(int captainId) {
    HOTFIX(CancelSelect, captainId);
    // A hidden panel, or one about another captain, keeps its buttons as they are.
    if (GetObject().IsActiveSelf() && _captain && _captain->ID == captainId) ShowButton(false);
}

void FleetCaptainInformationUI::SelectCaptain() {
    HOTFIX(SelectCaptain);
    SelectEvent();
    GetObject().SetActive(false);
}

void FleetCaptainInformationUI::RemoveCaptain() {
    HOTFIX(RemoveCaptain);
    // The panel is still active while the event runs, so a listener that calls CancelSelect
    // reaches it before it hides.
    RemoveEvent();
    GetObject().SetActive(false);
}

void FleetCaptainInformationUI::OnClickUp() {
    HOTFIX(OnClickUp);
    UpEvent();
}

void FleetCaptainInformationUI::OnClickDown() {
    HOTFIX(OnClickDown);
    DownEvent();
}
