/*
 * Turns the members' requests held by GuildSystem into rows of a single template and shows a
 * placeholder object when there are none.
 */
#include "alliance/screens/help/HelpListContentFiller.h"

#include "alliance/screens/help/HelpListItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(HelpListContentFiller);

void HelpListContentFiller::Reload() {
    HOTFIX(Reload);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // A missing GuildSystem or missing help data counts as an empty list, so the placeholder
    // appears then too.
    const auto requests =
        guilds && guilds->HelpInfo() ? guilds->HelpInfo()->GetMemberHelp() : std::vector<HelpInfo::Help>();
    NothingObj->SetActive(requests.empty());
    _listData.Update(*ItemTemplate, requests, &HelpListItem::SetData);
}

void HelpListContentFiller::Clear() {
    HOTFIX(Clear);
    _listData.Show();
}
