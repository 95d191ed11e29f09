/*
 * Shows the page of an alliance other than the player's own and answers its buttons. Show closes
 * the relation settings and passes the data to RefreshView, which copies it into _guildInfo and
 * fills the view. The button handlers read that copy, so RefreshView must have run before a click
 * can be handled. Called by itself, RefreshView leaves the relation settings as they are.
 */
#include "alliance/screens/window/OtherGuildPanel.h"

#include "alliance/GuildInitData.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/screens/board/GuildBoardUI.h"
#include "alliance/screens/joining/GuildListItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerWindows.h"
#include "protocol/messages/Alliance.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(OtherGuildPanel);

void OtherGuildPanel::Show(const std::shared_ptr<const ::GuildInfo>& info) {
    HOTFIX(Show, info);
    RelationSettingPanel->SetActive(false);
    RefreshView(info);
}

void OtherGuildPanel::RefreshView(const std::shared_ptr<const ::GuildInfo>& info) {
    HOTFIX(RefreshView, info);
    // The data is dereferenced here, so it must not be null. Being a copy, it does not follow
    // later changes to the caller's object until the next refresh.
    _guildInfo = std::make_shared<::GuildInfo>(*info);
    GetObject().SetActive(true);
    Bulletin->SetText(Core::AsWritten(info->Bulletin, {"\n"}));
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // The right is the player's own, held in his own alliance; without it, or without the system,
    // the button stays hidden.
    relationButton->GetObject().SetActive(guilds && guilds->CheckPermission(EGuildAuthority::eGA_EditGuildRelation));
    GuildInfo->SetData(_guildInfo);
}

void OtherGuildPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void OtherGuildPanel::ShowMemberList() {
    HOTFIX(ShowMemberList);
    const auto data = std::make_shared<GuildMemberUIInitData>();
    data->guildId = _guildInfo->GuildId;
    UIManager::Instance()->Show(UIName::GuildMemberUI, data);
}

void OtherGuildPanel::ShowRelationSettingPanel() {
    HOTFIX(ShowRelationSettingPanel);
    RelationSettingPanel->SetActive(true);
    ShowRelation.Raise(_guildInfo);
}

void OtherGuildPanel::OnClickContact() {
    HOTFIX(OnClickContact);
    PlayerWindows::WriteTo(_guildInfo->Leader);
}

void OtherGuildPanel::OnClickMessage() {
    HOTFIX(OnClickMessage);
    UIManager::Instance()->Show(UIName::GuildBoardUI,
                                std::make_shared<GuildBoardUI::GuildBoardInitData>(_guildInfo->GuildId));
}
