#pragma once

#include <optional>

#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace TableManager {
class AbilitySetting;
}

namespace SimulateEditor {

/// What one captain can do. All values are those of quality 1.
class SimulateEditorCaptainDetail : public SimulateEditorDetailBase {
public:
    /// For the id 0 the panel is empty.
    void ShowCaptainDetail(int captainID, int level, int quality, int rank, int randomSkillID);
    /// A line; empty for a skill without ability.
    static std::string GetSkillAbilityText(int captainSkillID);

    /// Null for a skill without one.
    static const TableManager::AbilitySetting* AbilityOf(int captainSkillID);
    /// How many more ships a captain of this level leads, if the tables say it.
    static std::optional<int> FleetBonus(int level);
    static std::string FleetBonusText(int bonus);
};

}  // namespace SimulateEditor
