/*
 * Fills one row with a candidate skill at the highest quality, whatever the captain's own quality
 * is, and prints its chance.
 */
#include "captains/screens/skills/CaptainRandomSkillItemUI.h"

#include "captains/Captain.h"
#include "captains/screens/skills/CaptainSkillUI.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "tables/ships/CaptainSettings.h"

ENGINE_COMPONENT(CaptainRandomSkillItemUI);

void CaptainRandomSkillItemUI::Init(const TableManager::CaptainSkillRandomSetting& candidate) {
    HOTFIX(Init, candidate);
    SkillUI->Init(candidate.CaptainSkill, Captain::MaxQuality, CaptainSkillUI::State::Normal);
    // The chance is looked up by the candidate's id, not the skill's; as a fraction, 0.125 reads
    // as 12.5 per cent.
    WeightText->SetText(Core::Format(
        "{0:p2}", TableManager::CaptainSkillRandomSettings::GetRandomSkillPercent(candidate.CaptainSkillRandomID)));
}
