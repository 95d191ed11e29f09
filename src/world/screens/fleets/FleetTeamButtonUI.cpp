/*
 * Shows one stored fleet as a button with its number or a lock. Init sets the state, the owner
 * marks the selection through SetSelect, and a tap either reports the id or, on a locked button,
 * offers the research in a message box.
 */
#include "world/screens/fleets/FleetTeamButtonUI.h"

#include "app/CommonNames.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "research/tech/TechInitData.h"
#include "tables/growth/TechSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(FleetTeamButtonUI);

void FleetTeamButtonUI::Init(int id, bool isLock) {
    HOTFIX(Init, id, isLock);
    _teamID = id;
    _isLock = isLock;
    TeamIDText->SetText(std::to_string(id));
    TeamIDText->GetObject().SetActive(!isLock);
    LockObj->SetActive(isLock);
    // Comes after the lock is stored, because SetSelect reads it.
    SetSelect(false);
}

void FleetTeamButtonUI::SetSelect(bool select) {
    HOTFIX(SetSelect, select);
    SelectObj->SetActive(select && !_isLock);
}

void FleetTeamButtonUI::OnClick() {
    HOTFIX(OnClick);
    if (_isLock) return OfferResearch();
    OnClickEvent(_teamID);
}

void FleetTeamButtonUI::OfferResearch() {
    HOTFIX_STATIC(FleetTeamButtonUI, OfferResearch);
    auto request = MessageBoxRequest::CreateDefault();
    request.TitleText = "{UI_CommandCenter_Info_7}";
    request.ContentText = "{UI_CommandCenter_Info_8}";
    request.PositiveText = "{UI_Storage_ItemInfo_go_1}";
    request.HasNegativeButton = false;
    request.HasCancelButton = false;
    // The callback captures nothing, so it does not depend on the button that opened the box; the
    // research row is looked up only when the player agrees.
    request.SetOnPositiveClick(MessageBoxRequest::Callback::Unowned([](const MessageBoxRequest&) {
        const auto* const research = TableManager::TechSettings::Get(ConstantDefine::PreEditFleetTechId);
        UIManager::Instance()->Show(UIName::TechUpgradeUI, std::make_shared<TechUpgradeInitData>(research, true));
    }));
    MessageBoxManager::Instance()->Show(request);
}
