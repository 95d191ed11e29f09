#pragma once

#include <map>
#include <vector>

#include "battle/simulator/SavedValue.h"
#include "core/types/OrderedMap.h"

namespace SimulateEditor {

/// Sums by the type of ability.
using AbilityDict = std::map<int, float>;

/// Adds the value that a row of the ability table has for the quality, or for quality 1 if that is none from 2 to 5.
/// One that the table lacks adds nothing.
void GetAbility(int abilityID, int quality, AbilityDict& abilityDict);

/// Parts have levels and qualities below 100. The rows of a greater one would be those of another part, so it becomes
/// 99, which has none.
constexpr int WithinPart(int levelOrQuality) {
    return levelOrQuality >= 0 && levelOrQuality < 100 ? levelOrQuality : 99;
}

/// A slot for a ship part.
struct SimulateEquipment {
    int ItemID = 0;  ///< of the part; 0 for an empty slot
    int Level = 0;
    int Quality = 1;

    friend bool operator==(const SimulateEquipment&, const SimulateEquipment&) = default;
};

/// The parts that a player mounts on all his ships of one kind.
class SimulatePlayerShipEquipment {
public:
    static constexpr int MAX_EQUIPMENT = 5;

    /// Empty slots for the four kinds of warship.
    SimulatePlayerShipEquipment();

    // By kind, which is a GameLogic::UnitType from 3 to 6.
    Core::OrderedMap<int, std::vector<SimulateEquipment>> EquipmentDict;
    // These two follow from the slots when they are refreshed. The bonus of a set needs five known parts.
    Core::OrderedMap<int, AbilityDict> EquipmentAbilityDict;
    Core::OrderedMap<int, AbilityDict> EquipmentSetAbilityDict;

    void RefreshAbility();
    /// Of the parts alone, without the bonus of their set.
    float GetAbility(int shipType, int abilityType) const;
    /// Adds what a skill gives its ship at all times.
    static void GetSkillAbility(int skillID, AbilityDict& abilityDict);

    SavedObject SerializeObj() const;
    void Deserialize(const SavedValue& saved);
};

}  // namespace SimulateEditor
