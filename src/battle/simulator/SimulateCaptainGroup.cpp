/*
 * Edits a player's captains by slot and keeps the random skill at 0 while the captain's rank
 * doesn't open it.
 */
#include "battle/simulator/SimulateCaptainGroup.h"

#include "tables/ships/CaptainRankSettings.h"

namespace SimulateEditor {

const SimulateCaptain* SimulateCaptainGroup::GetCaptain(int index) const {
    const auto found = CaptainDict.find(index);
    return found == CaptainDict.end() ? nullptr : &found->second;
}

void SimulateCaptainGroup::UpdateCaptain(int index, int captainID, int level, int quality, int rank) {
    SimulateCaptain& captain = CaptainDict[index];
    captain.ID = captainID;
    captain.Level = level;
    captain.Quality = quality;
    captain.Rank = rank;
    // The check reads the rank from the dictionary, so it must follow the assignment above.
    // Lowering a rank thus removes the skill.
    if (!IsUnlockRandomSkill(index)) captain.RandomSkillID = 0;
}

bool SimulateCaptainGroup::IsUnlockRandomSkill(int index) {
    constexpr int fixedSkills = 4;
    // An Unlock of 5 opens the skill and 4 doesn't; a rank without a row counts as locked.
    const auto* const rank = TableManager::CaptainRankSettings::Get(CaptainDict[index].Rank);
    return rank && rank->Unlock > fixedSkills;
}

void SimulateCaptainGroup::UpdateCaptainSkill(int index, int skillID) {
    const bool isUnlocked = IsUnlockRandomSkill(index);
    CaptainDict[index].RandomSkillID = isUnlocked ? skillID : 0;
}

}  // namespace SimulateEditor
