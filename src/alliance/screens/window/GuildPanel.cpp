/*
 * Shows the panel with an alliance's data and bulletin, or hides it.
 */
#include "alliance/screens/window/GuildPanel.h"

#include "alliance/model/GuildInfo.h"
#include "alliance/screens/joining/GuildListItem.h"
#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"

ENGINE_COMPONENT(GuildPanel);

// The record must not be null, as it is read without a check.
void GuildPanel::Show(const std::shared_ptr<const ::GuildInfo>& info) {
    HOTFIX(Show, info);
    GetObject().SetActive(true);
    // The list item gets a copy of its own, since the record passed in is shared and const.
    GuildInfo->SetData(std::make_shared<::GuildInfo>(*info));
    Bulletin->SetText(Core::AsWritten(info->Bulletin, {"\n"}));
}

void GuildPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}
