/*
 * Builds one row for each skill that may be drawn for a captain, from the random skill table, at
 * the quality the caller passes in.
 */
#include "captains/screens/skills/CaptainRandomSkillListUI.h"

#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "tables/ships/CaptainSettings.h"

using TableManager::CaptainSkillRandomSettings;

ENGINE_COMPONENT(CaptainRandomSkillListUI);

void CaptainRandomSkillListUI::Init(int captainID, int quality) {
    HOTFIX(Init, captainID, quality);
    const auto candidates = CaptainSkillRandomSettings::GetRandomSkillList(captainID);
    // Leaving before Show keeps the rows of an earlier call.
    if (!candidates) return;
    _skillList.Show(*SkillUI, *candidates, [quality](CaptainAbilityItemUI& row, const auto* candidate) {
        row.Init(TableManager::CaptainSkillSettings::Get(candidate->CaptainSkill), quality, false);
        const float chance = CaptainSkillRandomSettings::GetRandomSkillPercent(candidate->CaptainSkillRandomID);
        // The row's tip carries the chance here, so it is set after Init has filled the row.
        row.SetTip(Core::Format("{0:p2}", chance), "");
    });
}
