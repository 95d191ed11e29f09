/*
 * Fills the gift list from the gift info in GuildSystem. Enabling the list shows the rows, while
 * four events update those already there; both ways first gather and sort _gifts, from which
 * GuildGiftListItem::Set then fills the rows. If the gift info is missing, _gifts keeps its former
 * content and the rows are made from that.
 */
#include "alliance/screens/gifts/GuildGiftListContentFiller.h"

#include <algorithm>

#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/gifts/GuildGiftListItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/GuildEvents.h"
#include "protocol/messages/Alliance.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GuildGiftListContentFiller);

void GuildGiftListContentFiller::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<GiftInfoNotifyEvent>(&GuildGiftListContentFiller::RefreshContent);
    // A row sends this event itself when its gift is cleared in the view, before the server knows
    // of it.
    RegisterListener<ClearGuildGiftResponseEvent>(&GuildGiftListContentFiller::RefreshContent);
    RegisterListener<GuildRewardResponseEvent>(&GuildGiftListContentFiller::RefreshContent);
    RegisterListener<RefreshGiftCountEvent>(&GuildGiftListContentFiller::RefreshContent);
}

void GuildGiftListContentFiller::OnEnabled() {
    HOTFIX(OnEnabled);
    InitList();
}

void GuildGiftListContentFiller::InitList() {
    HOTFIX(InitList);
    ProcessGiftList();
    _rows.Show(*ItemTemplate, _gifts, &GuildGiftListItem::Set);
}

void GuildGiftListContentFiller::RefreshContent() {
    HOTFIX(RefreshContent);
    ProcessGiftList();
    _rows.Update(*ItemTemplate, _gifts, &GuildGiftListItem::Set);
}

void GuildGiftListContentFiller::ProcessGiftList() {
    HOTFIX(ProcessGiftList);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return Debug::LogWarning("guildSystem is null");
    if (!guilds->GuildGiftInfo())
        return Debug::LogWarning("GuildGiftListContenFiller ProcessGiftList Fail GuildGiftInfo is null");
    guilds->GuildGiftInfo()->GetGiftList(_gifts);
    // Deadlines 300, 100, 300 become 100, 300, 300. The sort is stable, so gifts with equal
    // deadlines keep the order in which GetGiftList gave them.
    std::ranges::stable_sort(_gifts, {}, [](const auto& gift) { return gift->deadline.Value(); });
}
