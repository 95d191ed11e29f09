/*
 * Keeps a player's name and guild tag and writes both as one text. Either may be set first, as
 * each setter rewrites the whole text from the two stored parts.
 */
#include "player/screens/profile/PlayerText.h"

#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerWindows.h"

ENGINE_COMPONENT(PlayerText);
ENGINE_OPERATION(PlayerText, OnClick);

void PlayerText::SetPlayerName(const std::string& name) {
    _playerName = name;
    ShowName();
}

void PlayerText::SetGuildInfo(const std::string& shortName) {
    _guildName = shortName;
    ShowName();
}

void PlayerText::Clear() {
    _playerName.clear();
    _guildName.clear();
    Target().SetText("");
}

Engine::Text& PlayerText::Target() {
    // Without an assigned text, the object's own is used, and added if it has none.
    return targetText ? *targetText : GetObject().GetOrAdd<Engine::Text>();
}

void PlayerText::ShowName() {
    Target().SetText(ORVUtility::NameWithKingdomAndGuild(0, _guildName, _playerName));
}

void PlayerText::OnClick() {
    if (!_playerName.empty()) PlayerWindows::ShowProfile(*this, _playerName);
}
