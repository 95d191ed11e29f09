/*
 * Runs two searches behind one input field, with the current toggle deciding which keyword,
 * results and hint are shown. A click stores the keyword and sends a request; the answer comes
 * later as an event, is matched against the stored keyword and then fills the list in rows of two.
 * Players come in pages, joined by a mark that the server returns, while an alliance answer
 * replaces the whole list. An open flag for each search tells a wanted answer from a stale one and
 * lets OnShow ask again.
 */
#include "alliance/screens/joining/SearchUI.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/screens/joining/SearchGuildRow.h"
#include "alliance/screens/joining/SearchPlayerRow.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/text/Spelling.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Utf8.h"
#include "events/catalogue/PlayerEvents.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(SearchUI);

namespace {

bool IsLongEnoughToSearch(const std::string& keyword) {
    // Counts UTF-16 units, not bytes: a single letter of three UTF-8 bytes counts 1 and is too
    // short, while one character of four bytes counts 2 and passes.
    return Engine::Utf16Length(keyword) >= SearchUI::s_KEYWORD_LENGTH;
}

template <class Record>
std::vector<std::vector<Record>> InPairs(const std::vector<Record>& records) {
    std::vector<std::vector<Record>> pairs;
    // An even index opens a new row and an odd one completes it, so five records give rows of 2, 2
    // and 1, and no records give no rows.
    for (std::size_t index = 0; index < records.size(); ++index)
        (index % 2 == 0 ? pairs.emplace_back() : pairs.back()).push_back(records[index]);
    return pairs;
}

}  // namespace

void SearchUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Both listeners stand before the requests below, so that the answers find them. OnHide
    // removes them again.
    RegisterListener(&SearchUI::OnRecvSearchGuild);
    RegisterListener(&SearchUI::OnRecvSearchPlayer);
    // Nobody has heard the answers that came meanwhile.
    if (_isPlayerSearchOpen) RequestPlayers();
    if (_isGuildSearchOpen) RequestGuilds();
    Refresh();
}

void SearchUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

bool SearchUI::IsPlayerTab() const {
    return _currentToggle == playerToggle.Get();
}

void SearchUI::Refresh() {
    HOTFIX(Refresh);
    // Must come first: IsPlayerTab compares against this, and both calls below depend on it.
    _currentToggle = playerToggle->IsOn() ? playerToggle.Get() : guildToggle.Get();
    InitInputField();
    RefreshList();
}

void SearchUI::InitInputField() {
    HOTFIX(InitInputField);
    constexpr int LongestPlayer = 12, LongestAlliance = 16;
    inputTitle->SetStringKey(IsPlayerTab() ? playerTitle.Get() : guildTitle.Get());
    keywordInput->characterLimit = IsPlayerTab() ? LongestPlayer : LongestAlliance;
    // Puts back the last keyword this tab searched with. Text that was typed but not searched, or
    // was too short, is lost on a change of tab.
    keywordInput->SetText(IsPlayerTab() ? _lastPlayerSearch : _lastGuildSearch);
}

void SearchUI::OnToggleValueChange(bool isOn) {
    HOTFIX(OnToggleValueChange, isOn);
    const Engine::Toggle* const chosen = playerToggle->IsOn() ? playerToggle.Get() : guildToggle.Get();
    // Acts only on the toggle that goes on, so one change of tab refreshes once. Before the first
    // Refresh there is no current toggle, and events are ignored.
    if (isOn && _currentToggle && _currentToggle != chosen) Refresh();
}

// The searches.

void SearchUI::OnSearchClick() {
    HOTFIX(OnSearchClick);
    const std::string keyword = keywordInput->GetText();
    const bool isLongEnough = IsLongEnoughToSearch(keyword);
    if (IsPlayerTab()) {
        // Old players vanish at once, whereas the alliance branch keeps its old list until the new
        // answer arrives.
        _playerInfos.clear();
        _waitingPlayerRequest.End();  // the last search may have failed without an answer
        // Closed before the length is considered, so after a keyword that is too short a late
        // answer to the previous search is dropped.
        _isPlayerSearchOpen = false;
        if (isLongEnough) {
            _lastPlayerSearch = keyword;
            // An empty mark asks for the first page and later makes the answer replace the list
            // instead of extending it.
            _nextMark.clear();
            RequestPlayers();
        }
        return RefreshList();
    }
    if (!isLongEnough) {
        _guildInfos.clear();
        _isGuildSearchOpen = false;
        return RefreshList();
    }
    _lastGuildSearch = keyword;
    RequestGuilds();
    // The listed alliances have not changed yet, so only the hint has to follow the new state.
    InitNoListContentHint();
}

