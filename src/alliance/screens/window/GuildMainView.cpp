/*
 * Shows one alliance in one of two panels, the player's own or another's. OnShow notes the id and
 * calls Refresh, which takes the own alliance straight from the subsystem or requests another,
 * whose data come back through OnGuildInfo. ShowSelfGuildInfo and ShowOtherGuildInfo swap the
 * panels and keep the record in _guildInfo, from which the title is chosen. The listeners last
 * from OnShow to OnHide, so the two calls belong in pairs.
 */
#include "alliance/screens/window/GuildMainView.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/window/GuildPanel.h"
#include "alliance/screens/window/OtherGuildPanel.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildMainView);

namespace {

/// A copy, since the subsystem's own record must not be kept. Null outside an alliance.
GuildMainView::Info CopyOfOwnAlliance() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    return guilds && guilds->GuildInfo() ? std::make_shared<const GuildInfo>(*guilds->GuildInfo()) : nullptr;
}

}  // namespace

void GuildMainView::OnEnabled() {
    HOTFIX(OnEnabled);
    SetTitle();
}

void GuildMainView::OnShow(int guildId) {
    HOTFIX(OnShow, guildId);
    _guildId = guildId;
    // Both panels are cleared first, so that the alliance shown before is not seen while the
    // answer for a new one is on its way.
    SelfGuildPanel->Hide();
    OtherGuildPanel->Hide();
    BookMarkPanel->SetActive(false);
    SetTitle();
    Refresh();
    SetTitle();
    RegisterListener(&GuildMainView::OnGuildJoin);
    RegisterListener(&GuildMainView::OnGuildInfo);
    RegisterListener<GuildDataModifyEvent>(&GuildMainView::OnGuildDataModify);
}

void GuildMainView::Refresh() {
    HOTFIX(Refresh);
    const Info own = CopyOfOwnAlliance();
    // The own alliance needs no request. For another one the panels stay hidden until its answer
    // arrives.
    if (own && own->GuildId == _guildId)
        ShowSelfGuildInfo(own);
    else if (auto* const guilds = GetSubsystem<GuildSystem>())
        guilds->RequestGuildInfoByGuildId(_guildId);
}

void GuildMainView::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

void GuildMainView::ShowSelfGuildInfo(const Info& info) {
    HOTFIX(ShowSelfGuildInfo, info);
    _guildInfo = info;
    SelfGuildPanel->Show(info);
    OtherGuildPanel->Hide();
    BookMarkPanel->SetActive(true);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // The leader gets no button for writing to themselves. The comparison is by name, and without
    // the player's subsystem the button stays visible.
    LeaderButton->SetActive(!player || info->Leader != player->PlayerName().Value());
    SetTitle();
}

void GuildMainView::ShowOtherGuildInfo(const Info& info) {
    HOTFIX(ShowOtherGuildInfo, info);
    _guildInfo = info;
    OtherGuildPanel->Show(info);
    SelfGuildPanel->Hide();
    BookMarkPanel->SetActive(false);
    SetTitle();
}

bool GuildMainView::ShowsOwn() const {
    HOTFIX(ShowsOwn);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Compares the record shown last, not _guildId, so this is false until something has been
    // shown, and also once the player has no alliance.
    return _guildInfo && guilds && guilds->GuildInfo() && guilds->GuildInfo()->GuildId == _guildInfo->GuildId;
}

void GuildMainView::SetTitle() {
    HOTFIX(SetTitle);
    if (!GetObject().IsActive()) return;  // the title belongs to the tab that is shown
    TitleText->SetStringKey(ShowsOwn() ? "{UI_Guild_MainUI4}" : "{UI_Guild_MainUI26}");
}

void GuildMainView::CloseWindow() {
    UIManager::Instance()->DestroyUI(UIName::GuildUI);
}

// What happens meanwhile.

void GuildMainView::OnGuildInfo(const GuildInfoResponseEvent& event) {
    HOTFIX(OnGuildInfo, event);
    using enum EGuildResultGetData;
    // The event may answer a request for a different alliance: with 12 to be shown, data for 15
    // are dropped.
    if (event.GuildId != _guildId) return;
    // An alliance that does not exist leaves nothing to show, so the player gets a hint and the
    // window closes. Results other than these and a success change nothing.
    if (event.Result == eGRG_Unknown || event.Result == eGRG_GuildNotExist) {
        HintManager::PushHintMessage("UI_Guild_GuildSettingBasic_4");
        CloseWindow();
    } else if (event.Result == eGRG_Success && event.GuildInfo) {
        ShowOtherGuildInfo(event.GuildInfo);
    }
}

void GuildMainView::OnGuildDataModify() {
    HOTFIX(OnGuildDataModify);
    const Info own = CopyOfOwnAlliance();
    if (!own) return CloseWindow();
    // The panel holds a copy that does not follow the subsystem, so each change needs a fresh one.
    // If another alliance is on show it is left alone.
    if (ShowsOwn()) ShowSelfGuildInfo(own);
}

void GuildMainView::OnGuildJoin(const GuildJoinInfoResponseEvent& event) {
    HOTFIX(OnGuildJoin, event);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Goes on only if the player has joined the very alliance on show; its view then changes from
    // the other panel to the own one.
    if (!guilds || !guilds->IsJoinGuild() || !_guildInfo || !event.GuildInfo ||
        event.GuildInfo->GuildId != _guildInfo->GuildId)
        return;
    ShowSelfGuildInfo(event.GuildInfo);
    UIManager::Instance()->DestroyAllBacktrack(UIName::GuildUI);
}
