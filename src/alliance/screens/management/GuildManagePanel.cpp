/*
 * Shows the player's alliance and opens the windows for running it. On showing, the panel reads
 * the player and the alliance from their systems and hides the buttons for which the player holds
 * no right; if that data is missing, it closes the whole window. Several taps go through ShowFor,
 * which checks the right again before opening, while others open their window directly. Leaving
 * runs on its own path, with a question first and a request only after a yes.
 */
#include "alliance/screens/management/GuildManagePanel.h"

#include <algorithm>

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using enum EGuildAuthority;

ENGINE_COMPONENT(GuildManagePanel);

void GuildManagePanel::OnShow() {
    HOTFIX(OnShow);
    Show();
    TitleText->SetStringKey("UI_Guild_GuildManager_1");
    DisplayButtonByAuthority();
}

void GuildManagePanel::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void GuildManagePanel::OnClickClose() {
    HOTFIX(OnClickClose);
    // While the panel is inactive, as ShowFor leaves it for the flag window, closing does nothing.
    if (GetObject().IsActive()) UIManager::Instance()->DestroyUI(UIName::GuildManageUI);
}

// What the player's position allows.

void GuildManagePanel::DisplayButtonByAuthority() {
    HOTFIX(DisplayButtonByAuthority);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Used with return, so that nothing touches the missing data after the window has been told to
    // close.
    const auto closeFor = [](const char* complaint) {
        Debug::LogError(complaint);
        UIManager::Instance()->DestroyUI(UIName::GuildManageUI);
    };
    // All three are needed before the reference below may be taken.
    if (!player || !guilds || !guilds->GuildInfo())
        return closeFor("GuildManagePanel DisplayButtonByAuthority fail GuildInfo is null!");
    const DetailGuildInfo& guild = *guilds->GuildInfo();
    // Without members there is nobody whose rights could be looked up, so an empty list is treated
    // like a missing alliance.
    if (guild.MembersInfo().MemberList.empty())
        return closeFor("GuildManagePanel DisplayButtonByAuthority fail MembersInfo is null!");
    ShowGuild(guild);

    const auto own = guild.MembersInfo().GetAuthorityInfo(player->PlayerId().Value());
    // One right out of the list is enough. If no entry was found for the player, own tests false
    // and each button handled below is hidden.
    const auto showForAnyOf = [&own](Engine::Button& button, std::initializer_list<EGuildAuthority> rights) {
        button.GetObject().SetActive(
            own && std::ranges::any_of(rights, [&own](EGuildAuthority right) { return own->IsPermission(right); }));
    };
    // Four rights lead to the same settings window, so a member who may change just the language
    // still sees this button.
    showForAnyOf(*GuildSettingButton,
                 {eGA_ChangeLanguage, eGA_ChangeName, eGA_ChangePublicInfo, eGA_ChangeLimitApplication});
    showForAnyOf(*InviteButton, {eGA_InviteToGuild});
    showForAnyOf(*VerifyApplicationButton, {eGA_VerifyApplication});
    showForAnyOf(*GuildFlagsButton, {eGA_ChangeFlag});
    showForAnyOf(*GuildWarehouseButton, {eGA_GuildWarehouse});
    showForAnyOf(*AuthoritySettingButton, {eGA_ChangeAuthrity});
}

void GuildManagePanel::ShowGuild(const DetailGuildInfo& guild) {
    HOTFIX(ShowGuild, guild);
    nameText->SetText(guild.GetShortNameWithGuildName());
    flag->SetFlagData(guild.Flag);
}

// Reads the alliance afresh at the tap, because the rights may have changed since the buttons were
// shown.
bool GuildManagePanel::CheckAuthority(EGuildAuthority authority) const {
    HOTFIX(CheckAuthority, authority);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!guilds) Debug::LogError("GuildSystem doesn't ready!");
    // Logged only when the first system is there, so one call logs at most one complaint. Neither
    // complaint ends the method; the chain below then gives false. Missing alliance data gives
    // false without a log entry.
    if (guilds && !player) Debug::LogError("playerSystem doesn't ready!");
    return guilds && player && guilds->GuildInfo() &&
           guilds->GuildInfo()->CheckAuthority(player->PlayerId().Value(), authority);
}

