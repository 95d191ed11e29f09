/*
 * Lets the player pick another position for one member and sends the choice. Show fills the panel
 * and keeps the member's id, the list reports choices to OnValueChange, and OnClickConfirm makes
 * the request. The panel stays open until the answer arrives as an event, which leads back to
 * ManagerMemberPanel.
 */
#include "alliance/screens/positions/ChangePositionPanel.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/screens/members/ManagerMemberPanel.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/ChangePositionListContentFiller.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerPositionInfo.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ChangePositionPanel);

void ChangePositionPanel::OnCreated() {
    HOTFIX(OnCreated);
    // Registered at creation and not dropped in Hide, so an answer can arrive while the panel is
    // hidden; the handler has to check for that.
    RegisterListener(&ChangePositionPanel::OnRecvModifyPositionEvent);
}

void ChangePositionPanel::Show(std::uint64_t playerId) {
    HOTFIX(Show, playerId);
    _playerId = playerId;
    // Whoever confirms without a choice leaves it as it is.
    const auto member = OwnAlliance::Members().GetMemberInfo(playerId);
    // It is 0 if the member isn't found; OnClickConfirm looks for him again before it sends
    // anything.
    _currentPositionId = member ? member->positionId.Value() : 0;
    GetObject().SetActive(true);
    PositionInfo->SetData(playerId);
    ListContentFiller->SetData({this, [this](int positionId) { OnValueChange(positionId); }}, playerId);
}

void ChangePositionPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void ChangePositionPanel::BackManagerPanel() {
    HOTFIX(BackManagerPanel);
    Hide();
    ManagerMemberPanel->Show(_playerId);
}

void ChangePositionPanel::OnClickClose() {
    HOTFIX(OnClickClose);
    BackManagerPanel();
}

void ChangePositionPanel::OnValueChange(int positionId) {
    HOTFIX(OnValueChange, positionId);
    _currentPositionId = positionId;
}

void ChangePositionPanel::OnClickConfirm() {
    HOTFIX(OnClickConfirm);
    // The member may have left since Show, and then there is nobody to ask for.
    if (!OwnAlliance::Members().IsExist(_playerId)) return DoPlayerDataNotExist();
    NeedSubsystem<GuildSystem>().RequestChangeMemberPosition(_playerId, _currentPositionId);
}

void ChangePositionPanel::DoPlayerDataNotExist() {
    HOTFIX(DoPlayerDataNotExist);
    Hide();
    ManagerMemberPanel->Hide();  // and with it the mask over the window
    HintManager::PushHintMessage("UI_Mail_Text_21");
    // The members known here may be out of date, so they are requested anew, provided the player's
    // own alliance is known.
    if (const DetailGuildInfo* const own = OwnAlliance::Info())
        NeedSubsystem<GuildSystem>().RequestGuildMember(own->GuildId);
}

void ChangePositionPanel::OnRecvModifyPositionEvent(const ModifyMemberPositionEvent& event) {
    HOTFIX(OnRecvModifyPositionEvent, event);
    using enum EGuildResultSetMember;
    // The hint appears even if the panel is closed or shows somebody else by now. A refusal leads
    // back just as success does.
    switch (event.ModifyResult) {
        case eGRSM_Success:
            HintManager::PushHintMessage("UI_Guild_ChangePositionPanel_2");
            break;
        case eGRSM_NotJoinGuild:
            HintManager::PushHintMessage("UI_Guild_GuildManagerUI_3");
            break;
        case eGRSM_MemberNotExist:
            HintManager::PushHintMessage("UI_Mail_Text_21");
            break;
        case eGRSM_NoAuthority:
            HintManager::PushHintMessage("UI_Guild_Audit_3");
            break;
        default:
            break;
    }
    // A late answer opens nothing that the player has closed, and ends no choice for somebody else.
    if (GetObject().IsActive() && event.PlayerId == _playerId) BackManagerPanel();
}
