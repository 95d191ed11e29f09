/*
 * Shows one position as a row with its level, icon and number of holders, and offers buttons
 * according to the player's own level. Set has to come before a click, since both handlers read
 * the position it stored. Editing opens GuildEditAuthorityUI, while deleting asks first and then
 * sends a request; neither changes the row itself.
 */
#include "alliance/screens/positions/GuildAuthorityListItem.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/EditAuthorityInfoData.h"
#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildAuthorityListItem);

void GuildAuthorityListItem::Set(const GuildAuthority::Position& info) {
    HOTFIX(Set, info);
    _info = info;
    LevelSwitcher->Switch(info->Level());
    // The result of Switch decides whether the icon is visible at all.
    SubIcon->GetObject().SetActive(SubIcon->Switch(info->IconId));
    const GuildMemberInfo& members = OwnAlliance::Members();
    PositionCount->SetText(std::to_string(members.GetCountByPositionId(info->PositionId)));
    const bool isBelow = OwnAlliance::IsAboveLevel(info->Level());
    EditButton->GetObject().SetActive(isBelow);
    // The last position of a level can't be deleted, so its row gets no delete button even where
    // it can be edited.
    DeleteButton->GetObject().SetActive(isBelow && !members.GuildAuthority.IsOnlyInLevel(info->Level()));
}

void GuildAuthorityListItem::OnClickEdit() {
    HOTFIX(OnClickEdit);
    UIManager::Instance()->Show(UIName::GuildEditAuthorityUI,
                                std::make_shared<EditAuthorityInfoData>(AuthorityEditAction::Edit, _info));
}

void GuildAuthorityListItem::OnClickDelete() {
    HOTFIX(OnClickDelete);
    // By the time of the answer the row may show another position.
    const auto remove = [positionId = _info->PositionId] {
        // Looked up when the player says yes, as the system may be gone by then.
        if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestDeleteGuildPosition(positionId);
    };
    Utility::MessageBoxManager::Ask({.content = "{UI_Guild_GuildAuthority_18}", .onYes = {this, remove}});
}
