/*
 * Writes a captain's fleet skills into pairs of title and value texts. For each slot Show finds
 * the skill, then its ability, and hides the pair if either step gives nothing. The caller's
 * function turns the ability into the text of its value.
 */
#include "world/screens/fleets/CaptainSkillTexts.h"

#include <algorithm>

#include "captains/Captain.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/text/UITextHandler.h"

using namespace TableManager;

namespace {

int SkillInSlot(const Captain& captain, std::size_t slot) {
    const auto* const row = CaptainSettings::Get(captain.ID);
    const auto* const rank = CaptainRankSettings::Get(captain.Rank);
    if (!row) return 0;
    const auto fixed = row->CaptainSkill();
    if (slot >= fixed.size()) return captain.Skill5ID;
    // With an Unlock of 2, slots 0 and 1 give their skills and slot 2 gives 0. The fifth skill
    // above does not depend on the rank.
    return rank && int(slot) < rank->Unlock ? fixed[slot] : 0;
}

/// Null for one that does not serve the fleet.
const AbilitySetting* AbilityOf(int skillId) {
    const auto* const skill = CaptainSkillSettings::Get(skillId);
    return skill && skill->Type != Captain::PortSkillType ? AbilitySettings::Get(skill->Ability) : nullptr;
}

}  // namespace

void CaptainSkillTexts::Show(const Captain& captain, ValueText valueText) {
    // Stops at the shorter list, so that each title has its value.
    for (std::size_t slot = 0; slot < std::min(AbilityTitleTexts.Size(), AbilityValueTexts.Size()); ++slot) {
        LanguageSwitcher& title = *AbilityTitleTexts[slot];
        UITextHandler& value = *AbilityValueTexts[slot];
        const AbilitySetting* const ability = AbilityOf(SkillInSlot(captain, slot));
        title.GetObject().SetActive(ability != nullptr);
        value.GetObject().SetActive(ability != nullptr);
        if (!ability) continue;
        title.SetStringKey(ability->Name());
        value.SetText(valueText(*ability, captain.Quality));
    }
}
