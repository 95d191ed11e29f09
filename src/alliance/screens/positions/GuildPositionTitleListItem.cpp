/*
 * Shows the heading of a level and a button that opens the editor for a new position in it. The
 * position given to Set merely stands for its level and is handed on with the action Create.
 */
#include "alliance/screens/positions/GuildPositionTitleListItem.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/EditAuthorityInfoData.h"
#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildPositionTitleListItem);

void GuildPositionTitleListItem::Set(const GuildAuthority::Position& info) {
    HOTFIX(Set, info);
    _info = info;
    _level->SetStringKey("{UI_Guild_GuildAuthority_2}", {info->Level()});
    // Both must hold: the limit of positions isn't reached, and the player stands above this
    // level.
    _createButton->GetObject().SetActive(!OwnAlliance::Members().GuildAuthority.IsMaxLimit() &&
                                         OwnAlliance::IsAboveLevel(info->Level()));
}

void GuildPositionTitleListItem::OnClickCreateButton() {
    HOTFIX(OnClickCreateButton);
    UIManager::Instance()->Show(UIName::GuildEditAuthorityUI,
                                std::make_shared<EditAuthorityInfoData>(AuthorityEditAction::Create, _info));
}
