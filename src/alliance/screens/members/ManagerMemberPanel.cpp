/*
 * Runs the panel that opens for one member of the player's alliance and offers what the player may
 * do with him. Show stores the member's id and sets the buttons by rank, rights and power; the
 * click handlers look the member up again by that id, since the list can change while the panel is
 * open. Kicking and abdicating go through a question to a request to GuildSystem, and the answers
 * come back as events registered in OnCreated. The panel for changing positions takes this one's
 * place while it is open.
 */
#include "alliance/screens/members/ManagerMemberPanel.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/ChangePositionPanel.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Readiness.h"
#include "player/screens/profile/PlayerPositionInfo.h"
#include "player/screens/profile/PlayerWindows.h"
#include "player/system/PlayerSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ManagerMemberPanel);

void ManagerMemberPanel::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&ManagerMemberPanel::OnRecvKickResponse);
    // The event is named here because the handler takes no parameter from which it could be
    // deduced.
    RegisterListener<KickByGuildNotifyEvent>(&ManagerMemberPanel::OnRecvKickEventNotify);
    RegisterListener(&ManagerMemberPanel::OnRecvAbdicateResopnse);
    RegisterListener<MemberDataModifyEvent>([this] {
        // Show runs again only for an open panel whose member is still listed; for a missing one
        // it would hide the panel and log a warning.
        if (GetObject().IsActiveSelf() && Listed()) Show(_playerId);
    });
    ThansferPanel->Hide();
}

void ManagerMemberPanel::Show(std::uint64_t playerId) {
    HOTFIX(Show, playerId);
    // This has to be set before Listed is called, which looks up _playerId and not the parameter.
    _playerId = playerId;
    const Member member = Listed();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!member || !player) {
        Hide();
        return Debug::LogWarningFormat("can't found memberInfo id:{0}", playerId);
    }
    GetObject().SetActive(true);
    Mask->SetActive(true);
    PositionInfo->SetData(playerId);
    // Both actions need a rank above the member as well as their own right. A player with the
    // right to kick still can't use it on somebody of his own level.
    const bool isAbove = CheckAuthority(playerId);
    MayTransfer->SetReady(isAbove && CheckAuthority(EGuildAuthority::eGA_PromoteDemote));
    MayKick->SetReady(isAbove && CheckAuthority(EGuildAuthority::eGA_KickMember));
    AbdicateButton->GetObject().SetActive(OwnAlliance::Members().IsLeader(player->PlayerId().Value()));
    // The player must have strictly more power than the member; at equal power the button stays
    // hidden.
    GiftButton->GetObject().SetActive(player->TotalPower().Value() > member->power);
}

void ManagerMemberPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
    Mask->SetActive(false);
}

ManagerMemberPanel::Member ManagerMemberPanel::Listed() const {
    return OwnAlliance::Members().GetMemberInfo(_playerId);
}

void ManagerMemberPanel::DoPlayerDataNotExist() {
    HOTFIX(DoPlayerDataNotExist);
    Hide();
    HintManager::PushHintMessage("UI_Mail_Text_21");
    // The list held here still offered a member who is gone, so a new one is requested. Info gives
    // a result only if GuildSystem exists, which is why the system can be demanded here.
    if (const DetailGuildInfo* const own = OwnAlliance::Info())
        NeedSubsystem<GuildSystem>().RequestGuildMember(own->GuildId);
}

bool ManagerMemberPanel::CheckAuthority(EGuildAuthority authority) const {
    HOTFIX(CheckAuthority, authority);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!guilds) Debug::LogError("GuildSystem doesn't ready!");
    if (!player) Debug::LogError("playerSystem doesn't ready!");
    // Outside an alliance GuildInfo is null and the answer is no, without an error in the log.
    return guilds && player && guilds->GuildInfo() &&
           guilds->GuildInfo()->CheckAuthority(player->PlayerId().Value(), authority);
}

bool ManagerMemberPanel::CheckAuthority(std::uint64_t memberId) const {
    HOTFIX(CheckAuthority, memberId);
    return OwnAlliance::IsAbove(memberId);
}

// What anybody may do.

void ManagerMemberPanel::OnClickProfile() {
    HOTFIX(OnClickProfile);
    if (const Member member = Listed()) PlayerWindows::ShowProfile(*this, member->playerName);
}

