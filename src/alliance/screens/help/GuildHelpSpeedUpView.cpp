/*
 * Fills the help tab from the alliance, player and count subsystems and keeps it current through
 * events. Enabling redraws the tab; after that each listener redraws just the parts its event
 * concerns. The rows of the other members belong to ContentFiller, while the button that helps
 * them all hangs on the help count alone. A timer started with the first drawing of the own
 * requests rewrites the time left until the reset.
 */
#include "alliance/screens/help/GuildHelpSpeedUpView.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/help/HelpListContentFiller.h"
#include "alliance/screens/help/SelfHelpItem.h"
#include "alliance/system/CountSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildHelpEvents.h"
#include "player/screens/profile/PlayerPositionInfo.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

ENGINE_COMPONENT(GuildHelpSpeedUpView);

void GuildHelpSpeedUpView::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<SelfHelpUpdateNotify>(&GuildHelpSpeedUpView::RefreshOwnRequests);
    RegisterListener<SelfHelpDeleteNotify>(&GuildHelpSpeedUpView::RefreshOwnRequests);
    RegisterListener<RefreshMemberHelpEvent>(&GuildHelpSpeedUpView::RefreshRequests);
    // The event type is taken from the handler's parameter; the handlers above take none, so
    // theirs must be named.
    RegisterListener(&GuildHelpSpeedUpView::OnHelped);
    RegisterListener<RefreshHelpCountEvent>([this] {
        RefreshOwnRequests();
        RefreshRequests();
    });
    // The button follows the count itself, so it changes even when no event redraws the lists.
    SubscribeProperty<int>(PropertyKey::HelpCount, &GuildHelpSpeedUpView::ShowHelpAll);
}

void GuildHelpSpeedUpView::OnEnabled() {
    HOTFIX(OnEnabled);
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        PlayerInfo->SetData(player->PlayerId().Value());
        RefreshCoins(player->GuildCoinDaily().Value());
    }
    RefreshOwnRequests();
    // Must come before the reload so that the tab opens at the top of the list. The event handlers
    // leave it out, and the player keeps his place while requests come and go.
    ContentFiller->Clear();
    RefreshRequests();
}

void GuildHelpSpeedUpView::OnClickHelpAll() {
    HOTFIX(OnClickHelpAll);
    if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestDoHelp();
}

void GuildHelpSpeedUpView::OnHelped(const DoHelpResponseEvent& event) {
    HOTFIX(OnHelped, event);
    // The coins come from the answer itself, so the bar does not depend on PlayerSystem having
    // been updated first.
    RefreshCoins(event.DailyGuildCoin);
    RefreshRequests();
}

void GuildHelpSpeedUpView::RefreshCoins(int dailyCoins) {
    HOTFIX(RefreshCoins, dailyCoins);
    const int most = TableManager::ParameterSettings::SingleSetting().MaxDailyGuildCoin;
    GuildCoinText->SetText(Core::Format("{0:#,0}/{1:#,0}", dailyCoins, most));
    // With 1500 of 6000 coins the text reads "1,500/6,000" and the bar fills to 0.25. The casts
    // prevent an integer division, which would give 0 until the maximum is reached; a maximum of 0
    // gives an empty bar.
    GuildCoinSlider->SetFillAmount(most > 0 ? float(dailyCoins) / float(most) : 0);
}

void GuildHelpSpeedUpView::RefreshOwnRequests() {
    HOTFIX(RefreshOwnRequests);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const HelpInfo* const requests = guilds ? guilds->HelpInfo() : nullptr;
    // Each kind of job has one fixed item, which is hidden while there is no request of that kind.
    // Without a GuildSystem or its help data both are hidden.
    const auto show = [requests](SelfHelpItem& item, EScheduleType type) {
        const auto own = requests ? requests->GetSelfHelp(type) : nullptr;
        item.GetObject().SetActive(own != nullptr);
        if (own) item.SetData(*own);
    };
    show(*ResearchItem, EScheduleType::eResearch);
    show(*BuildingItem, EScheduleType::eCity_Building_Work);
    // Events lead here again and again. The guard lets the first call start the timer and keeps
    // later ones from adding a second beside it.
    if (_scheduleId != 0) return;
    // Fills the text at once instead of leaving it to the timer.
    CountDown();
    _scheduleId = Schedule(1.0f, &GuildHelpSpeedUpView::CountDown);
}

void GuildHelpSpeedUpView::CountDown() {
    HOTFIX(CountDown);
    // Asks for the span anew at each tick rather than subtracting a second, so late ticks do not
    // add up to an error. A span of 5 hours, 3 minutes and 9 seconds is written as 05:03:09.
    _resetSpan = TimeManager::Instance()->GetResetTime();
    ResetTimeText->SetText(Core::Format("{0} {1:00}:{2:00}:{3:00}",
                                        Localization::LocalizationManager::GetTextValue("UI_Guild_GuildAssist_6"),
                                        _resetSpan.Hours(), _resetSpan.Minutes(), _resetSpan.Seconds()));
}

void GuildHelpSpeedUpView::RefreshRequests() {
    HOTFIX(RefreshRequests);
    ContentFiller->Reload();
    ShowHelpAll();
}

void GuildHelpSpeedUpView::ShowHelpAll() {
    const auto* const counts = GetSubsystem<CountSystem>();
    // Locked when no help is left to give, and also while there is no CountSystem to ask.
    HelpAlllButton->SetInteractable(counts && counts->HelpCount().Value() != 0);
}
