/*
 * Falls back to an icon without a picture and with question marks for a name when the id has no
 * row in the captain settings.
 */
#include "captains/screens/captain/ScoutCaptainIconUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"

ENGINE_COMPONENT(ScoutCaptainIconUI);

void ScoutCaptainIconUI::Refresh(int captainID, int level, int quality, bool isUsing, IconType iconType,
                                 bool markIcon) {
    HOTFIX(Refresh, captainID, level, quality, isUsing, iconType, markIcon);
    if (TableManager::CaptainSettings::Get(captainID)) {
        CaptainIconUI::Refresh(captainID, level, quality, isUsing, iconType, markIcon);
        ShowNormal.Raise();
    } else {
        ShowPicture(nullptr);
        ShowName("????");
        ShowQuality(quality);
        SetLevel(level);
        ShowUnknown.Raise();
    }
    // Comes last to override a level written above: 0 leaves the text empty, 1 stays.
    if (level < 1 && LevelText) LevelText->SetText("");
}