void ManagerMemberPanel::OnClickMail() {
    HOTFIX(OnClickMail);
    if (const Member member = Listed()) PlayerWindows::WriteTo(member->playerName);
}

void ManagerMemberPanel::OnClickSendGift() {
    HOTFIX(OnClickSendGift);
    if (const Member member = Listed())
        UIManager::Instance()->Show(UIName::GiftStoreUI, Engine::MakeData(std::string(member->playerName)));
}

// What takes a higher position.

void ManagerMemberPanel::OnClickTransfer() {
    HOTFIX(OnClickTransfer);
    if (!Listed()) return DoPlayerDataNotExist();
    // The rights are checked again on the click, as they can have changed since Show set the
    // buttons.
    if (!CheckAuthority(EGuildAuthority::eGA_PromoteDemote) || !CheckAuthority(_playerId))
        return HintManager::PushHintMessage("UI_GuildBuilding_BuildPermissions");
    ThansferPanel->Show(_playerId);
    // Only the panel itself is switched off here. Hide would switch off Mask too, which stays on
    // behind the panel for positions.
    GetObject().SetActive(false);
}

void ManagerMemberPanel::OnClickKick() {
    HOTFIX(OnClickKick);
    const Member member = Listed();
    if (!member) return DoPlayerDataNotExist();
    if (!CheckAuthority(_playerId) || !CheckAuthority(EGuildAuthority::eGA_KickMember))
        return HintManager::PushHintMessage("{UI_GuildBuilding_BuildPermissions}");
    // The id is copied into the callback, so the answer applies to the member named in the
    // question even if the panel shows another one by then. The panel closes as soon as the
    // request is sent and doesn't wait for the result.
    const auto kick = [this, playerId = _playerId] {
        if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestKickMember(playerId);
        Hide();
    };
    Utility::MessageBoxManager::Ask({.content = "{UI_Guild_ManagerMemberPanel_5}",
                                     .parameters = {Core::AsWritten(member->playerName)},
                                     .onYes = {this, kick}});
}

void ManagerMemberPanel::OnClickAbdicate() {
    HOTFIX(OnClickAbdicate);
    const Member member = Listed();
    if (!member) return;
    // As with a kick, the id is fixed when the question is asked. The panel stays open here, and
    // OnRecvAbdicateResopnse takes the button away after a success.
    const auto abdicate = [playerId = _playerId] {
        if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestAbdicate(playerId);
    };
    Utility::MessageBoxManager::Ask({.content = "{UI_Guild_ManagerMemberPanel_6}",
                                     .parameters = {Core::AsWritten(member->playerName)},
                                     .onYes = {this, abdicate}});
}

// Answers.

void ManagerMemberPanel::OnRecvKickResponse(const KickMemberResponseEvent& event) {
    HOTFIX(OnRecvKickResponse, event);
    using enum EGuildResultSetMember;
    switch (event.KickResult) {
        case eGRSM_Success:
            HintManager::PushHintMessage("UI_Guild_ManagerMemberPanel_1");
            break;
        case eGRSM_NotJoinGuild:
            HintManager::PushHintMessage("UI_Guild_Audit_2");
            break;
        case eGRSM_MemberNotExist:
            HintManager::PushHintMessage("UI_Mail_Text_21");
            break;
        case eGRSM_NoAuthority:
            HintManager::PushHintMessage("UI_GuildBuilding_BuildPermissions");
            break;
        // Other results give no hint, but the panel can still close below.
        default:
            break;
    }
    // The answer can arrive when another member is already on show, and his panel must stay open.
    // For the same member it closes whatever the result was.
    if (event.PlayerId == _playerId) Hide();
}

void ManagerMemberPanel::OnRecvKickEventNotify() {
    HOTFIX(OnRecvKickEventNotify);
    // The panel for positions can be open while this one is inactive, so each is closed by itself.
    ThansferPanel->Hide();
    Hide();
}

void ManagerMemberPanel::OnRecvAbdicateResopnse(const AbdicateResponseEvent& event) {
    HOTFIX(OnRecvAbdicateResopnse, event);
    if (event.result != EGuildResultSetMember::eGRSM_Success)
        return HintManager::PushHintMessage("UI_Guild_GuildSettingBasic_8");
    // The player is no longer the leader after a success, so the button goes without waiting for
    // the next Show.
    HintManager::PushHintMessage("UI_Guild_GuildSettingBasic_9");
    AbdicateButton->GetObject().SetActive(false);
}
