#pragma once

#include "battle/simulator/SavedValue.h"
#include "core/types/OrderedMap.h"

namespace SimulateEditor {

struct SimulateCaptain {
    int ID = 0;  ///< 0 for an empty slot
    int Level = 1;
    int Quality = 1;
    int Rank = 1;
    int RandomSkillID = 0;  ///< the fifth skill; 0 for none

    SavedObject SerializeObj() const;
    void Deserialize(const SavedValue& saved);

    friend bool operator==(const SimulateCaptain&, const SimulateCaptain&) = default;
};

/// The captains of one player.
class SimulateCaptainGroup {
public:
    static constexpr int MAX_CAPTAIN = 5;

    int CaptainCount = MAX_CAPTAIN;
    Core::OrderedMap<int, SimulateCaptain> CaptainDict;  ///< by slot, from 1

    /// Null for a slot without one.
    const SimulateCaptain* GetCaptain(int index) const;
    // These three make the slot's captain if there is none.
    void UpdateCaptain(int index, int captainID, int level, int quality, int rank);
    /// Whether the captain's rank has opened his fifth skill.
    bool IsUnlockRandomSkill(int index);
    /// Only an unlocked skill is taken.
    void UpdateCaptainSkill(int index, int skillID);
    void ClearCaptain() { CaptainDict.clear(); }

    SavedObject SerializeObj() const;
    void Deserialize(const SavedValue& saved);
};

}  // namespace SimulateEditor
