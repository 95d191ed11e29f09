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
    if (!candidates) return;
    const auto fill = [&candidates, quality](int index, CaptainAbilityItemUI& row) {
        const auto& candidate = *candidates->at(std::size_t(index));
        row.Init(TableManager::CaptainSkillSettings::Get(candidate.CaptainSkill), quality, false);
        const float chance = CaptainSkillRandomSettings::GetRandomSkillPercent(candidate.CaptainSkillRandomID);
        row.SetTip(Core::Format("{0:p2}", chance), "");
    };
    _skillList.Refresh(*SkillUI, int(candidates->size()), fill, true);
}
