/*
 * Fills one search result from a player's record and keeps his name, by which a tap later opens
 * the profile.
 */
#include "alliance/screens/joining/SearchPlayerItem.h"

#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerWindows.h"
#include "services/localisation/LocalizationManager.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(SearchPlayerItem);

void SearchPlayerItem::SetPlayerInfo(const std::shared_ptr<PlayerUnit>& player) {
    HOTFIX(SetPlayerInfo, player);
    // The name is the only key kept for OnClick, so it must be the plain one, not the label built
    // below with the alliance's short name.
    _playerName = player->playerNames;
    nameText->SetText(ORVUtility::NameWithKingdomAndGuild(0, player->guildShortName, _playerName));
    powerText->SetText(ORVUtility::ConvertIntToStringWithCommas(player->totalPower.Value()));
    levelText->SetText(Localization::LocalizationManager::LevelString(player->level));
    portrait->ShowPhoto(player->photo);
}

void SearchPlayerItem::OnClick() {
    HOTFIX(OnClick);
    PlayerWindows::ShowProfile(*this, _playerName);
}
