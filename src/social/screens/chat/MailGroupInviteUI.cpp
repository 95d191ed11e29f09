/*
 * Lets the player choose alliance members for a group thread. Init takes the thread's members from
 * the window's data, derives the candidates from the alliance and fills one list of rows for each.
 * Clicks on rows and on "select all" change _selectPlayerNameList, and RefreshSelectPlayerCount
 * then brings the counter, icon and confirm button up to date. Confirming either opens a chat
 * window for a new thread or sends an invite event for the existing one.
 */
#include "social/screens/chat/MailGroupInviteUI.h"

#include <algorithm>

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/chat/ChatUIInitData.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailGroupInfo.h"
#include "social/screens/chat/MailBoxToolbar.h"
#include "social/screens/chat/MailGroupPlayer.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(MailGroupInviteUI);

void MailGroupInviteUI::Open(const MailGroupInviteInitData& data) {
    HOTFIX_STATIC(MailGroupInviteUI, Open, data);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->IsJoinGuild()) return HintManager::PushHintMessage("{Message_100112}");
    // The window gets its own copy, so the caller's data need not outlive the call.
    UIManager::Instance()->Show(UIName::MailGroupInviteUI, std::make_shared<MailGroupInviteInitData>(data));
}

// Each showing starts with nobody selected. The list is cleared before Init, because Init marks
// the rows from it.
void MailGroupInviteUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _selectPlayerNameList.clear();
    if (const auto* const data = Engine::DataAs<MailGroupInviteInitData>(InitData())) Init(*data);
    MailBoxToolbar::SlideIn(*UpperPanel, *LowerPanel);
}

// Unlike OnShow this keeps the selection and does not slide the panels; Init drops the names that
// no longer fit.
void MailGroupInviteUI::OnReloaded() {
    HOTFIX(OnReloaded);
    if (const auto* const data = Engine::DataAs<MailGroupInviteInitData>(InitData())) Init(*data);
}

void MailGroupInviteUI::Init(const MailGroupInviteInitData& data) {
    HOTFIX(Init, data);
    _mailGroupID = data.GroupID;
    // A missing list counts as a thread without members.
    _inGroupNameList = data.InGroupNameList.value_or(Names());
    _createGroup = data.CreateGroup;
    FindCandidates();
    // The selection has to stay within the candidates: IsSelectAll compares only sizes, and the
    // confirm button depends on the list not being empty. A selected player who has left the
    // alliance since is dropped here.
    std::erase_if(_selectPlayerNameList,
                  [this](const std::string& name) { return std::ranges::count(_canSelectNameList, name) == 0; });

    GroupPlayerCount->SetStringKey("{UI_Chat_Members}", {int(_inGroupNameList.size())});
    // Members get an empty callback, so their rows ignore clicks.
    _groupPlayerUIList.Show(*GroupPlayerObj, _inGroupNameList,
                            [](MailGroupPlayer& row, const std::string& name) { row.Init(name, {}); });
    _selectPlayerUIList.Show(*SelectPlayerObj, _canSelectNameList,
                             [this](MailGroupPlayer& row, const std::string& name) {
                                 // Init unselects the row, so the mark has to be set after it.
                                 // SetSelect does not call back, so the selection is not changed
                                 // while the rows are filled.
                                 row.Init(name, {this, &MailGroupInviteUI::SelectPlayer});
                                 row.SetSelect(std::ranges::count(_selectPlayerNameList, name) > 0);
                             });
    const bool hasMembers = !_inGroupNameList.empty(), hasCandidates = !_canSelectNameList.empty();
    for (auto& object : GroupPlayerHideObj)
        if (object) object->SetActive(hasMembers);
    // These need both lists to have rows; with candidates but no members they stay hidden.
    for (auto& object : SelectPlayerHideObj)
        if (object) object->SetActive(hasMembers && hasCandidates);
    SelectAllButton->SetInteractable(hasCandidates);
    RefreshSelectPlayerCount();
}

