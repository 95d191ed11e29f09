/*
 * Shows one player with portrait, name and mark, and reports the new state when a click flips the
 * mark.
 */
#include "social/screens/chat/MailGroupPlayer.h"

#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(MailGroupPlayer);

void MailGroupPlayer::Init(const std::string& name, OnSelect onSelect) {
    HOTFIX(Init, name, onSelect);
    _playerName = name;
    _onSelect = std::move(onSelect);
    PlayerIcon->ShowOtherPlayer(name);
    // A name is the player's own text, so it goes through AsWritten with no markup listed.
    Name->SetText(Core::AsWritten(name));
    SetSelect(false);
}

void MailGroupPlayer::SetSelect(bool select) {
    HOTFIX(SetSelect, select);
    _select = select;
    SelectIcon->GetObject().SetActive(select);
}

void MailGroupPlayer::OnSelectClick() {
    HOTFIX(OnSelectClick);
    // Without a callback the mark does not change either.
    if (!_onSelect) return;
    SetSelect(!_select);
    _onSelect(_playerName, _select);
}
