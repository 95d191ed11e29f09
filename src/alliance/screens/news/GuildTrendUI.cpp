/*
 * Lists the news kept by the guild subsystem and scrolls to the last entry on opening. OnShow and
 * OnReloaded both take a fresh copy of the list, toggle the empty notice and fill the rows. Only
 * OnShow scrolls, so a reload does not ask for a jump to the end.
 */
#include "alliance/screens/news/GuildTrendUI.h"

#include "alliance/screens/news/GuildTrendItemUI.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

ENGINE_COMPONENT(GuildTrendUI);

std::vector<std::shared_ptr<ProtocolDefine::GuildNews>> GuildTrendUI::GetGuildNewsList() const {
    HOTFIX(GetGuildNewsList);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // A missing subsystem gives an empty list, so the window shows its empty notice.
    if (!guilds) return {};
    return guilds->GuildNewsList;
}

void GuildTrendUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto news = GetGuildNewsList();
    NothingObj->SetActive(news.empty());
    _rows.Show(*itemTemplate, news, [](GuildTrendItemUI& row, const auto& entry) { row.Init(*entry); });
    // The index is that of the last entry, 19 for 20 entries; an empty list would give -1 and is
    // skipped.
    if (!news.empty()) StartRoutine(ScrollToNewest(int(news.size()) - 1));
}

void GuildTrendUI::OnReloaded() {
    HOTFIX(OnReloaded);
    const auto news = GetGuildNewsList();
    NothingObj->SetActive(news.empty());
    _rows.Update(*itemTemplate, news, [](GuildTrendItemUI& row, const auto& entry) { row.Init(*entry); });
}

// Waits frame by frame, since the list must be initialized before it is told to go to an entry.
Engine::Routine GuildTrendUI::ScrollToNewest(int index) {
    HOTFIX_ROUTINE(ScrollToNewest, index);
    while (!ScrollRect->Initialized()) co_await Engine::NextFrame();
    ScrollRect->GoToListItem(index);
}
