/*
 * Fills the view of one captain in a battle report from plain numbers. The settings and the
 * collection of heads serve only the icon, so a captain without a setting still shows quality,
 * level and experience.
 */
#include "social/screens/reports/BattleReportCaptainUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(BattleReportCaptainUI);

void BattleReportCaptainUI::Init(int captainID, int quality, int level, int exp) {
    HOTFIX(Init, captainID, quality, level, exp);
    const auto* const captain = TableManager::CaptainSettings::Get(captainID);
    if (!captain) Debug::LogErrorFormat("a report tells of the unknown captain {0}", captainID);
    const auto& heads = Collect.Get();
    // An unknown captain or a missing collection clears the sprite, so no earlier head remains.
    CaptainIcon->SetSprite(captain && heads ? heads->GetSprite(captain->IconResources3) : nullptr);
    CaptainQuality->Switch(quality);
    // Only the level is blank at 0; experience of 0 is still written.
    Level->SetText(level == 0 ? "" : ORVUtility::ConvertIntToStringWithCommas(level));
    EXP->SetText(ORVUtility::ConvertIntToStringWithCommas(exp));
}