void SearchUI::RequestPlayers() {
    HOTFIX(RequestPlayers);
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // The mark moves on only when an answer is taken, so a repeated request from OnShow asks for
    // the same page again.
    player->RequestSearchPlayer(_lastPlayerSearch, _nextMark);
    _waitingPlayerRequest.Begin();
    _isPlayerSearchOpen = true;
}

void SearchUI::RequestGuilds() {
    HOTFIX(RequestGuilds);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    guilds->RequestSearchGuilds(_lastGuildSearch, ConstantDefine::AllLanguageId);
    _isGuildSearchOpen = true;
}

void SearchUI::OnListScroll(Engine::Vector2 position) {
    HOTFIX(OnListScroll, position);
    constexpr std::size_t FullPage = 10;
    // Asks only when a full page is there, none is on its way and the server gave a mark. With
    // those met, 10 players and y = -0.1 send a request; 9 players, or y = 0, do not.
    if (IsPlayerTab() && _playerInfos.size() >= FullPage && !_waitingPlayerRequest && !_lastPlayerSearch.empty() &&
        !_nextMark.empty() && position.y < 0)
        RequestPlayers();
}

void SearchUI::OnRecvSearchGuild(const SearchGuildEvent& event) {
    HOTFIX(OnRecvSearchGuild, event);
    if (!_isGuildSearchOpen || event.Keyword != _lastGuildSearch) return;  // given up, or an earlier one
    _isGuildSearchOpen = false;
    _guildInfos = event.GuildList;
    // On the other tab the results are only stored; Refresh lists them when the player changes
    // over.
    if (!IsPlayerTab()) RefreshList();
}

void SearchUI::OnRecvSearchPlayer(const SearchPlayerRecvEvent& event) {
    HOTFIX(OnRecvSearchPlayer, event);
    const auto& answer = *event.Result;
    if (!_isPlayerSearchOpen) return;  // of a search that was given up
    // Of an earlier one. The server may spell the keyword in its own way.
    if (!answer.keyworks.empty() && !Core::IsSameName(answer.keyworks, _lastPlayerSearch)) return;
    // Has to be read before the new mark is stored below, since it tells which page was asked for.
    const bool isFirstPage = _nextMark.empty();
    if (isFirstPage) _playerInfos.clear();
    _waitingPlayerRequest.End();
    _isPlayerSearchOpen = false;
    _nextMark = answer.mark;
    _playerInfos.insert(_playerInfos.end(), answer.players.begin(), answer.players.end());
    // A further page keeps the list where the player has scrolled; a first page starts it from the
    // top.
    if (IsPlayerTab()) RefreshList(isFirstPage ? From::Top : From::PresentPlace);
}

// The results.

void SearchUI::RefreshList(From from) {
    HOTFIX(RefreshList, from);
    InitNoListContentHint();
    if (IsPlayerTab())
        _results.Add(*playerRow, InPairs(_playerInfos), &SearchPlayerRow::SetItems);
    else
        _results.Add(*guildRow, InPairs(_guildInfos), &SearchGuildRow::SetItems);
    from == From::Top ? _results.Show() : _results.Update();
}

void SearchUI::InitNoListContentHint() {
    HOTFIX(InitNoListContentHint);
    const bool isOpen = IsPlayerTab() ? _isPlayerSearchOpen : _isGuildSearchOpen;
    // An empty list counts as a result only once no search is open, so the hint stays hidden while
    // an answer is awaited.
    const bool isEmpty = !isOpen && (IsPlayerTab() ? _playerInfos.empty() : _guildInfos.empty());
    noContentHint->SetActive(isEmpty);
    // Judged by the text now in the field: "a" gets the keyword error, "ab" the text for nothing
    // found. On a first visit the field is empty, so the error text shows.
    if (isEmpty)
        noContentText->SetStringKey(IsLongEnoughToSearch(keywordInput->GetText()) ? noContentStr.Get()
                                                                                  : keywordErrorStr.Get());
}