void GuildManagePanel::ShowFor(EGuildAuthority authority, UIName name) {
    HOTFIX(ShowFor, authority, name);
    // A refused tap ends here with the hint, before the panel is hidden or a window opened.
    if (!CheckAuthority(authority)) return HintManager::PushHintMessage("UI_Guild_Audit_3");
    // The panel comes back with the window, after that of the flag.
    if (name == UIName::GuildFlagUI) GetObject().SetActive(false);
    UIManager::Instance()->Show(name);
}

// The ways.

void GuildManagePanel::OnClickSetting() {
    HOTFIX(OnClickSetting);
    UIManager::Instance()->Show(UIName::GuildSettingUI);
}

void GuildManagePanel::OnClickInvitation() {
    HOTFIX(OnClickInvitation);
    ShowFor(eGA_InviteToGuild, UIName::GuildInvitationUI);
}

void GuildManagePanel::OnClickApplications() {
    HOTFIX(OnClickApplications);
    ShowFor(eGA_VerifyApplication, UIName::GuildVerifyUI);
}

void GuildManagePanel::OnClickNews() {
    // Asks for no right, and DisplayButtonByAuthority leaves this button alone, so it does not
    // depend on the member's position.
    HOTFIX(OnClickNews);
    UIManager::Instance()->Show(UIName::GuildTrendUI);
}

void GuildManagePanel::OnClickFlag() {
    HOTFIX(OnClickFlag);
    ShowFor(eGA_ChangeFlag, UIName::GuildFlagUI);
}

void GuildManagePanel::OnClickStoreHouse() {
    HOTFIX(OnClickStoreHouse);
    ShowFor(eGA_GuildWarehouse, UIName::GuildWarehouseUI);
}

void GuildManagePanel::OnClickDonateRank() {
    HOTFIX(OnClickDonateRank);
    UIManager::Instance()->Show(UIName::GuildRankingUI);
}

void GuildManagePanel::OnClickRelationShip() {
    HOTFIX(OnClickRelationShip);
    UIManager::Instance()->Show(UIName::GuildRelationManageUI);
}

void GuildManagePanel::OnClickAuthritySetting() {
    HOTFIX(OnClickAuthritySetting);
    ShowFor(eGA_ChangeAuthrity, UIName::GuildAuthorityUI);
}

void GuildManagePanel::OnClickLeave() {
    HOTFIX(OnClickLeave);
    using Utility::MessageBoxManager;
    auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without an alliance or the systems there is nothing to leave, and the tap passes silently.
    if (!guilds || !player || !guilds->GuildInfo()) return;
    const DetailGuildInfo& guild = *guilds->GuildInfo();
    // Shared by both questions below. Nothing is sent until the player says yes.
    const Engine::Callback<void()> leave{this, [guilds] { guilds->RequestLevelGuild(); }};
    // Must stand before the test for the leader: a leader who is the only member may leave, but
    // would otherwise be stopped by the hint. It also has a question text of its own.
    if (guild.MemberCount == 1)
        return MessageBoxManager::Ask({.title = "Message_100036",
                                       .content = "UI_Guild_GuildManagerUI_6",
                                       .yes = "UI_PlayerInfo_Confirm",
                                       .onYes = leave});
    // A leader with others in the alliance gets only a hint and no request goes out: with 5
    // members he is stopped here, while an ordinary member goes on to the question below.
    if (guild.MembersInfo().IsLeader(player->PlayerId().Value()))
        return HintManager::PushHintMessage("UI_Guild_GuildManagerUI_5");
    MessageBoxManager::Ask({.title = "Message_100011", .content = "UI_Guild_GuildManagerUI_7", .onYes = leave});
}
