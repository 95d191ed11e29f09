/*
 * Writes what one captain can do, read from the setting tables: on the left the skills that the
 * rank unlocks, on the right the fleet bonus of the level. The static helpers go from a skill or a
 * level to its ability and give an empty result where a row is missing; the panel for the whole
 * group uses them too.
 */
#include "tools/simulator/pages/SimulateEditorCaptainDetail.h"

#include "services/localisation/LocalizationManager.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCaptainDetail);

void SimulateEditorCaptainDetail::ShowCaptainDetail(int captainID, int level, int quality, int rank,
                                                    int randomSkillID) {
    ClearDetail();
    if (captainID == 0) return;
    std::string text = DetailText({{"單一能力"}, {}, {"等級: ", level}, {"品質: ", quality}});
    const auto* const captain = TableManager::CaptainSettings::Get(captainID);
    const auto* const rankRow = TableManager::CaptainRankSettings::Get(rank);
    if (captain && rankRow) {
        // Unlock counts from the front of the captain's skills: with 2, only the first two are
        // listed.
        int unlocked = rankRow->Unlock;
        for (const int skill : captain->CaptainSkill())
            if (unlocked-- > 0) text += GetSkillAbilityText(skill);
    }
    // The random skill is listed at exactly this Unlock, not at a higher one.
    constexpr int withRandomSkill = 5;
    if (rankRow && rankRow->Unlock == withRandomSkill) text += "\n" + GetSkillAbilityText(randomSkillID);
    LeftText->SetText(text);
    // A known level without an ability shows a bonus of 0; for an unknown level no bonus text is
    // written.
    if (TableManager::CaptainLevelSettings::Has(level))
        RightText->SetText(FleetBonusText(FleetBonus(level).value_or(0)));
}

std::string SimulateEditorCaptainDetail::GetSkillAbilityText(int captainSkillID) {
    const auto* const ability = AbilityOf(captainSkillID);
    if (!ability) return {};
    return Core::Format("{0}: {1}\n", Localization::LocalizationManager::GetTextValue(ability->Name()),
                        ability->ValueQuality1);
}

const TableManager::AbilitySetting* SimulateEditorCaptainDetail::AbilityOf(int captainSkillID) {
    const auto* const skill = TableManager::CaptainSkillSettings::Get(captainSkillID);
    return skill ? TableManager::AbilitySettings::Get(skill->Ability) : nullptr;
}

// No value means that the level or its ability is missing, which is not the same as a bonus of 0:
// the group panel then keeps the bonus it had. A fraction is cut off.
std::optional<int> SimulateEditorCaptainDetail::FleetBonus(int level) {
    const auto* const levelRow = TableManager::CaptainLevelSettings::Get(level);
    const auto* const ability = levelRow ? TableManager::AbilitySettings::Get(levelRow->Ability1) : nullptr;
    if (!ability) return {};
    return int(ability->ValueQuality1);
}

std::string SimulateEditorCaptainDetail::FleetBonusText(int bonus) {
    return Core::Format("\n艦隊規模加值: {0}", bonus);
}

}  // namespace SimulateEditor
