/*
 * Searches for players without an alliance and feeds them to the list page by page. With no name,
 * the server sends one whole list and AddToPlayerList cuts it into pages here; with a name, the
 * server sends the pages and a mark for the next. Search is the entry for first and later pages
 * alike, and only one request runs at a time, with the latest other wish kept in _next.
 * OnRecvSearchResult ends the request, then either starts that waiting search or shows the result.
 */
#include "alliance/screens/applications/GuildInvitationPanel.h"

#include "alliance/model/BasePlayerInfo.h"
#include "alliance/screens/applications/NoGuildPlayerListContentFiller.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/text/Spelling.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/InputField.h"
#include "events/catalogue/GuildEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/LanguageSettings.h"
#include "ui/dialogs/CommonInputPanel.h"
#include "ui/windows/UIManager.h"
#include "views/language/LanguageSelectionListView.h"

ENGINE_COMPONENT(GuildInvitationPanel);

void GuildInvitationPanel::OnStart() {
    HOTFIX(OnStart);
    // Reset comes first because Search with an unchanged name would continue from the old mark. A
    // name that is confirmed again thus starts at its first page.
    inputPanel->Handle({this, [this](const std::string& keyword) {
                            Reset();
                            Search(keyword);
                        }});
}

void GuildInvitationPanel::OnShow() {
    HOTFIX(OnShow);
    RegisterListener(&GuildInvitationPanel::OnRecvSearchResult);
    titleText->SetStringKey("UI_Guild_GuildManager_3");
    ShowLanguage(ConstantDefine::AllLanguageId);
    keywordInput->SetText("");
    Reset();
    // OnHide removes the listener, so a request could still count as running. Search would then
    // only put its keyword aside and wait.
    _request.End();  // the answer to an earlier search was not heard
    Search("");
}

void GuildInvitationPanel::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    _selectLanguageID = 0;
}

void GuildInvitationPanel::OnClickBack() {
    HOTFIX(OnClickBack);
    UIManager::Instance()->DestroyUI(UIName::GuildInvitationUI);
}

// The language.

void GuildInvitationPanel::ShowLanguage(int languageId) {
    HOTFIX(ShowLanguage, languageId);
    if (const auto* const language = TableManager::LanguageSettings::Get(languageId))
        languageText->SetStringKey(language->Key);
}

void GuildInvitationPanel::OnClickLanguage() {
    HOTFIX(OnClickLanguage);
    const auto data = std::make_shared<LanguageInitData>();
    data->SelectResult = {this, [this](std::int32_t languageId) { OnSelectedLanguage(languageId); }};
    // Inside this panel 0 stands for all languages, but the selection window expects
    // AllLanguageId. OnSelectedLanguage turns it back.
    data->DefaultLanguageId = _selectLanguageID == 0 ? ConstantDefine::AllLanguageId : _selectLanguageID;
    data->OpenType = OpenLanguageUIType::ChangeUILanguage;
    UIManager::Instance()->Show(UIName::LanguageSelectionUI, data);
}

void GuildInvitationPanel::OnSelectedLanguage(std::int32_t languageId) {
    HOTFIX(OnSelectedLanguage, languageId);
    _selectLanguageID = languageId == ConstantDefine::AllLanguageId ? 0 : languageId;
    ShowLanguage(languageId);
    Reset();
    Search(keywordInput->GetText());
}

// The search.

void GuildInvitationPanel::Reset() {
    HOTFIX(Reset);
    _mark.clear();
    _end = false;
    _noConditionList.clear();
    _playerList->clear();
}

void GuildInvitationPanel::Search(const std::string& keyword) {
    HOTFIX(Search, keyword);
    // Only one keyword can wait: a later one overwrites it, so the player's last wish is the one
    // that is searched for.
    if (_request) {
        _next = keyword;
        return;
    }
    _next.reset();  // the search before which it waited may have ended with the connection
    if (keyword != _keyword) Reset();
    _keyword = keyword;
    // The rest of the list without a name is already here, so the next page needs no request.
    if (keyword.empty() && !_noConditionList.empty()) {
        AddToPlayerList();
        return contentFiller->SetData(_playerList);
    }
    // For a further page the list is not empty, and the rows stay visible while the answer is on
    // its way.
    if (_playerList->empty()) contentFiller->Clear();
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    _request.Begin();
    _isAwaited = true;
    if (keyword.empty())
        guilds->RequestNoGuildPlayerList(std::uint32_t(_selectLanguageID));
    else
        guilds->RequestSearchNoGuildPlayerList(keyword, _mark, std::uint32_t(_selectLanguageID));
}

void GuildInvitationPanel::AddToPlayerList() {
    HOTFIX(AddToPlayerList);
    // The last page may be short. Of 45 players, the pages hold 20, 20 and 5, and _end becomes
    // true with the third. With exactly 20 it is true after the first.
    const auto rest = _noConditionList.begin() + std::min<std::ptrdiff_t>(INSERT_COUNT, std::ssize(_noConditionList));
    _playerList->insert(_playerList->end(), _noConditionList.begin(), rest);
    _noConditionList.erase(_noConditionList.begin(), rest);
    _end = _noConditionList.empty();
}

void GuildInvitationPanel::OnRecvSearchResult(const SearchNoGuildPlayerEvent& event) {
    HOTFIX(OnRecvSearchResult, event);
    // Of an earlier search. The server may spell the name in its own way.
    if (!event.HasFailed && !Core::IsSameName(event.Keyword, _keyword)) return;
    // A page that was asked for again after a lost connection comes twice.
    if (!_isAwaited && (event.HasFailed || !_keyword.empty())) return;
    // Must come before the waiting search is started, or Search would find the request still
    // running and set the keyword aside again.
    _request.End();
    // This answer is dropped in favour of the waiting keyword, even if it is a failure. The
    // exchange empties _next, so the search is started once.
    if (const auto next = std::exchange(_next, {})) {
        Reset();
        return Search(*next);
    }
    // _isAwaited stays true after a failure, so that an answer which still arrives is accepted.
    if (event.HasFailed) return;
    _isAwaited = false;
    // Worked out before the list is filled, as afterwards it would no longer be empty.
    const bool isFirstPage = _playerList->empty() || _keyword.empty();
    if (_keyword.empty()) {
        // Replaces the list instead of adding to it, so an answer that comes twice does not double
        // the players.
        _noConditionList = event.PlayerList;
        _playerList->clear();
        AddToPlayerList();
    } else {
        _playerList->insert(_playerList->end(), event.PlayerList.begin(), event.PlayerList.end());
        _mark = event.Mark;
        // An empty mark means that the server has no further page for this name.
        _end = _mark.empty();
    }
    contentFiller->SetData(_playerList);
    // Only a first page moves to the top; later pages leave the player where he was reading.
    if (isFirstPage && !_playerList->empty()) contentFiller->GoToFirst();
}

void GuildInvitationPanel::OnScrollValueChanged(Engine::Vector2 position) {
    HOTFIX(OnScrollValueChanged, position);
    // A negative y is the pull beyond the end. The text is read from the input field, so if it was
    // edited meanwhile, Search sees another keyword and begins anew.
    if (_end || _request || position.y >= 0) return;
    Search(keywordInput->GetText());
}
