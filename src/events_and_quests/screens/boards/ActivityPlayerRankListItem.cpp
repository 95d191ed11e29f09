/*
 * Shows one ranked player and keeps a copy of the record, so that a later tap still knows whose
 * profile to open.
 */
#include "events_and_quests/screens/boards/ActivityPlayerRankListItem.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerWindows.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(ActivityPlayerRankListItem);

void ActivityPlayerRankListItem::SetData(const ActivityRankItemInfo& info) {
    HOTFIX(SetData, info);
    _info = info;
    Rank->SetText(ORVUtility::RankString100(_info.Rank));
    PlayerPortrait->ShowOtherPlayer(_info.PlayerName);
    GuildNameWithPlayer->SetText(ORVUtility::NameWithColoringGuildName(_info.GuildName, _info.PlayerName));
    Score->SetText(ORVUtility::ConvertIntToStringWithCommas(_info.Score));
    constexpr int ColoredPlaces = 3;
    // Ranks 1, 2 and 3 switch to colours 0, 1 and 2. All other ranks, including 0 for none, switch
    // to colour 3.
    const bool isColored = _info.Rank >= 1 && _info.Rank <= ColoredPlaces;
    // Either switcher may be left unset in the template, hence the test for null.
    for (ColorSwitcher* const color : {BgColor.Get(), FgColor.Get()})
        if (color) color->Switch(isColored ? _info.Rank - 1 : ColoredPlaces);
}

void ActivityPlayerRankListItem::OnClick() {
    HOTFIX(OnClick);
    // The name is empty until SetData has run, and the profile is looked up by name.
    if (_info.PlayerName.empty()) return Debug::LogError("Activity PlayerRank Info is null!");
    PlayerWindows::ShowProfile(*this, _info.PlayerName);
}