// Reads _inGroupNameList, which must be set before. The list stays empty when the player has no
// alliance data.
void MailGroupInviteUI::FindCandidates() {
    HOTFIX(FindCandidates);
    _canSelectNameList.clear();
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!guilds || !guilds->GuildInfo() || !player) return;
    for (const auto& member : guilds->GuildInfo()->MembersInfo().MemberList) {
        const std::string& name = member->playerName;
        // Leaves out the player himself, whom BeginThread adds on its own, and those who are in
        // the thread already.
        if (name != player->PlayerName().Value() && std::ranges::count(_inGroupNameList, name) == 0)
            _canSelectNameList.push_back(name);
    }
}

// The choice.

bool MailGroupInviteUI::IsSelectAll() const {
    HOTFIX(IsSelectAll);
    // Sizes are enough, as the selection holds only candidates and no name twice. Without
    // candidates the answer is false, so the icon stays off.
    return !_canSelectNameList.empty() && _selectPlayerNameList.size() == _canSelectNameList.size();
}

void MailGroupInviteUI::RefreshSelectPlayerCount() {
    HOTFIX(RefreshSelectPlayerCount);
    const std::size_t members = _inGroupNameList.size();
    // Members count on both sides: with 4 members and 2 of 6 candidates selected it reads "6/10".
    SelectCountText->SetText(MailBoxToolbar::CountText(int(members + _selectPlayerNameList.size()),
                                                       int(members + _canSelectNameList.size())));
    SelectAllIcon->GetObject().SetActive(IsSelectAll());
    ConfirmButton->SetInteractable(!_selectPlayerNameList.empty());
}

void MailGroupInviteUI::SelectPlayer(const std::string& name, bool select) {
    HOTFIX(SelectPlayer, name, select);
    // Erased even when selecting, so a name that is reported twice still stands there once.
    std::erase(_selectPlayerNameList, name);
    if (select) _selectPlayerNameList.push_back(name);
    RefreshSelectPlayerCount();
}

void MailGroupInviteUI::OnSelectAllClick() {
    HOTFIX(OnSelectAllClick);
    if (_canSelectNameList.empty()) return;
    // If all are selected the click clears the selection, otherwise it adds the rest: 2 of 6
    // become 6, and 6 become 0.
    const bool select = !IsSelectAll();
    // SetSelect changes only the row and reports nothing, so the list of names is brought in line
    // separately below.
    for (MailGroupPlayer* const row : _selectPlayerUIList.Shown<MailGroupPlayer>()) row->SetSelect(select);
    if (!select) _selectPlayerNameList.clear();
    for (const std::string& name : _canSelectNameList)
        if (select && std::ranges::count(_selectPlayerNameList, name) == 0) _selectPlayerNameList.push_back(name);
    RefreshSelectPlayerCount();
}

// The end.

void MailGroupInviteUI::OnConfirmClick() {
    HOTFIX(OnConfirmClick);
    if (_selectPlayerNameList.empty()) return;
    DestroyUI();
    if (_createGroup) return BeginThread();
    SendEvent(MailInviteGroupEvent::Allocate(_mailGroupID, _selectPlayerNameList));
}

void MailGroupInviteUI::BeginThread() {
    HOTFIX(BeginThread);
    Names members = _selectPlayerNameList;
    // FindCandidates leaves the player out, but he belongs to the thread he begins.
    members.push_back(NeedSubsystem<PlayerSystem>().PlayerName().Value());
    // The thread has an empty id and exists only in this object, which is handed to the chat
    // window; no invite event is sent on this path.
    const auto group = std::make_shared<MailGroupInfo>("", "", EMailType::eMailType_Group, 0);
    group->AddTempInviteMember(members);
    UIManager::Instance()->Show(UIName::ChatUI, std::make_shared<ChatUIInitData>(group));
}

void MailGroupInviteUI::OnLeaveClick() {
    HOTFIX(OnLeaveClick);
    // A new thread has no id, so there is nothing to leave and the window stays open.
    if (_mailGroupID.empty()) return;
    SendEvent(MailLeaveGroupEvent::Allocate(_mailGroupID));
    DestroyUI();
}

void MailGroupInviteUI::OnCloseClick() {
    HOTFIX(OnCloseClick);
    DestroyUI();
}
