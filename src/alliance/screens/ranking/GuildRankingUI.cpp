/*
 * Shows the alliance's contribution ranking in three tabs with a countdown to the next reset.
 * SwitchTab picks the board, fills the rows and starts the countdown; ranking events fill the rows
 * again. When the countdown ends, new boards are requested with a pause between requests, and the
 * event that brings a new list sets the countdown anew.
 */
#include "alliance/screens/ranking/GuildRankingUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/members/GuildMemberDonateView.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/time/Countdown.h"

ENGINE_COMPONENT(GuildRankingUI);

void GuildRankingUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    Initialize();
    _currentTab = eGuildRankingType::Daily;
    RegisterListener(&GuildRankingUI::OnGuildRankingEvent);
    _tab = 0;
    ReloadRankinginfo();
}

void GuildRankingUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    // A pause that ends after this must not send another request.
    _asksAgain = false;
}

void GuildRankingUI::Initialize() {
    HOTFIX(Initialize);
    // The window can be shown repeatedly, and a second pass would add the tab callbacks again.
    if (std::exchange(_hasInitialized, true)) return;
    for (std::size_t tab = 0; tab < _tabArray.Size(); ++tab)
        _tabArray[tab]->onValueChanged.Add({this, [this, tab](bool isOn) { SwitchTab(int(tab), isOn, true); }});
    _title->SetStringKey("{UI_GuildContributionRanking_Title}");
}

void GuildRankingUI::ReloadRankinginfo() {
    HOTFIX(ReloadRankinginfo);
    CountMembers();
    // _tab already holds this tab, so the check for a repeated tab is switched off; otherwise
    // nothing would be filled.
    SwitchTab(_tab, true, false);
}

void GuildRankingUI::CountMembers() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    _count = guilds ? guilds->RankingInfo.Count() : 0;
}

// The number of rows is the smaller of _count and the board's length: 50 and 48 give 48. A
// negative count becomes 0, as take doesn't allow one.
void GuildRankingUI::AddRows() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    const auto& board = guilds->RankingInfo.GetSortedList(_currentTab);
    // The count and the board can differ, as players who have left are only counted.
    _rows.Add(*_templateGo, std::views::take(board, std::max(_count, 0)),
              [](GuildMemberDonateView& row, const GuildRankingInfo::MemberRankPair& entry, int index) {
                  row.Refresh(index + 1, entry.PlayerId, entry.Value);
              });
}

void GuildRankingUI::SwitchTab(int tab, bool isOn, bool checkPreviousTab) {
    HOTFIX(SwitchTab, tab, isOn, checkPreviousTab);
    if (!isOn || (checkPreviousTab && tab == _tab)) return;
    // Set before SetOn, so that an event from the toggle finds the same tab and stops above.
    _tab = tab;
    _currentTab = eGuildRankingType(tab);
    _tabArray[std::size_t(tab)]->SetOn(true);
    AddRows();
    _rows.Show();
    StartCountdown();
}

void GuildRankingUI::OnGuildRankingEvent(const GuildRankingEvent& event) {
    HOTFIX(OnGuildRankingEvent, event);
    // A new list can bring another count and new reset times; other events just refill the rows.
    if (event.RankingEventType == GuildRankingEventType::OnGetList) {
        CountMembers();
        StartCountdown();
    }
    AddRows();
    _rows.Update();
}

// The next reset.

void GuildRankingUI::StartCountdown() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const int reset = !guilds                                    ? 0
                      : _currentTab == eGuildRankingType::Daily  ? guilds->RankingInfo.DailyUpdateTimeOffset
                      : _currentTab == eGuildRankingType::Weekly ? guilds->RankingInfo.WeeklyUpdateTimeOffset
                                                                 : 0;
    // 0 means no reset, as for the tab that is neither daily nor weekly.
    _countdown->GetObject().SetActive(reset != 0);
    if (reset != 0) _countdown->SetEndTime(reset, {this, &GuildRankingUI::OnReset});
}

void GuildRankingUI::OnReset() {
    HOTFIX(OnReset);
    // The server may still tell the reset that is over.
    if (_hasJustAsked)
        _asksAgain = true;
    else
        RequestBoards();
}

void GuildRankingUI::RequestBoards() {
    HOTFIX(RequestBoards);
    constexpr float Pause = 10;
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    // Until the pause of 10 is over, OnReset merely notes that it was called: a reset at 4 is
    // asked about at 10, and several resets give one request.
    _hasJustAsked = true;
    guilds->RequestGuildDonateList();
    const auto onPauseOver = [this] {
        _hasJustAsked = false;
        if (std::exchange(_asksAgain, false)) RequestBoards();
    };
    Schedule(Pause, onPauseOver, true);
}
