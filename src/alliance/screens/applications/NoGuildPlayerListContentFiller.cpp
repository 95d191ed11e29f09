/*
 * Shows the invitable players as rows and drops a player once his invitation has succeeded.
 * SetData stores the shared list and draws it; a successful answer erases the player from that
 * same list and draws it again through ShowPlayers. Clear lets go of the list, and answers that
 * come after it change nothing.
 */
#include "alliance/screens/applications/NoGuildPlayerListContentFiller.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/BasePlayerInfo.h"
#include "alliance/screens/applications/NoGuildPlayerListItem.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(NoGuildPlayerListContentFiller);

void NoGuildPlayerListContentFiller::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&NoGuildPlayerListContentFiller::OnRecvInvitePlayerEvent);
}

void NoGuildPlayerListContentFiller::SetData(std::shared_ptr<Players> players) {
    HOTFIX(SetData, players);
    _listData = std::move(players);
    ShowPlayers();
}

void NoGuildPlayerListContentFiller::Clear() {
    HOTFIX(Clear);
    _listData = nullptr;
    _rows.Show();
    NoPlayerAlert->SetActive(false);
}

// Needs a list: _listData is dereferenced without a test, so callers must have set it.
void NoGuildPlayerListContentFiller::ShowPlayers() {
    HOTFIX(ShowPlayers);
    _rows.Update(*itemTemplate, *_listData, &NoGuildPlayerListItem::SetData);
    NoPlayerAlert->SetActive(_listData->empty());
}

void NoGuildPlayerListContentFiller::GoToFirst() {
    HOTFIX(GoToFirst);
    list->GoToListItem(0);
}

void NoGuildPlayerListContentFiller::OnRecvInvitePlayerEvent(const InvitePlayerResponseEvent& event) {
    HOTFIX(OnRecvInvitePlayerEvent, event);
    if (event.InviteResult == EGuildResultInvite::eGRI_Success) OnInviteSuccess(event.PlayerName);
}

void NoGuildPlayerListContentFiller::OnInviteSuccess(const std::string& playerName) {
    HOTFIX(OnInviteSuccess, playerName);
    if (!_listData) return;
    // The answer carries a name and no id, so the name is the key. A player who is no longer
    // listed is passed over.
    const auto invited = std::ranges::find(*_listData, playerName, [](const auto& player) { return player->Name; });
    if (invited == _listData->end()) return;
    _listData->erase(invited);
    ShowPlayers();
}
