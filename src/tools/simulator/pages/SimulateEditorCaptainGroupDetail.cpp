/*
 * Adds up the abilities of a group's captains by type and lists the sums. ShowCaptainGroup goes
 * through the captains, CaptainSkillAbility picks the skills that a captain's rank unlocks, and
 * SkillAbility adds each to the dictionary it is given. The sums start anew with each call, while
 * the names in _abilityNameDict are kept for later calls.
 */
#include "tools/simulator/pages/SimulateEditorCaptainGroupDetail.h"

#include "services/localisation/LocalizationManager.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/simulator/pages/SimulateEditorCaptainDetail.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCaptainGroupDetail);

void SimulateEditorCaptainGroupDetail::ShowCaptainGroup(const SimulateCaptainGroup& captainGroup) {
    ClearDetail();
    AbilityDict abilities;
    int fleetBonus = 0;
    const int count = std::min(captainGroup.CaptainCount, SimulateCaptainGroup::MAX_CAPTAIN);
    // Captains are counted from 1, and a CaptainCount above the maximum is cut down to it.
    for (int index = 1; index <= count; ++index) {
        const SimulateCaptain* const captain = captainGroup.GetCaptain(index);
        if (!captain) continue;
        const auto* const row = TableManager::CaptainSettings::Get(captain->ID);
        const auto* const rank = TableManager::CaptainRankSettings::Get(captain->Rank);
        // A captain whose id or rank is not in the tables adds neither skills nor a fleet bonus.
        if (!row || !rank) continue;
        CaptainSkillAbility(captain->RandomSkillID, *row, *rank, abilities);
        // Replaces the bonus and does not add to it: 3 and then 5 give 5, but 3 and then a level
        // without a bonus leave 3.
        fleetBonus = SimulateEditorCaptainDetail::FleetBonus(captain->Level).value_or(fleetBonus);
    }
    std::string text = DetailText({{"所有能力"}, {}});
    // The name is there for each type, because SkillAbility stores it before it adds the first
    // value.
    for (const auto& [type, value] : abilities) text += Core::Format("{0}: {1}\n", _abilityNameDict[type], value);
    LeftText->SetText(text);
    RightText->SetText(SimulateEditorCaptainDetail::FleetBonusText(fleetBonus));
}

void SimulateEditorCaptainGroupDetail::CaptainSkillAbility(int randomSkillID,
                                                           const TableManager::CaptainSetting& captain,
                                                           const TableManager::CaptainRankSetting& rank,
                                                           AbilityDict& abilityDict) {
    const auto skills = captain.CaptainSkill();
    // With four skills, an Unlock of 3 adds the first three, 4 adds all four, and 5 adds the four
    // and then the random skill.
    for (int i = 0; i < std::min(rank.Unlock, int(skills.size())); ++i)
        SkillAbility(skills[std::size_t(i)], abilityDict);
    if (rank.Unlock > int(skills.size())) SkillAbility(randomSkillID, abilityDict);
}

void SimulateEditorCaptainGroupDetail::SkillAbility(int captainSkillID, AbilityDict& abilityDict) {
    const auto* const ability = SimulateEditorCaptainDetail::AbilityOf(captainSkillID);
    if (!ability) return;
    // The first ability met of a type gives the name for the whole type.
    if (!_abilityNameDict.contains(ability->Type))
        _abilityNameDict[ability->Type] = Localization::LocalizationManager::GetTextValue(ability->Name());
    // Two skills of one type with 5 and 3 end up as one line with 8.
    abilityDict[ability->Type] += ability->ValueQuality1;
}

}  // namespace SimulateEditor
